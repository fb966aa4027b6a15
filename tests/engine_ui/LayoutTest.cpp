/*
 * Checks where layouts place children and how high or wide size fitters make their owners, with
 * plain panels as the content. A test builds a small tree, lets the layouts run, through a frame
 * of the player or a direct layOut(), and compares boxes. Most then change the tree and look
 * again, so stale positions would show.
 */
#include "engine/ui/Layout.h"
#include "tests/engine_ui/Stage.h"

namespace engine {
namespace {

using Layouts = Stage;

// Left, top, width and height, measured from the parent's upper left corner.
std::vector<float> boxOf(const Object& object) {
  const Rect own = object.worldBounds(), parent = object.parent()->worldBounds();
  // World y grows upwards, so the parent's top minus the child's gives a distance that grows
  // downwards.
  return {own.x - parent.x, parent.top() - own.top(), own.w, own.h};
}
using Box = std::vector<float>;

TEST_F(Layouts, AColumnPlacesWhatIsShownWithinTheFrame) {
  Object& column = panel("Column", {300, 50});
  auto& layout = column.add<VerticalLayout>();
  layout.padding = {10, 5, 10, 20};
  layout.spacing = 4;
  layout.stretch = true;
  column.add<SizeFitter>();
  Object& head = panel("Head", {100, 40}, {}, &column);
  Object& note = panel("Note", {100, 30}, {}, &column);
  Object& row = panel("Row", {100, 60}, {}, &column);
  row.setPivot({0, 0});
  player.wait(1);
  EXPECT_EQ(boxOf(head), (Box{10, 20, 280, 40}));
  // 20 above + 40 + 4 + 30 + 4 = 98, and 98 + 60 + 5 below = 163. The row's different pivot must
  // not shift it.
  EXPECT_EQ(boxOf(row), (Box{10, 98, 280, 60}));
  EXPECT_FLOAT_EQ(column.size().y, 163);
  note.setActive(false);
  row.add<LayoutElement>().minHeight = 90;
  player.wait(1);
  // Without the note the row starts at 20 + 40 + 4 = 64, and 64 + 90 + 5 = 159.
  EXPECT_EQ(boxOf(row), (Box{10, 64, 280, 90}));
  EXPECT_FLOAT_EQ(column.size().y, 159);
  head.destroy();  // its space is free in the same frame
  player.wait(1);
  EXPECT_EQ(boxOf(row), (Box{10, 20, 280, 90}));
}

// A row whose text gets higher makes the list longer, through two layouts.
TEST_F(Layouts, SizesTravelUpwards) {
  Object& list = panel("List", {300, 10});
  list.add<VerticalLayout>();
  list.add<SizeFitter>();
  Object& row = panel("Row", {300, 10}, {}, &list);
  row.add<HorizontalLayout>().spacing = 10;
  row.add<SizeFitter>();
  Object& icon = panel("Icon", {50, 50}, {}, &row);
  Object& text = panel("Text", {10, 10}, {}, &row);
  text.add<SizeFitter>().width = true;
  text.get<Panel>().wanted = Vec2{120, 80};
  layOut();
  // The icon's 50 and the spacing of 10 put the text at 60.
  EXPECT_EQ(boxOf(text), (Box{60, 0, 120, 80}));
  EXPECT_EQ(boxOf(icon), (Box{0, 0, 50, 50}));
  EXPECT_FLOAT_EQ(list.size().y, 80);
}

TEST_F(Layouts, WhatIsLeftGoesToTheFlexible) {
  Object& row = panel("Row", {400, 50});
  row.add<HorizontalLayout>().align = {1, 0.5f};
  Object& name = panel("Name", {100, 20}, {}, &row);
  Object& price = panel("Price", {60, 20}, {}, &row);
  layOut();
  // 400 - 100 - 60 leaves 240, which stands before the name because the row is aligned right. Once
  // the name is flexible it takes those 240 itself and is 340 wide.
  EXPECT_EQ(boxOf(name), (Box{240, 15, 100, 20}));
  name.add<LayoutElement>().flexibleWidth = 1;
  layOut();
  EXPECT_EQ(boxOf(name), (Box{0, 15, 340, 20}));
  EXPECT_EQ(boxOf(price), (Box{340, 15, 60, 20}));
}

TEST_F(Layouts, AGridFillsRowsOrGrowsToTheRight) {
  Object& box = panel("Box", {320, 10});
  auto& grid = box.add<GridLayout>();
  grid.cellSize = {100, 80};
  grid.spacing = {10, 5};
  box.add<SizeFitter>();
  std::vector<Object*> cells;
  for (int i = 0; i < 5; ++i) cells.push_back(&panel("Cell", {1, 1}, {}, &box));
  layOut();
  // Three columns fit, as 3 * 100 + 2 * 10 = 320, so the fifth cell is second in the second row.
  EXPECT_EQ(boxOf(*cells[4]), (Box{110, 85, 100, 80}));
  EXPECT_FLOAT_EQ(box.size().y, 165);
  cells[0]->setActive(false);
  grid.rows = 1;
  box.get<SizeFitter>().width = true;
  layOut();
  // The hidden cell takes no place, so this is the fourth in the single row: 3 * 110 = 330.
  EXPECT_EQ(boxOf(*cells[4]), (Box{330, 0, 100, 80}));
  EXPECT_FLOAT_EQ(box.size().x, 430);
}

}  // namespace
}  // namespace engine
