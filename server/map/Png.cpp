#include "server/map/Png.h"

#include <zlib.h>

#include <stdexcept>

namespace {

void addNumber(std::string& to, std::uint32_t number) {
  for (int shift = 24; shift >= 0; shift -= 8) to += static_cast<char>(number >> shift & 255);
}

void addChunk(std::string& to, const std::string& kind, const std::string& content) {
  addNumber(to, static_cast<std::uint32_t>(content.size()));
  const std::string summed = kind + content;
  to += summed;
  addNumber(to, static_cast<std::uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(summed.data()),
                                                 static_cast<uInt>(summed.size()))));
}

}  // namespace

std::string pngOf(const std::uint32_t* pixels, std::uint32_t width, std::uint32_t height) {
  std::string rows;
  rows.reserve((3 * std::size_t{width} + 1) * height);
  for (std::uint32_t y = 0; y < height; ++y) {
    rows += '\0';  // no filter: areas of one colour pack best as they are
    for (std::uint32_t x = 0; x < width; ++x) {
      const std::uint32_t pixel = *pixels++;
      rows += static_cast<char>(pixel >> 16 & 255);
      rows += static_cast<char>(pixel >> 8 & 255);
      rows += static_cast<char>(pixel & 255);
    }
  }
  uLongf length = compressBound(rows.size());
  std::string packed(length, '\0');
  if (compress2(reinterpret_cast<Bytef*>(packed.data()), &length, reinterpret_cast<const Bytef*>(rows.data()),
                rows.size(), 2) != Z_OK) {
    throw std::runtime_error("cannot pack a picture");
  }
  packed.resize(length);

  std::string header;
  addNumber(header, width);
  addNumber(header, height);
  header += std::string("\x08\x02\0\0\0", 5);  // 8 bits of red, green and blue
  std::string png = "\x89PNG\r\n\x1a\n";
  addChunk(png, "IHDR", header);
  addChunk(png, "IDAT", packed);
  addChunk(png, "IEND", "");
  return png;
}
