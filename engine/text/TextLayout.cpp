#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/fields/WholeNumber.h"
#include "engine/text/Glyphs.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

// Japanese characters fill a square that reaches below the base line by this fraction.
constexpr float belowBase = 0.12f;
constexpr float smallest = 4, largest = 200;

// Reads the letters of a text with their colours and sizes, but not yet their positions.
class Reader {
 public:
  explicit Reader(const TextStyle& style)
      : colors_{style.color}, sizes_{std::clamp(style.size, smallest, largest)} {}

  void read(std::string_view text, bool rich, std::vector<TextLayout::Letter>& letters) {
    while (!text.empty()) {
      if (rich && text.front() == '<' && tag(text)) continue;
      const char32_t character = nextCodePoint(text);
      if (character == '\r') continue;
      letters.push_back({character, {}, sizes_.back(), colors_.back()});
    }
  }

 private:
  // Removes a known tag from the front of the text and applies it. False when there is none.
  bool tag(std::string_view& text) {
    const std::size_t end = text.find('>');
    if (end == text.npos) return false;
    std::string_view inside = text.substr(1, end - 1);
    if (inside == "/color") {
      if (colors_.size() > 1) colors_.pop_back();
    } else if (inside == "/size") {
      if (sizes_.size() > 1) sizes_.pop_back();
    } else if (inside.starts_with("color=")) {
      Color color;
      if (!Color::parse(value(inside), color)) return false;
      colors_.push_back(readable(color));
    } else if (inside.starts_with("size=")) {
      const auto size = wholeNumber<int>(value(inside));
      if (!size) return false;
      sizes_.push_back(std::clamp(static_cast<float>(*size), smallest, largest));
    } else {
      return false;
    }
    text.remove_prefix(end + 1);
    return true;
  }

  // Darkens bright yellow in a dark text, because dark texts stand on a light background.
  Color readable(Color color) const {
    const auto light = [](Color of) { return 0.3f * of.r + 0.59f * of.g + 0.11f * of.b; };
    const bool lost = light(colors_.front()) < 0.45f && light(color) > 0.7f && color.b < 0.3f;
    return lost ? Color{color.r * 0.82f, color.g * 0.52f, color.b, color.a} : color;
  }

  static std::string_view value(std::string_view tag) {
    tag.remove_prefix(tag.find('=') + 1);
    if (tag.size() > 1 && tag.front() == '"' && tag.back() == '"') tag = tag.substr(1, tag.size() - 2);
    return tag;
  }

  std::vector<Color> colors_;
  std::vector<float> sizes_;
};

bool latin(char32_t character) {
  return (character >= '0' && character <= '9') || (character >= 'A' && character <= 'Z') ||
         (character >= 'a' && character <= 'z');
}

bool katakana(char32_t character) { return character >= U'ァ' && character <= U'ー' && character != U'・'; }

// The font gives every Latin character the same width, which leaves gaps in "12,345" and "Lv.9". So commas
// and points between Latin characters are narrower.
float advanceOf(const std::vector<TextLayout::Letter>& letters, std::size_t at) {
  const char32_t character = letters[at].character;
  const bool narrow = (character == ',' || character == '.') && at > 0 && at + 1 < letters.size() &&
                      latin(letters[at - 1].character) && latin(letters[at + 1].character);
  return letters[at].size * (narrow ? 0.3f : glyphs().advance(character));
}

