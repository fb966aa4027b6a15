/*
 * Sizes and places objects by their content, in repeated rounds over the active layouts. Each
 * layout is registered in a shared list while it exists; layOut sorts the active ones with the
 * deepest first and calls arrange on them until a round changes no size or six rounds have passed.
 * Layouts pass their results on through the sizes of the objects, so a later one sees what an
 * earlier one has set. Rows, columns and grids resize and place their children, while a SizeFitter
 * asks the layout beside it for its contentSize and sizes their common object.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/object/World.h"

namespace engine {

COMPONENT(LayoutElement)
COMPONENT(VerticalLayout)
COMPONENT(HorizontalLayout)
COMPONENT(GridLayout)
COMPONENT(SizeFitter)

namespace {

std::vector<Layout*> layouts;  // all that exist
bool resized = false;          // whether any size has changed in this round

void resize(Object& object, Vec2 size) {
  const Vec2 now = object.size();
  // Tiny differences are ignored, so that rounding errors do not set resized and keep the rounds
  // going.
  if (std::abs(now.x - size.x) < 0.01f && std::abs(now.y - size.y) < 0.01f) return;
  object.setSize(size);
  resized = true;
}

// Moves an object so that its lower left corner lies at `corner`, measured from its parent's lower left
// corner.
void place(Object& object, Vec2 corner) {
  const Rect parent = object.parent()->rect(), own = object.rect();
  // parent.x and own.x are the left edges as seen from each object's own pivot. With parent.x at
  // -50, own.x at -20 and a corner at 10, the position is -20, which puts the left edge at -40.
  // The size must be set before, since own depends on it.
  const Vec2 position{parent.x + corner.x - own.x, parent.y + corner.y - own.y};
  const Vec2 now = object.localPosition();
  if (std::abs(now.x - position.x) > 0.01f || std::abs(now.y - position.y) > 0.01f)
    object.setLocalPosition(position);
}

struct Item {
  Object* object;
  const LayoutElement* element;
  const SizeFitter* fitter;
};

std::vector<Item> itemsOf(const Object& group) {
  std::vector<Item> items;
  for (const auto& child : group.children()) {
    if (!child->activeSelf() || child->dying()) continue;
    const auto* element = child->find<LayoutElement>();
    if (!element || !element->ignoreLayout)
      items.push_back({child.get(), element, child->find<SizeFitter>()});
  }
  return items;
}

float along(Vec2 size, bool vertical) { return vertical ? size.y : size.x; }

bool fitsItself(const Item& item, bool vertical) {
  // A direction that the child's own fitter sizes is left to it; otherwise the group and the
  // fitter could overwrite each other in every round.
  return item.fitter && item.fitter->enabled() && (vertical ? item.fitter->height : item.fitter->width);
}

float preferredLength(const Item& item, bool vertical) {
  const float length = along(item.object->size(), vertical);
  if (!item.element || fitsItself(item, vertical)) return length;
  const float preferred = vertical ? item.element->preferredHeight : item.element->preferredWidth;
  const float least = vertical ? item.element->minHeight : item.element->minWidth;
  const float flexible = vertical ? item.element->flexibleHeight : item.element->flexibleWidth;
  if (preferred >= 0) return std::max(preferred, least);
  // An object that stretches, or has only a minimum, goes back to its minimum first.
  return least >= 0 || flexible > 0 ? std::max(least, 0.f) : length;
}

float flexibility(const Item& item, bool vertical) {
  if (!item.element || fitsItself(item, vertical)) return 0;
  return std::max(0.f, vertical ? item.element->flexibleHeight : item.element->flexibleWidth);
}

int depthOf(const Object& object) {
  int depth = 0;
  for (const Object* at = object.parent(); at; at = at->parent()) ++depth;
  return depth;
}

}  // namespace

Layout::Layout() { layouts.push_back(this); }
Layout::~Layout() { std::erase(layouts, this); }

void layOut() {
  static bool running = false;
  if (running) return;
  running = true;
  struct Entry {
    int order;
    // A Ref, because arranging may destroy a layout that is still waiting in the list.
    Ref<Layout> layout;
  };
  // At depth 3 a fitter gets 7 and a group 6, at depth 2 a fitter gets 5; the highest number runs
  // first.
  std::vector<Entry> order;
  for (Layout* layout : layouts)
    if (layout->active())
      // The layout that sizes an object runs before the one that places the object's children.
      order.push_back({2 * depthOf(layout->object()) + (dynamic_cast<SizeFitter*>(layout) ? 1 : 0), layout});
  std::stable_sort(order.begin(), order.end(),
                   [](const Entry& a, const Entry& b) { return a.order > b.order; });
  // Widths are determined from above, heights from below: a few rounds settle both.
  for (int round = 0; round < 6; ++round) {
    // The limit of rounds keeps layouts that contradict each other from holding up the frame.
    resized = false;
    for (const Entry& entry : order)
      if (Layout* layout = entry.layout.get()) {
        const Vec2 before = layout->object().size();
        world().guard(layout, "layout", [layout] { layout->arrange(); });
        resized |= !(layout->object().size() == before);
      }
    if (!resized) break;
  }
  running = false;
}

// --- rows and columns

std::optional<Vec2> LineLayout::contentSize() const {
  float length = 0, across = 0;
  const std::vector<Item> items = itemsOf(object());
  for (const Item& item : items) {
    length += preferredLength(item, vertical_);
    across = std::max(across, preferredLength(item, !vertical_));
  }
  // The count is raised to at least 1 because an unsigned 0 - 1 would wrap around; an empty group
  // thus has no gaps.
  length += spacing * static_cast<float>(std::max<std::size_t>(items.size(), 1) - 1);
  const Vec2 size = vertical_ ? Vec2{across, length} : Vec2{length, across};
  return size + Vec2{padding.left + padding.right, padding.bottom + padding.top};
}

void LineLayout::arrange() {
  std::vector<Item> items = itemsOf(object());
  if (reverse) std::reverse(items.begin(), items.end());
  const Vec2 outer = object().size();
  const Vec2 inner{outer.x - padding.left - padding.right, outer.y - padding.bottom - padding.top};
  float left =
      along(inner, vertical_) - spacing * static_cast<float>(std::max<std::size_t>(items.size(), 1) - 1);
  float shares = 0;
  for (const Item& item : items) {
    left -= preferredLength(item, vertical_);
    shares += flexibility(item, vertical_);
  }
  // Rows start at the left, columns at the top.
  const float free = shares > 0 ? 0 : left;
  float at = vertical_ ? outer.y - padding.top - free * (1 - align.y) : padding.left + free * align.x;
  for (const Item& item : items) {
    float length = preferredLength(item, vertical_), across = preferredLength(item, !vertical_);
    // With 60 left and flexibilities of 1 and 2, the children gain 20 and 40. When they need more
    // than there is, left is negative and they keep their preferred length.
    if (shares > 0) length += std::max(0.f, left) * flexibility(item, vertical_) / shares;
    if ((stretch && !fitsItself(item, !vertical_)) || flexibility(item, !vertical_) > 0)
      across = along(inner, !vertical_);
    resize(*item.object, vertical_ ? Vec2{across, length} : Vec2{length, across});
    if (vertical_) {
      place(*item.object, {padding.left + (inner.x - across) * align.x, at - length});
      at -= length + spacing;
    } else {
      place(*item.object, {at, padding.bottom + (inner.y - across) * align.y});
      at += length + spacing;
    }
  }
}

// --- grids

int GridLayout::columnsFor(int cells) const {
  // Rounded up, so 7 cells in 3 rows give 3 columns. The result is at least 1 because the callers
  // divide by it.
  if (rows > 0) return std::max(1, (cells + rows - 1) / rows);
  if (columns > 0) return columns;
  // One gap is added because n cells have only n - 1 of them: a room of 320 with cells of 100 and
  // gaps of 10 gives 330 / 110 = 3 columns.
  const float room = object().size().x - padding.left - padding.right + spacing.x;
  return std::max(1, static_cast<int>((room + 0.01f) / (cellSize.x + spacing.x)));
}

std::optional<Vec2> GridLayout::contentSize() const {
  const int cells = static_cast<int>(itemsOf(object()).size());
  const int across = columnsFor(cells), down = (cells + across - 1) / across;
  const auto length = [](int count, float cell, float gap) {
    return count > 0 ? static_cast<float>(count) * (cell + gap) - gap : 0;
  };
  return Vec2{length(across, cellSize.x, spacing.x) + padding.left + padding.right,
              length(down, cellSize.y, spacing.y) + padding.bottom + padding.top};
}

void GridLayout::arrange() {
  const std::vector<Item> items = itemsOf(object());
  const int across = columnsFor(static_cast<int>(items.size()));
  const Vec2 outer = object().size(), free = outer - *contentSize();
  const Vec2 start{padding.left + free.x * align.x, outer.y - padding.top - free.y * (1 - align.y)};
  for (int i = 0; i < static_cast<int>(items.size()); ++i) {
    Object& cell = *items[static_cast<std::size_t>(i)].object;
    resize(cell, cellSize);
    // Counted from 0, cell 4 of a grid with 3 columns lands in column 1 of row 1. Rows go down, so
    // their offset is subtracted.
    place(cell, {start.x + static_cast<float>(i % across) * (cellSize.x + spacing.x),
                 start.y - cellSize.y - static_cast<float>(i / across) * (cellSize.y + spacing.y)});
  }
}

// --- fitting

void SizeFitter::arrange() {
  std::optional<Vec2> content, ownLook;
  for (const auto& component : object().components()) {
    if (!component->enabled()) continue;
    if (const auto* layout = dynamic_cast<const Layout*>(component.get())) {
      // The first layout that reports a size wins over a text or picture. The fitter meets itself
      // here too, but its own contentSize is empty and leaves the choice open.
      if (!content) content = layout->contentSize();
    } else if (const auto* drawable = dynamic_cast<const Drawable*>(component.get()); drawable && !ownLook) {
      ownLook = drawable->preferredSize();
    }
  }
  if (!content) content = ownLook;
  if (!content) return;
  if (const auto* element = object().find<LayoutElement>())
    content = Vec2{std::max(content->x, element->minWidth), std::max(content->y, element->minHeight)};
  const Vec2 now = object().size();
  resize(object(), {width ? content->x : now.x, height ? content->y : now.y});
}

// --- text forms

bool TextForm<Padding>::parse(Padding& value, std::string_view text) {
  std::istringstream in{std::string(text)};
  std::vector<float> numbers;
  for (float number = 0; in >> number;) numbers.push_back(number);
  // Reading stops at the end or at something that is no number. "8 x" stops before the end and is
  // refused, and value stays unchanged.
  if (!in.eof()) return false;
  if (numbers.size() == 1)
    value = {numbers[0], numbers[0], numbers[0], numbers[0]};
  else if (numbers.size() == 2)
    value = {numbers[0], numbers[1], numbers[0], numbers[1]};
  else if (numbers.size() == 4)
    value = {numbers[0], numbers[1], numbers[2], numbers[3]};
  else
    return false;
  return true;
}

std::string TextForm<Padding>::print(const Padding& value) {
  std::ostringstream out;
  out << value.left << ' ' << value.bottom << ' ' << value.right << ' ' << value.top;
  return out.str();
}

}  // namespace engine
