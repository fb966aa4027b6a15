/*
 * Slides a row of pages by button or finger. Init() must run first: until then content_num is 0
 * and no page can be turned to. isClick marks a drag and moving marks a slide; turn() and
 * dragBegan() refuse to start while a slide runs, and its end clears the flag.
 */
#include "game/ui/widgets/PagingView.h"

#include "engine/draw/View.h"
#include "engine/ui/Layout.h"
#include "game/ui/widgets/PageMarker.h"

COMPONENT(PagingView)

void PagingView::created() {
  m_buttonPrev->onClick.add(*this, [this] { PrevPage(); });
  m_buttonNext->onClick.add(*this, [this] { NextPage(); });
}

void PagingView::Init() {
  const GridLayout& grid = m_content->get<GridLayout>();
  moveWidth_ = grid.cellSize.x + grid.spacing.x;
  content_num = static_cast<int>(m_content->children().size());
  m_content->setLocalPosition({placeOf(index), m_content->localPosition().y});
  showPage();
}

void PagingView::showPage() {
  PageMarker::light(*m_pageMarkers, index);
  m_buttonPrev->object().setActive(has(index - 1));
  m_buttonNext->object().setActive(has(index + 1));
  if (onPage) onPage();
}

void PagingView::turn(int by) {
  if (moving || lock_flag || !has(index + by)) return;
  moving = true;
  isClick = false;
  // The index changes only on arrival, so dots and buttons show the old page during the slide.
  moveX(*m_content, placeOf(index + by), m_pagingTime).then([this, by] {
    index += by;
    moving = false;
    showPage();
  });
}

void PagingView::snapBack() {
  moving = true;
  isClick = false;
  // Makes the time proportional to the distance: with pages 400 wide and 0.2 seconds per page, 100
  // units take 0.05 seconds.
  const float way = std::abs(m_content->localPosition().x - placeOf(index));
  moveX(*m_content, placeOf(index), m_pagingTime * way / moveWidth_).then([this] { moving = false; });
}

void PagingView::frame() {
  // snapBack() clears isClick, so this runs once per drag, and the rest of the finger's movement
  // is ignored.
  if (isClick && lock_flag) snapBack();
}

bool PagingView::dragBegan(const PointerEvent& event) {
  if (isClick || moving || lock_flag || !m_hitArea->containsWorldPoint(event.pressPosition)) return false;
  return isClick = true;
}

void PagingView::dragged(const PointerEvent& event) {
  if (!isClick) return;
  m_content->setLocalPosition(
      {placeOf(index) + event.position.x - event.pressPosition.x, m_content->localPosition().y});
}

void PagingView::dragEnded(const PointerEvent& event) {
  if (!isClick) return;
  const float way = event.position.x - event.pressPosition.x;
  if (std::abs(way) > View::layoutWidth / 10) turn(way < 0 ? 1 : -1);
  // turn() has set moving if it started a slide. If not, the drag was too short or there is no
  // page on that side, and the current page returns.
  if (!moving) snapBack();
}
