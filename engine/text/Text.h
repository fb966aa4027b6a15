#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Painter.h"
#include "engine/text/TextLayout.h"

namespace engine {

enum class Align {
  upperLeft,
  upperCenter,
  upperRight,
  middleLeft,
  middleCenter,
  middleRight,
  lowerLeft,
  lowerCenter,
  lowerRight,
};

// 0, 1/2 or 1: the parts of the free space that lie beside (x) and above (y) a text.
inline Vec2 freeSpace(Align align) {
  const int place = static_cast<int>(align);
  return {static_cast<float>(place % 3) / 2, static_cast<float>(place / 3) / 2};
}

// Characters that are ready to be painted at one scale. They are made again when the scale or the textures of
// the glyphs change.
class TextPicture {
 public:
  // The letters' pen positions are relative to the placement given to paint().
  void set(std::vector<TextLayout::Letter> letters, const TextStyle& style);
  void paint(Painter& painter, const Affine& toWorld, Color tint);

 private:
  struct Run {
    int page;
    std::vector<Painter::Part> parts;
  };
  void make(float scale);
  // Adds all letters once: grown by `outline` (a fraction of their size) and moved down, in one colour or in
  // their own.
  void pass(float scale, float outline, float down, const Color* color);

  std::vector<TextLayout::Letter> letters_;
  TextStyle style_;
  float scale_ = 0;  // pixels for each design unit; 0: not made yet
  unsigned generation_ = 0;
  std::vector<Run> runs_;
};

// Shows a text in its object's rectangle.
class Text : public Drawable {
 public:
  enum class Overflow { overflow, truncate };  // whether lines that don't fit the height are still shown
  std::string text;
  float size = 24;
  float bold = 0.02f;
  Align align = Align::middleCenter;
  float outline = 0, shadow = 0;  // fractions of the size; 0.09 looks good for both
  Color outlineColor = TextStyle().outlineColor, shadowColor = TextStyle().shadowColor;
  bool wrap = true;  // breaks lines at the rectangle's width
  Overflow overflow = Overflow::overflow;
  float lineHeight = 1.5f;
  bool rich = true;
  FIELDS(text, size, bold, color, align, outline, outlineColor, shadow, shadowColor, wrap, overflow,
         lineHeight, rich, raycastTarget)

  Text() { raycastTarget = false; }
  float preferredWidth() const;   // on one line, except for line breaks in the text
  float preferredHeight() const;  // at the present width
  std::optional<Vec2> preferredSize() const override { return Vec2{preferredWidth(), preferredHeight()}; }
  // Shortens the text from its end, with "…", until it fits the height of the rectangle. Only for texts with
  // Overflow::truncate.
  void ellipsize();

  void draw(Painter& painter, const Affine& toWorld, Color tint) override;

 private:
  TextStyle style() const;
  Vec2 measure(float width) const;
  // The values from which the picture was made.
  struct Made {
    std::string text;
    TextStyle style;
    Rect rect;
    Align align;
    bool wrap, rich;
    Overflow overflow;
    float lineHeight;
    friend bool operator==(const Made&, const Made&) = default;
  };
  // The last measured sizes, on one line and at the present width, because layouts ask for them in every
  // frame.
  struct Measured {
    std::string text;
    float size = 0, width = 0, lineHeight = 0;
    bool rich = false;
    Vec2 result;
  };
  mutable Measured measured_[2];
  std::optional<Made> made_;
  TextPicture picture_;
};

template <>
struct TextForm<Align> {
  static bool parse(Align& value,
                    std::string_view text);  // "left", "center" and "right" stand for the middle row
  static std::string print(Align value);
};
template <>
struct TextForm<Text::Overflow> {
  static bool parse(Text::Overflow& value, std::string_view text);
  static std::string print(Text::Overflow value);
};

}  // namespace engine
