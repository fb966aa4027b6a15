#pragma once
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"

// A scroll view that always stops at a whole page. Its pages are the cells of a grid with one row. Positions
// are the negative page index: 0 is the first page, -1 the second.
class PageScrollRect : public ScrollRect {
 public:
  // Page index from 0; called when the movement to the page begins.
  using EndDragComplete = std::function<void(int page)>;

  float speed = 0.2f;  // seconds for the movement to a page
  FIELDS_OF(ScrollRect, speed)

  void MoveContent(int position);  // limited to existing pages
  void PrevPage() { MoveContent(pageIndex_ + 1); }
  void NextPage() { MoveContent(pageIndex_ - 1); }
  void setPagePostion(int page);  // without animation
  void setBeginDragEvent(std::function<void()> callback) { onBeginDrag_ = std::move(callback); }
  void setEndDragEvent(EndDragComplete callback) { onEndDrag_ = std::move(callback); }

  bool dragBegan(const PointerEvent& event) override;
  void dragEnded(const PointerEvent& event) override;
  bool scrolled(const PointerEvent&) override { return false; }  // the wheel would stop between two pages

 private:
  float pageWidth() const;

  int pageIndex_ = 0;  // position of the current page
  Tween snap_;
  std::function<void()> onBeginDrag_;
  EndDragComplete onEndDrag_;
};