// Returns where the line [first, end) ends if only the rest of a word would be left for the last line: earlier,
// after a comma, a sentence or a particle, so that both lines are about equally long.
std::size_t endBeforeLastLine(const std::vector<TextLayout::Letter>& letters, std::size_t first,
                              std::size_t end, float width) {
  constexpr std::size_t shortest = 8, tiny = 5;
  constexpr std::u32string_view particles = U"はがをにでとの";
  std::size_t rest = 0;
  float line = 0, last = 0;
  for (std::size_t at = end; at < letters.size() && letters[at].character != '\n'; ++at) {
    if (++rest == shortest) return end;
    last += advanceOf(letters, at);
  }
  for (std::size_t at = first; at < end; ++at) line += advanceOf(letters, at);

  std::size_t best = end;
  float leastCost = std::abs(line - last);
  for (std::size_t at = end - 1; at > first; --at) {
    line -= advanceOf(letters, at);
    last += advanceOf(letters, at);
    if (last > width) break;
    const char32_t before = letters[at - 1].character, after = letters[at].character;
    const bool pause = isOneOf(U"、。！？", before);
    if (!(pause || isOneOf(particles, before)) || !mayBreak(before, after)) continue;
    if (!pause && isOneOf(particles, after)) continue;  // such as ので and には
    // Before another hiragana, what looks like a single particle may be a part of a word.
    const bool doubtful = !pause && after >= U'ぁ' && after <= U'ん' &&
                          (at < first + 2 || !isOneOf(particles, letters[at - 2].character));
    if (doubtful && rest >= tiny) continue;
    const float cost = std::abs(line - last) + letters[at].size * (pause ? -3.f : doubtful ? 4.f : 0.f);
    if (cost < leastCost) leastCost = cost, best = at;
  }
  return best;
}

}  // namespace

TextLayout layOutText(std::string_view text, const TextStyle& style, float width, bool rich,
                      float lineHeight) {
  TextLayout layout;
  auto& letters = layout.letters;
  Reader(style).read(text, rich, letters);

  float top = 0;
  const auto endLine = [&](std::size_t first, std::size_t last) {
    float size = 0;
    for (std::size_t i = first; i < last; ++i) size = std::max(size, letters[i].size);
    if (first == last) size = first < letters.size() ? letters[first].size : style.size;
    // Each line stands in the middle of its line height. The space above the first line and below the last
    // one is left out.
    const float lead = size * (lineHeight - 1);
    if (!layout.lines.empty()) top -= lead / 2;
    const float base = top - size * (1 - belowBase);
    float x = 0, end = 0;
    for (std::size_t i = first; i < last; ++i) {
      letters[i].pen = {x, base};
      x += advanceOf(letters, i);
      if (letters[i].character != ' ' && letters[i].character != U'　') end = x;
    }
    layout.lines.push_back({first, last, end, top, top - size});
    layout.size.x = std::max(layout.size.x, end);
    layout.size.y = size - top;
    top -= size + lead / 2;
  };

  // `candidate` is the last position where this line may end; `better` is the last one that does not split a
  // katakana word. `better` is preferred if the line stays well filled.
  std::size_t first = 0, candidate = 0, better = 0;
  float x = 0, betterX = 0;
  for (std::size_t i = 0; i < letters.size(); ++i) {
    if (letters[i].character == '\n') {
      endLine(first, i);
      first = candidate = better = i + 1;
      x = 0;
      continue;
    }
    if (i > first && mayBreak(letters[i - 1].character, letters[i].character)) {
      candidate = i;
      if (!katakana(letters[i - 1].character) || !katakana(letters[i].character)) better = i, betterX = x;
    }
    const float advance = advanceOf(letters, i);
    const bool blank = letters[i].character == ' ' || letters[i].character == U'　';
    if (x + advance > width + 0.01f && i > first && !blank) {
      if (better > first && betterX > width * 0.7f) candidate = better;
      std::size_t end = candidate > first ? candidate : i;  // a word that is longer than the line is split
      // Not in plain texts: players write them, and their lines must not jump meanwhile.
      if (rich) end = endBeforeLastLine(letters, first, end, width);
      endLine(first, end);
      first = candidate = better = end;
      x = 0;
      for (std::size_t moved = end; moved < i; ++moved) x += advanceOf(letters, moved);
    }
    x += advance;
  }
  if (!text.empty()) endLine(first, letters.size());
  return layout;
}

}  // namespace engine
