#pragma once
#include <optional>

#include "engine/object/Object.h"

namespace engine {

// Base class of what arranges or sizes objects by their content. Layouts run in every frame after the late
// frame calls and before drawing, the deepest first, until no size changes any more. Layouts whose content
// has not changed cost almost nothing. Hidden children take up no space.
class Layout : public Component {
 public:
  // Arranges the children, or sizes the object.
  virtual void arrange() = 0;
  // The size that the object needs for its content; nothing when this layout does not determine it.
  virtual std::optional<Vec2> contentSize() const { return {}; }

  Layout();
  ~Layout() override;
};

// Runs all layouts now. Every frame does this; code that has just filled a screen and needs the resulting
// sizes calls it too.
void layOut();

// The sizes that an object asks of the layout above it; negative values mean "not set". An object without
// this component, or one that a SizeFitter sizes, keeps its size.
class LayoutElement : public Component {
 public:
  float minWidth = -1, minHeight = -1;
  float preferredWidth = -1, preferredHeight = -1;
  float flexibleWidth = -1, flexibleHeight = -1;  // share of the remaining space
  bool ignoreLayout = false;                      // the layout above neither places nor sizes the object
  FIELDS(minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight, ignoreLayout)
};

struct Padding {
  float left = 0, bottom = 0, right = 0, top = 0;
  friend bool operator==(const Padding&, const Padding&) = default;
};
// "8" for all sides, "8 4" for left and right, bottom and top, or "left bottom right top".
template <>
struct TextForm<Padding> {
  static bool parse(Padding& value, std::string_view text);
  static std::string print(const Padding& value);
};

// Base class of the layouts that place children.
class GroupLayout : public Layout {
 public:
  Padding padding;
  Vec2 align{0, 1};  // where the children stand in spare room, in fractions from the lower left
  FIELDS(padding, align)
};

// Children in a row from the left, or in a column from the top.
class LineLayout : public GroupLayout {
 public:
  float spacing = 0;
  bool stretch = false;  // children fill the width of a column or the height of a row
  bool reverse = false;
  FIELDS_OF(GroupLayout, spacing, stretch, reverse)

  void arrange() override;
  std::optional<Vec2> contentSize() const override;

 protected:
  explicit LineLayout(bool vertical) : vertical_(vertical) {}

 private:
  const bool vertical_;
};
class VerticalLayout : public LineLayout {
 public:
  VerticalLayout() : LineLayout(true) {}
};
class HorizontalLayout : public LineLayout {
 public:
  HorizontalLayout() : LineLayout(false) {}
};

// Children in cells of one size, from the upper left, row after row.
class GridLayout : public GroupLayout {
 public:
  Vec2 cellSize{100, 100}, spacing;
  int columns = 0;  // 0: as many as fit the width
  int rows = 0;     // used instead of `columns`: this many rows, for strips of pages that grow to the right
  FIELDS_OF(GroupLayout, cellSize, spacing, columns, rows)

  void arrange() override;
  std::optional<Vec2> contentSize() const override;

 private:
  int columnsFor(int cells) const;
};

// Gives the object the size of its content: of the layout, text or picture on it. A LayoutElement on the same
// object can set a minimum.
class SizeFitter : public Layout {
 public:
  bool width = false, height = true;
  FIELDS(width, height)
  void arrange() override;
};

}  // namespace engine
