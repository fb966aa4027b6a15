#pragma once

#include <cstdint>
#include <string>

// A PNG of pixels 0xRRGGBB. Quick rather than small: the map is drawn while somebody waits for it.
std::string pngOf(const std::uint32_t* pixels, std::uint32_t width, std::uint32_t height);
