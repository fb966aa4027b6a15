#pragma once
#include "engine/draw/Texture.h"

namespace engine {

// A white box with round corners that can be stretched to any size: filled, or only a border of the given
// width. Lengths in design units.
Sprite roundedSprite(int radius, int border = 0);

}  // namespace engine
