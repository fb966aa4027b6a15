#include <array>
#include <cmath>

#include "engine/text/Glyphs.h"
#include "engine/text/Text.h"

namespace engine {
namespace {

// An object at its natural size gets letters of exactly that size, so that they are sharp. While an object
// grows or shrinks, its letters come from the next larger of a few sizes.
float stepFor(const Affine& toWorld) {
  const float scale = std::sqrt(std::abs(toWorld.a * toWorld.d - toWorld.b * toWorld.c));
  for (const float step : {0.5f, 0.75f, 1.f, 1.5f, 2.f, 3.f})
    if (scale < step * 1.01f) return step;
  return 4;
}

}  // namespace

void TextPicture::set(std::vector<TextLayout::Letter> letters, const TextStyle& style) {
  letters_ = std::move(letters);
  style_ = style;
  scale_ = 0;
}

void TextPicture::paint(Painter& painter, const Affine& toWorld, Color tint) {
  const float scale = painter.pixelsPerUnit() * stepFor(toWorld);
  if (scale != scale_ || generation_ != glyphs().generation()) make(scale);
  for (const Run& run : runs_) painter.parts(glyphs().page(run.page), toWorld, run.parts, tint);
}

void TextPicture::make(float scale) {
  // The glyph textures may be cleared while the letters are made. The second try then finds enough room.
  for (int tries = 0; tries < 2; ++tries) {
    scale_ = scale;
    generation_ = glyphs().generation();
    runs_.clear();
    // Shadow, outline and face are added one after the other, so that no outline covers a neighbour's face.
    if (style_.shadow > 0) pass(scale, style_.outline, style_.shadow, &style_.shadowColor);
    if (style_.outline > 0) pass(scale, style_.outline, 0, &style_.outlineColor);
    pass(scale, 0, 0, nullptr);
    if (generation_ == glyphs().generation()) return;
  }
}

void TextPicture::pass(float scale, float outline, float down, const Color* color) {
  for (const TextLayout::Letter& letter : letters_) {
    const float size = letter.size * scale;
    const auto& picture = glyphs().picture(letter.character, {size, style_.bold * size, outline * size});
    if (picture.page < 0) continue;
    if (runs_.empty() || runs_.back().page != picture.page) runs_.push_back({picture.page, {}});
    const Vec2 extent{static_cast<float>(picture.w), static_cast<float>(picture.h)};
    const Vec2 corner{
        std::round(letter.pen.x * scale) + static_cast<float>(picture.left),
        std::round(letter.pen.y * scale - down * size) + static_cast<float>(picture.above - picture.h)};
    runs_.back().parts.push_back({corner / scale,
                                  extent / scale,
                                  {static_cast<float>(picture.x), static_cast<float>(picture.y)},
                                  extent,
                                  color ? *color : letter.color});
  }
}

}  // namespace engine
