#pragma once
#include <cstdint>
#include <string>

#include "engine/draw/Drawable.h"

// The number by which players find each other.
struct UserID {
  static std::string shown(std::int64_t id);  // "0000-0000-1234"
  // Puts the player's own on the clipboard, without dashes, and says so; the screen takes no touches meanwhile.
  static void copyOwn(engine::CanvasGroup* screen);
};
