/*
 * Converts pictures between memory, PNG data and SVG drawings. Colours stay premultiplied from the
 * cairo surface in drawSvg through copyTo, writePng and readPng, so none of these does arithmetic
 * on them. Only dataAddress divides by alpha, because its result is read as an ordinary PNG, whose
 * colours are not premultiplied. Failures of libpng and librsvg come out as std::runtime_error.
 */
#include "tools/pictures/Picture.h"

#include <cairo.h>
#include <librsvg/rsvg.h>
#include <png.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <stdexcept>

bool Picture::isEmpty() const {
  for (std::size_t i = 3; i < pixels.size(); i += 4)
    if (pixels[i] != 0) return false;
  return true;
}

// The picture needs at least one pixel, and the target must have room for two more pixels on each
// side of it, so x and y are at least 2. With a height of 10, rows -2 and -1 repeat row 0, and
// rows 10 and 11 repeat row 9.
void Picture::copyTo(Picture& target, int x, int y) const {
  for (int row = -2; row <= height + 1; ++row) {
    const std::uint8_t* from = &pixels[std::size_t(std::clamp(row, 0, height - 1)) * width * 4];
    std::uint8_t* to = &target.pixels[(std::size_t(y + row) * target.width + x) * 4];
    std::memcpy(to, from, std::size_t(width) * 4);
    // Also runs for the repeated rows, which fills the corners.
    for (int edge = 0; edge < 2; ++edge) {
      std::memcpy(to - 4 - edge * 4, from, 4);
      std::memcpy(to + std::size_t(width + edge) * 4, from + std::size_t(width - 1) * 4, 4);
    }
  }
}

void Picture::writePng(const std::filesystem::path& file) const {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = width;
  image.height = height;
  // Declared as plain RGBA, so that libpng keeps the premultiplied colours.
  image.format = PNG_FORMAT_RGBA;
  if (!png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), 0, nullptr))
    throw std::runtime_error(file.string() + ": " + image.message);
}

std::string Picture::dataAddress() const {
  std::vector<std::uint8_t> plain = pixels;
  // A stored 64 at alpha 128 becomes 64 * 255 / 128 = 127. The inner condition skips transparent
  // pixels, which would divide by zero, and min keeps a colour above its alpha from wrapping
  // round.
  for (std::size_t at = 0; at < plain.size(); at += 4)
    for (std::size_t c = 0; c < 3 && plain[at + 3] != 0; ++c)
      plain[at + c] = std::uint8_t(std::min(plain[at + c] * 255 / plain[at + 3], 255));
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = width;
  image.height = height;
  image.format = PNG_FORMAT_RGBA;
  // An upper bound for the buffer; the write sets size to the real length, and only that many
  // bytes are encoded.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::vector<std::uint8_t> png(size);
  if (!png_image_write_to_memory(&image, png.data(), &size, 0, plain.data(), 0, nullptr))
    throw std::runtime_error(image.message);
  const std::unique_ptr<gchar, decltype(&g_free)> text(g_base64_encode(png.data(), size), &g_free);
  return std::string("data:image/png;base64,") + text.get();
}

Picture Picture::readPng(const std::filesystem::path& file) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_file(&image, file.c_str()))
    throw std::runtime_error(file.string() + ": " + image.message);
  // libpng knows the size after the first step and converts to this format in the second, so it is
  // set in between.
  image.format = PNG_FORMAT_RGBA;
  Picture picture(int(image.width), int(image.height));
  if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr))
    throw std::runtime_error(file.string() + ": " + image.message);
  return picture;
}

Picture drawSvg(const std::string& svg, int width, int height, const std::string& part) {
  if (svg.find("feDropShadow") != std::string::npos)
    throw std::runtime_error("feDropShadow makes its element vanish: write blur, offset and merge");

  GError* error = nullptr;
  const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error),
      &g_object_unref);
  const auto fail = [&error] {
    const std::string message = error ? error->message : "cannot be drawn";
    g_clear_error(&error);
    throw std::runtime_error(message);
  };
  if (!handle) fail();

  const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), &cairo_surface_destroy);
  const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> cairo(cairo_create(surface.get()), &cairo_destroy);
  const RsvgRectangle viewport{0, 0, double(width), double(height)};
  if (!rsvg_handle_render_layer(handle.get(), cairo.get(), part.empty() ? nullptr : part.c_str(), &viewport,
                                &error))
    fail();

  cairo_surface_flush(surface.get());
  Picture picture(width, height);
  const unsigned char* rows = cairo_image_surface_get_data(surface.get());
  // Cairo may pad its rows, so they are found by the stride and not by the width.
  const int stride = cairo_image_surface_get_stride(surface.get());
  for (int y = 0; y < height; ++y) {
    std::uint8_t* target = &picture.pixels[std::size_t(y) * width * 4];
    for (int x = 0; x < width; ++x, target += 4) {
      std::uint32_t pixel;  // alpha in the highest byte
      // ARGB32 is one number in the byte order of the machine, so shifts separate the channels:
      // 0x80400000 gives red 64 and alpha 128.
      std::memcpy(&pixel, rows + std::size_t(y) * stride + std::size_t(x) * 4, 4);
      target[0] = std::uint8_t(pixel >> 16);
      target[1] = std::uint8_t(pixel >> 8);
      target[2] = std::uint8_t(pixel);
      target[3] = std::uint8_t(pixel >> 24);
    }
  }
  return picture;
}
