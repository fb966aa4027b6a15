/*
 * Shows a text in its object's rectangle and tells layouts how much room it would like. Both
 * draw() and measure() get their lines from layOutText() and keep the result until a value that it
 * depends on changes. draw() then aligns the lines, drops those that don't fit if asked to, and
 * hands the letters to the TextPicture, which paints them in each visible frame.
 */
#include "engine/text/Text.h"

#include <algorithm>
#include <array>

#include "engine/object/Object.h"
#include "engine/text/Utf8.h"

namespace engine {

COMPONENT(Text)

namespace {

// In the order of the enum Align, because parse() and print() convert between index and value by a
// cast.
constexpr std::array<std::string_view, 9> aligns = {"upperLeft",  "upperCenter",  "upperRight",
                                                    "middleLeft", "middleCenter", "middleRight",
                                                    "lowerLeft",  "lowerCenter",  "lowerRight"};

}  // namespace

bool TextForm<Align>::parse(Align& value, std::string_view text) {
  if (text == "left") return value = Align::middleLeft, true;
  if (text == "center") return value = Align::middleCenter, true;
  if (text == "right") return value = Align::middleRight, true;
  const auto found = std::find(aligns.begin(), aligns.end(), text);
  if (found != aligns.end()) value = static_cast<Align>(found - aligns.begin());
  return found != aligns.end();
}

std::string TextForm<Align>::print(Align value) {
  return std::string(aligns.at(static_cast<std::size_t>(value)));
}

bool TextForm<Text::Overflow>::parse(Text::Overflow& value, std::string_view text) {
  value = text == "truncate" ? Text::Overflow::truncate : Text::Overflow::overflow;
  return text == "truncate" || text == "overflow";
}

std::string TextForm<Text::Overflow>::print(Text::Overflow value) {
  return value == Text::Overflow::truncate ? "truncate" : "overflow";
}

TextStyle Text::style() const {
  // With the alpha fixed at 1, a text that only fades still equals `made_` and keeps its layout.
  return {size, color.withAlpha(1), bold, outline, outlineColor, shadow, shadowColor};
}

Vec2 Text::measure(float width) const {
  Measured& known = measured_[width == endless ? 0 : 1];
  // Strokes, outline, shadow and colours are not compared, since they don't move any letter.
  if (known.text != text || known.size != size || known.width != width || known.lineHeight != lineHeight ||
      known.rich != rich)
    known = {text, size, width, lineHeight, rich, layOutText(text, style(), width, rich, lineHeight).size};
  return known.result;
}

float Text::preferredWidth() const { return measure(endless).x; }
// With `wrap`, the rectangle must already have its final width.
float Text::preferredHeight() const { return measure(wrap ? object().rect().w : endless).y; }

void Text::ellipsize() {
  if (overflow != Overflow::truncate) return;
  std::u32string characters;
  while (preferredHeight() > object().rect().h + 0.5f) {
    if (characters.empty()) characters = toCodePoints(text);
    if (characters.size() < 2) return;
    characters.pop_back();
    // Each round replaces the last two characters by one "…": "abcde" becomes "abc…", then "ab…".
    // The new text makes preferredHeight() measure again. A single character is left as it is.
    characters.back() = U'…';
    text = toUtf8(characters);
  }
}

void Text::draw(Painter& painter, const Affine& toWorld, Color tint) {
  const Rect rect = object().rect();
  // Lines may leave the rectangle, but never by more than all letters side by side. A text farther outside,
  // as in a long list, needs no layout.
  const float reach = static_cast<float>(text.size()) * size * std::max(lineHeight, 1.f);
  if (!painter.visible(toWorld, {rect.x - reach, rect.y - reach, rect.w + 2 * reach, rect.h + 2 * reach}))
    return;
  Made wanted{text, style(), rect, align, wrap, rich, overflow, lineHeight};
  if (made_ != wanted) {
    TextLayout layout = layOutText(text, wanted.style, wrap ? rect.w : endless, rich, lineHeight);
    std::size_t shown = layout.lines.size();
    // `bottom` is negative. At size 24 and line height 1.5, lines end 24, 60 and 96 below the top,
    // so a height of 80 shows two.
    if (overflow == Overflow::truncate)
      while (shown > 0 && -layout.lines[shown - 1].bottom > rect.h + 0.5f) --shown;
    const float height = shown > 0 ? -layout.lines[shown - 1].bottom : 0;
    const auto [side, above] = freeSpace(align);
    // Only the shown lines count: 60 of 80 leaves 20 free, and a middle alignment starts 10 below
    // the upper edge.
    const float top = rect.top() - (rect.h - height) * above;
    for (std::size_t line = 0; line < shown; ++line)
      for (std::size_t i = layout.lines[line].first; i < layout.lines[line].last; ++i)
        layout.letters[i].pen += {rect.x + (rect.w - layout.lines[line].width) * side, top};
    layout.letters.resize(shown > 0 ? layout.lines[shown - 1].last : 0);
    // Line breaks belong to no line and have no position. They go last, because the lines refer to
    // letters by index and removing them earlier would shift those.
    std::erase_if(layout.letters, [](const auto& letter) { return letter.character == '\n'; });
    picture_.set(std::move(layout.letters), wanted.style);
    made_ = std::move(wanted);
  }
  picture_.paint(painter, toWorld, shade.withAlpha(tint.a));
}

}  // namespace engine
