/*
 * Renders characters with FreeType into a few large textures and remembers where each picture
 * stands, so that later requests for the same look cost only a lookup. A request to picture() goes
 * from the cache to make(), which shapes and renders the outline, and on to place(), which
 * reserves the room. When the last allowed page is full, place() empties pages and cache together
 * and raises the generation; page numbers and positions handed out before are then worthless.
 */
#include "engine/text/Glyphs.h"

#include <ft2build.h>
#include <spdlog/spdlog.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <cmath>

namespace engine {
namespace {

constexpr int pageSize = 1024, mostPages = 6;

std::string& fontFolder() {
  static std::string folder = "/usr/share/fonts/truetype";
  return folder;
}

// The game's rounded font, and one for the characters that it lacks (♥ © é − …).
constexpr const char* fonts[] = {"motoya-l-maruberi/MTLmr3m.ttf", "vlgothic/VL-Gothic-Regular.ttf"};

// FreeType counts in 1/64 pixel: 12.25 pixels become 784.
FT_Pos fixed(float pixels) { return std::lround(pixels * 64); }

}  // namespace

// The constructor of Glyphs reads the folder once, so a change after the first call of glyphs()
// has no effect.
void setFontFolder(std::string folder) { fontFolder() = std::move(folder); }

Glyphs& glyphs() {
  static Glyphs all;
  return all;
}

Glyphs::Glyphs() {
  if (FT_Init_FreeType(&library_) != 0 || FT_Stroker_New(library_, &stroker_) != 0)
    throw std::runtime_error("the font library does not start");
  for (const char* font : fonts) {
    FT_Face face = nullptr;
    const std::string file = fontFolder() + "/" + font;
    if (FT_New_Face(library_, file.c_str(), 0, &face) == 0)
      faces_.push_back(face);
    else
      spdlog::error("font {} is missing or damaged", file);
  }
}

Glyphs::~Glyphs() {
  // The stroker belongs to the library and must go first. FT_Done_FreeType also closes the faces.
  FT_Stroker_Done(stroker_);
  FT_Done_FreeType(library_);
}

FT_Face Glyphs::faceOf(char32_t character) {
  for (FT_Face face : faces_)
    if (FT_Get_Char_Index(face, character) != 0) return face;
  return faces_.empty() ? nullptr : faces_.back();
}

float Glyphs::advance(char32_t character) {
  const auto [known, fresh] = advances_.try_emplace(character, 0.f);
  if (!fresh) return known->second;
  // Unscaled metrics are in font units: 500 of 1000 units give 0.5, whatever size was set before.
  // After a failure the 0 stays in the map and is not tried again.
  if (FT_Face face = faceOf(character); face && FT_Load_Char(face, character, FT_LOAD_NO_SCALE) == 0)
    known->second =
        static_cast<float>(face->glyph->metrics.horiAdvance) / static_cast<float>(face->units_per_EM);
  return known->second;
}

const Glyphs::Picture& Glyphs::picture(char32_t character, const Look& look) {
  // Sizes are rounded to 1/4 pixel and strokes to 1/16, a difference that nobody sees.
  const auto step = [](float pixels, float steps, std::uint64_t most) {
    return std::min(static_cast<std::uint64_t>(std::lround(std::max(pixels, 0.f) * steps)), most);
  };
  // Each value is capped to its bits in the key, so that it can't spill into the next one: 12 for
  // the size, 10 for bold, 12 for the outline. A size of 24 becomes 96, and a bold of 0.48 becomes
  // 8, which is 0.5 pixel.
  const std::uint64_t size = step(look.size, 4, 0xfff), bold = step(look.bold, 16, 0x3ff),
                      outline = step(look.outline, 16, 0xfff);
  const std::uint64_t key = character | size << 21 | bold << 33 | outline << 43;
  if (const auto known = pictures_.find(key); known != pictures_.end()) return known->second;
  const Picture made = make(character, {static_cast<float>(size) / 4, static_cast<float>(bold) / 16,
                                        static_cast<float>(outline) / 16});
  return pictures_[key] = made;  // looked up again, because make() may have cleared the map
}

Glyphs::Picture Glyphs::make(char32_t character, const Look& look) {
  FT_Face face = faceOf(character);
  if (!face || FT_Set_Char_Size(face, fixed(look.size), 0, 72, 72) != 0 ||
      FT_Load_Char(face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0 ||
      face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
    return {};
  if (look.bold > 0) {
    // Emboldening grows the shape to the right and upwards; moving it back by half centres it again.
    FT_Outline_Embolden(&face->glyph->outline, fixed(look.bold));
    FT_Outline_Translate(&face->glyph->outline, -fixed(look.bold / 2), -fixed(look.bold / 2));
  }
  FT_Glyph glyph = nullptr;
  // This copies the outline out of the face, so the emboldening has to be done before.
  if (FT_Get_Glyph(face->glyph, &glyph) != 0) return {};
  if (look.outline > 0) {
    FT_Stroker_Set(stroker_, fixed(look.outline), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&glyph, stroker_, false, true);
  }
  Picture picture;
  if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const int width = static_cast<int>(drawn->bitmap.width), height = static_cast<int>(drawn->bitmap.rows);
    // Blanks have no pixels and keep page -1. The limit guarantees room on a fresh page: 1019
    // pixels from x = 5 end in column 1023.
    if (width > 0 && height > 0 && width < pageSize - 4 && height < pageSize - 4) {
      picture = place(width, height);
      picture.left = drawn->left;
      picture.above = drawn->top;
      Texture& page = *pages_.back();
      for (int y = 0; y < height; ++y) {
        const unsigned char* from = drawn->bitmap.buffer + y * drawn->bitmap.pitch;
        // `picture.y` counts from the top, texture rows from the bottom: with y = 1 and height 20,
        // rows 1022 down to 1003 are filled.
        std::uint32_t* to = page.row(pageSize - 1 - picture.y - y) + picture.x;
        for (int x = 0; x < width; ++x) to[x] = from[x] * 0x01010101u;
      }
      page.changed(picture.x, pageSize - picture.y - height, width, height);
    }
  }
  FT_Done_Glyph(glyph);
  return picture;
}

// Finds room for a picture: rows from the top, with a transparent pixel around each picture.
Glyphs::Picture Glyphs::place(int width, int height) {
  // Comes before the test for a full page, because a new row moves y_ down.
  if (x_ + width + 1 > pageSize) {
    x_ = 1;
    y_ += rowHeight_ + 1;
    rowHeight_ = 0;
  }
  if (pages_.empty() || y_ + height + 1 > pageSize) {
    if (pages_.size() == mostPages) {
      pages_.clear();
      pictures_.clear();
      ++generation_;
    }
    pages_.push_back(std::make_shared<Texture>(pageSize, pageSize));
    // A white corner, so that plain boxes between texts can be drawn with the same texture.
    for (int y = 0; y < 3; ++y) std::fill_n(pages_.back()->row(pageSize - 1 - y), 3, ~0u);
    pages_.back()->setWhite({1.5f, 1.5f});
    // The first row starts beside the white corner and counts as 4 high, so the second starts at y
    // = 6 or lower, clear of the corner.
    x_ = 5;
    y_ = 1;
    rowHeight_ = 4;
  }
  Picture picture{static_cast<int>(pages_.size()) - 1, x_, y_, width, height, 0, 0};
  x_ += width + 1;
  rowHeight_ = std::max(rowHeight_, height);
  return picture;
}

}  // namespace engine
