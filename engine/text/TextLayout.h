#pragma once
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"

namespace engine {

// How letters look. Strokes, outline and shadow are fractions of the font size.
struct TextStyle {
  float size = 24;
  Color color;
  float bold = 0.02f;  // the font itself is thin: use 0.02 for body text, 0.04 for headings and buttons
  float outline = 0;
  Color outlineColor = Color::rgba(0x5a3a22ff);
  float shadow = 0;  // offset of the shadow, straight down
  Color shadowColor = Color::rgba(0x00000060);
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A text broken into lines, with the position of each letter.
struct TextLayout {
  struct Letter {
    char32_t character;
    Vec2 pen;  // on the base line, from the upper left of the block; y points up, so it is negative
    float size;
    Color color;
  };
  struct Line {
    std::size_t first, last;   // letters [first, last)
    float width, top, bottom;  // y as in `pen`
  };
  std::vector<Letter> letters;
  std::vector<Line> lines;
  Vec2 size;  // size of the block; a single line is as high as its font size
};

constexpr float endless = std::numeric_limits<float>::infinity();

// Breaks a text into lines at `width` and at its own line breaks. With `rich`, the tags <color=#rrggbb>,
// <color=orange>, <size=30> and their end tags are applied; all other text in angle brackets is shown as it
// is. `lineHeight` is the distance between lines as a fraction of the font size.
TextLayout layOutText(std::string_view text, const TextStyle& style, float width = endless, bool rich = false,
                      float lineHeight = 1.5f);

}  // namespace engine
