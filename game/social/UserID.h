#pragma once
#include <cstdint>
#include <string>

#include "engine/draw/Drawable.h"

// The player's id, with which other players can find him.
struct UserID {
  static std::string shown(std::int64_t id);  // "0000-0000-1234"
  // Copies the player's own id to the clipboard, without dashes, and shows a message. `screen`
  // is locked meanwhile.
  static void copyOwn(engine::CanvasGroup* screen);
};
