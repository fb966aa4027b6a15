#pragma once
#include "engine/draw/Texture.h"

namespace engine {

// A white box with round corners that stretches to any size: full, or only a border of that width. Lengths in
// design units.
Sprite roundedSprite(int radius, int border = 0);

}  // namespace engine
