#pragma once
#include <string_view>

#include "engine/draw/Texture.h"

namespace engine {

// Decodes an opaque square picture, PNG or JPEG, into a texture, with its lower left corner at x, y. Parts
// outside the texture are left out. A PNG is decoded row by row, because allocating the whole picture would
// take longer than decoding it. Returns false when the bytes are damaged or the picture has another size;
// some rows may have been written then. The caller reports the change with Texture::changed.
bool paste(std::string_view bytes, int side, Texture& into, int x, int y);

}  // namespace engine
