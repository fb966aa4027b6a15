#pragma once
#include "engine/object/World.h"
#include "engine/text/Text.h"

// Whether the map's message that it is waiting for something is visible.
inline bool noticeShows() {
  const engine::Object* text = engine::world().find("Notice/Plate/Text");
  return text && text->get<engine::Text>().text.ends_with("…");
}
