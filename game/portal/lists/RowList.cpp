#include "game/portal/lists/RowList.h"

namespace Orvane {

COMPONENT(RowList)

void RowList::fill(std::size_t count, Fill fillRow) {
  count_ = count, fillRow_ = std::move(fillRow);
  emptyNote->setActive(count == 0);
  if (!active()) return;  // the list's tab is not open; frame() will create the rows
  while (made_ < std::min(count_, INIT_SHOW_COUNT)) addElement();
}

void RowList::addElement() {
  const std::size_t index = made_++;
  fillRow_(row.instantiate(content.get()), index);
}

// Creates rows in advance, up to one list height below the visible part.
void RowList::frame() {
  while (made_ < std::min(count_, INIT_SHOW_COUNT)) addElement();
  const Rect seen = object().worldBounds();
  if (made_ < count_ && content->size().y > seen.h / 2 && content->worldBounds().y > seen.y - seen.h)
    addElement();
}

}  // namespace Orvane
