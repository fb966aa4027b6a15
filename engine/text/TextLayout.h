#pragma once
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"

namespace engine {

// How letters look. Strokes, outline and shadow are shares of the type size.
struct TextStyle {
  float size = 24;
  Color color;
  float bold = 0.02f;  // the face is thin by itself: 0.02 for body text, 0.04 for headings and buttons
  float outline = 0;
  Color outlineColor = Color::rgba(0x5a3a22ff);
  float shadow = 0;  // of the outlined shape, straight down
  Color shadowColor = Color::rgba(0x00000060);
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A text set in lines.
struct TextLayout {
  struct Letter {
    char32_t character;
    Vec2 pen;  // on the base line; from the upper left of the block, y up, so that it is negative
    float size;
    Color color;
  };
  struct Line {
    std::size_t first, last;   // letters [first, last)
    float width, top, bottom;  // y as above
  };
  std::vector<Letter> letters;
  std::vector<Line> lines;
  Vec2 size;  // of the block: a single line is as high as its type
};

constexpr float endless = std::numeric_limits<float>::infinity();

// Breaks lines at `width` and where the text says so. `rich`: <color=#rrggbb>, <color=orange>, <size=30> and
// their ends are obeyed; anything else in pointed brackets is shown as it stands. `lineHeight` is the way
// from line to line as a share of the type size.
TextLayout layOutText(std::string_view text, const TextStyle& style, float width = endless, bool rich = false,
                      float lineHeight = 1.5f);

}  // namespace engine
