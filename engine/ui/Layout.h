#pragma once
#include <optional>

#include "engine/object/Object.h"

namespace engine {

// What arranges or sizes objects by their content. Layouts run in every frame after the late frame calls and
// before drawing, the deepest first, until no size changes any more; an arrangement that stands costs next to
// nothing. Hidden children take no place.
class Layout : public Component {
 public:
  // Arranges the children, or sizes the object.
  virtual void arrange() = 0;
  // The size the object needs for its content; nothing when this layout does not say.
  virtual std::optional<Vec2> contentSize() const { return {}; }

  Layout();
  ~Layout() override;
};

// Runs all layouts now: part of every frame, and for code that has just shown or filled something and reads
// sizes in the same call.
void layOut();

// What an object wants in a layout; a negative number says nothing. Without this component, and when a
// SizeFitter sizes it, an object keeps the size it has.
class LayoutElement : public Component {
 public:
  float minWidth = -1, minHeight = -1;
  float preferredWidth = -1, preferredHeight = -1;
  float flexibleWidth = -1, flexibleHeight = -1;  // its share of what is left over
  bool ignoreLayout = false;                      // placed by itself, not by the layout above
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

// Common to the layouts that place children.
class GroupLayout : public Layout {
 public:
  Padding padding;
  Vec2 align{0, 1};  // where the children stand when there is room: shares from the lower left
  FIELDS(padding, align)
};

// Children in a row from the left, or in a column from the top.
class LineLayout : public GroupLayout {
 public:
  float spacing = 0;
  bool stretch = false;  // children fill the width of a column, the height of a row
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
  int rows = 0;     // instead of columns: so many rows, for strips of pages that grow to the right
  FIELDS_OF(GroupLayout, cellSize, spacing, columns, rows)

  void arrange() override;
  std::optional<Vec2> contentSize() const override;

 private:
  int columnsFor(int cells) const;
};

// Gives the object the size of its content: of the layout, the text or the picture on it. Not less than the
// least size that a LayoutElement beside it names.
class SizeFitter : public Layout {
 public:
  bool width = false, height = true;
  FIELDS(width, height)
  void arrange() override;
};

}  // namespace engine
