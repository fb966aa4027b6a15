#pragma once
#include <string_view>

#include "engine/draw/Texture.h"

namespace engine {

// Decodes an opaque square picture, PNG or JPEG, into a texture, with its lower left corner at x, y; what lies
// outside is left out. A PNG goes there row by row: no memory is taken for the whole of it, which would cost
// more time than the decoding. False when the bytes are no whole picture of that side; then some rows may
// have been written. The caller tells the texture that it has `changed`.
bool paste(std::string_view bytes, int side, Texture& into, int x, int y);

}  // namespace engine
