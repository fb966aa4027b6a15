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

// Letters ready to be painted at one scale. Made anew when the scale or the pages of the letters change.
class TextPicture {
 public:
  // The pens count from the origin of the placement with which it is painted.
  void set(std::vector<TextLayout::Letter> letters, const TextStyle& style);
  void paint(Painter& painter, const Affine& toWorld, Color tint);

 private:
  struct Run {
    int page;
    std::vector<Painter::Part> parts;
  };
  void make(float scale);
  // All letters grown by `outline` (a share of their size), moved down, in one colour or in their own.
  void pass(float scale, float outline, float down, const Color* color);

  std::vector<TextLayout::Letter> letters_;
  TextStyle style_;
  float scale_ = 0;  // pixels a design unit; 0: not made
  unsigned generation_ = 0;
  std::vector<Run> runs_;
};

// A text in its object's rectangle.
class Text : public Drawable {
 public:
  enum class Overflow { overflow, truncate };  // lines that don't fit below: shown all the same, or left out
  std::string text;
  float size = 24;
  float bold = 0.02f;
  Align align = Align::middleCenter;
  float outline = 0, shadow = 0;  // shares of the size; 0.09 looks good for both
  Color outlineColor = TextStyle().outlineColor, shadowColor = TextStyle().shadowColor;
  bool wrap = true;  // lines end at the rectangle's side
  Overflow overflow = Overflow::overflow;
  float lineHeight = 1.5f;
  bool rich = true;
  FIELDS(text, size, bold, color, align, outline, outlineColor, shadow, shadowColor, wrap, overflow,
         lineHeight, rich, raycastTarget)

  Text() { raycastTarget = false; }
  float preferredWidth() const;   // without line breaks of its own
  float preferredHeight() const;  // in the width that it has
  std::optional<Vec2> preferredSize() const override { return Vec2{preferredWidth(), preferredHeight()}; }
  // Shortens the text from its end, with "…", until it fits the height of the rectangle. Only for texts that
  // truncate.
  void ellipsize();

  void draw(Painter& painter, const Affine& toWorld, Color tint) override;

 private:
  TextStyle style() const;
  Vec2 measure(float width) const;
  // What the picture was made of.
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
  // Layouts ask for the sizes every frame: of one line, and in the present width.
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
                    std::string_view text);  // "left", "center" and "right" mean the middle ones
  static std::string print(Align value);
};
template <>
struct TextForm<Text::Overflow> {
  static bool parse(Text::Overflow& value, std::string_view text);
  static std::string print(Text::Overflow value);
};

}  // namespace engine
