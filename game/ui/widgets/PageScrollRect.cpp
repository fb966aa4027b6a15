/*
 * Leaves the scrolling during a drag to the base class, then stops its movement and slides the
 * content to a whole page. dragEnded() picks the position; MoveContent() limits it, starts the
 * tween and reports the page.
 */
#include "game/ui/widgets/PageScrollRect.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Layout.h"

COMPONENT(PageScrollRect)

float PageScrollRect::pageWidth() const {
  const GridLayout& grid = content->get<GridLayout>();
  return grid.cellSize.x + grid.spacing.x;
}

bool PageScrollRect::dragBegan(const PointerEvent& event) {
  if (!ScrollRect::dragBegan(event)) return false;
  snap_.cancel();
  if (onBeginDrag_) onBeginDrag_();
  return true;
}

// A short flick is enough to leave the page.
void PageScrollRect::dragEnded(const PointerEvent& event) {
  ScrollRect::dragEnded(event);
  stopMovement();
  int position = static_cast<int>(std::nearbyint(content->anchoredPosition().x / pageWidth()));
  // With pages 400 wide, content at -480 rounds to -1. If that is still the current page, a
  // movement of -3 or beyond leads on to -2.
  if (position == pageIndex_ && std::abs(event.moved.x) >= 3) position += event.moved.x > 0 ? 1 : -1;
  MoveContent(position);
}

void PageScrollRect::MoveContent(int position) {
  const int pages = std::max(1, static_cast<int>(content->children().size()));
  // Three pages allow -2 to 0. max() keeps the lower limit from exceeding the upper one when there
  // are no pages.
  pageIndex_ = std::clamp(position, 1 - pages, 0);
  snap_.cancel();
  snap_ = moveAnchoredX(*content, static_cast<float>(pageIndex_) * pageWidth(), speed).ease(Ease::outQuint);
  if (onEndDrag_) onEndDrag_(-pageIndex_);
}

void PageScrollRect::setPagePostion(int page) {
  snap_.cancel();
  pageIndex_ = -page;
  content->setAnchoredPosition({static_cast<float>(-page) * pageWidth(), content->anchoredPosition().y});
}
