#include "server/map/Png.h"

#include <zlib.h>

#include <stdexcept>
#include <vector>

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

// Row by row, so that there is never a second copy of the whole picture.
std::string packed(const std::uint32_t* pixels, std::uint32_t width, std::uint32_t height) {
  z_stream stream{};
  if (deflateInit(&stream, 2) != Z_OK) throw std::runtime_error("cannot pack a picture");
  std::vector<Bytef> row(3 * std::size_t{width} + 1), piece(64 * 1024);
  std::string content;
  for (std::uint32_t y = 0; y < height; ++y) {
    auto to = row.begin();
    *to++ = 0;  // no filter: areas of one colour pack best as they are
    for (std::uint32_t x = 0; x < width; ++x) {
      const std::uint32_t pixel = *pixels++;
      for (const int shift : {16, 8, 0}) *to++ = static_cast<Bytef>(pixel >> shift);
    }
    stream.next_in = row.data();
    stream.avail_in = static_cast<uInt>(row.size());
    do {
      stream.next_out = piece.data();
      stream.avail_out = static_cast<uInt>(piece.size());
      deflate(&stream, y + 1 == height ? Z_FINISH : Z_NO_FLUSH);
      content.append(reinterpret_cast<const char*>(piece.data()), piece.size() - stream.avail_out);
    } while (stream.avail_out == 0);
  }
  deflateEnd(&stream);
  return content;
}

}  // namespace

std::string pngOf(const std::uint32_t* pixels, std::uint32_t width, std::uint32_t height) {
  std::string header;
  addNumber(header, width);
  addNumber(header, height);
  header += std::string("\x08\x02\0\0\0", 5);  // 8 bits of red, green and blue
  std::string png = "\x89PNG\r\n\x1a\n";
  addChunk(png, "IHDR", header);
  addChunk(png, "IDAT", packed(pixels, width, height));
  addChunk(png, "IEND", "");
  png.shrink_to_fit();  // it is kept
  return png;
}
