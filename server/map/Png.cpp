#include "server/map/Png.h"

#include <png.h>

#include <stdexcept>

namespace {

// libpng reports an error with longjmp, which skips destructors. So this function must not create objects that
// have one.
bool write(png_structp png, png_infop info, const std::uint32_t* pixels, std::uint32_t width,
           std::uint32_t height) {
  if (setjmp(png_jmpbuf(png))) return false;
  png_set_IHDR(png, info, width, height, 8, PNG_COLOR_TYPE_RGB, PNG_INTERLACE_NONE,
               PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
  png_set_filter(png, PNG_FILTER_TYPE_BASE, PNG_FILTER_NONE);  // areas of one colour compress best unfiltered
  png_set_compression_level(png, 2);
  png_set_compression_buffer_size(png, 64 * 1024);
  png_write_info(png, info);
  png_set_bgr(png);  // the bytes of a pixel are blue, green, red and an unused one
  png_set_filler(png, 0, PNG_FILLER_AFTER);
  for (std::size_t y = 0; y < height; ++y)
    png_write_row(png, reinterpret_cast<png_const_bytep>(pixels + y * width));
  png_write_end(png, nullptr);
  return true;
}

}  // namespace

std::string pngOf(const std::uint32_t* pixels, std::uint32_t width, std::uint32_t height) {
  std::string content;
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
  png_infop info = png_create_info_struct(png);
  png_set_write_fn(
      png, &content,
      [](png_structp to, png_bytep bytes, std::size_t count) {
        static_cast<std::string*>(png_get_io_ptr(to))->append(reinterpret_cast<const char*>(bytes), count);
      },
      nullptr);
  const bool done = write(png, info, pixels, width, height);
  png_destroy_write_struct(&png, &info);
  if (!done) throw std::runtime_error("cannot pack a picture");
  content.shrink_to_fit();  // the map keeps the picture in memory
  return content;
}
