/*
 * Copies an encoded square picture into a texture, clipped to the texture's edges. libpng first
 * streams the rows through a buffer of one row. If that fails for whatever picture it was given,
 * the whole picture is decoded in memory and copied instead, over any rows already written.
 */
#include "engine/draw/Paste.h"

#include <png.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace engine {
namespace {

// Reads the rows of a PNG as opaque RGBA, from the top. Throws when the bytes are damaged.
class PngRows {
 public:
  explicit PngRows(std::string_view bytes) : rest_(bytes) {
    // png_create_info_struct returns null for a null png_ too, so this one check covers both
    // allocations.
    if (!info_) throw std::bad_alloc();
    // libpng keeps the address of rest_ and takes its bytes from there, which is why the object
    // must not be copied.
    png_set_read_fn(png_, &rest_, [](png_structp png, png_bytep to, std::size_t count) {
      auto& rest = *static_cast<std::string_view*>(png_get_io_ptr(png));
      if (count > rest.size()) png_error(png, "cut off");
      std::memcpy(to, rest.data(), count);
      rest.remove_prefix(count);
    });
  }
  ~PngRows() { png_destroy_read_struct(&png_, &info_, nullptr); }
  PngRows(const PngRows&) = delete;
  PngRows& operator=(const PngRows&) = delete;

  // Returns false when the picture has another size, or is interlaced.
  bool begin(int side) {
    guarded([this] { png_read_info(png_, info_); });
    if (std::cmp_not_equal(png_get_image_width(png_, info_), side) ||
        std::cmp_not_equal(png_get_image_height(png_, info_), side) ||
        png_get_interlace_type(png_, info_) != PNG_INTERLACE_NONE)
      return false;
    guarded([this] {
      png_set_expand(png_);
      png_set_strip_16(png_);
      png_set_strip_alpha(png_);
      png_set_gray_to_rgb(png_);
      png_set_filler(png_, 0xff, PNG_FILLER_AFTER);
      png_read_update_info(png_, info_);
    });
    // next() writes a whole row into a buffer of `side` 32-bit pixels, so any other row length is
    // refused here.
    return std::cmp_equal(png_get_rowbytes(png_, info_), 4 * side);
  }
  void next(std::uint32_t* row) {
    guarded([&] { png_read_row(png_, reinterpret_cast<png_bytep>(row), nullptr); });
  }

 private:
  // libpng reports an error by a longjmp back to this place.
  template <class Call>
  void guarded(Call call) {
    // The jump target is valid only while this function runs, so each reading call needs its own
    // guarded(). The jump skips destructors; the callables must not create objects that need one.
    if (setjmp(png_jmpbuf(png_))) throw std::runtime_error("a damaged picture");
    call();
  }

  std::string_view rest_;
  png_structp png_ = png_create_read_struct(
      PNG_LIBPNG_VER_STRING, nullptr, [](png_structp png, const char*) { png_longjmp(png, 1); },
      [](png_structp, const char*) {});
  png_infop info_ = png_create_info_struct(png_);
};

bool pasteRows(std::string_view bytes, int side, Texture& into, int x, int y) try {
  PngRows rows(bytes);
  if (!rows.begin(side)) return false;
  std::vector<std::uint32_t> row(static_cast<std::size_t>(side));
  // With x = -10, side = 256 and a texture 1000 wide, left is 0 and width 246, and copying starts
  // at the row's pixel 10.
  const int left = std::max(x, 0), width = std::min(x + side, into.width()) - left;
  for (int line = y + side - 1; line >= y; --line) {
    // Rows can only be decoded in sequence, so those outside the texture are read as well and then
    // dropped.
    rows.next(row.data());
    if (line >= 0 && line < into.height() && width > 0)
      std::copy_n(row.begin() + (left - x), width, into.row(line) + left);
  }
  return true;
} catch (const std::runtime_error&) {
  return false;
}

}  // namespace

bool paste(std::string_view bytes, int side, Texture& into, int x, int y) {
  if (bytes.empty()) return false;
  if (pasteRows(bytes, side, into, x, y)) return true;
  const auto whole =
      Texture::decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()}, true);
  if (!whole || whole->width() != side || whole->height() != side) return false;
  into.copyRect(*whole, 0, 0, side, side, x, y);
  return true;
}

}  // namespace engine
