#pragma once
#include "engine/object/World.h"
#include "engine/text/Text.h"

// The map says that it waits for something.
inline bool noticeShows() {
  const engine::Object& text = *engine::world().find("Notice/Plate/Text");
  return text.active() && text.get<engine::Text>().text.ends_with("…");
}
