#pragma once
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"

// A scroll view that comes to rest on whole pages: the cells of a grid of one row. Positions count the way
// the content moves: 0 is the first page, -1 the second.
class PageScrollRect : public ScrollRect {
 public:
  using EndDragComplete = std::function<void(int page)>;  // from 0, as it sets out for it

  float speed = 0.2f;  // seconds for a snap
  FIELDS_OF(ScrollRect, speed)

  void MoveContent(int position);  // no further than there are pages
  void PrevPage() { MoveContent(prevPageIndex + 1); }
  void NextPage() { MoveContent(prevPageIndex - 1); }
  void setPagePostion(int page);  // at once
  // Called as a finger begins to pull. The game does not use it at present.
  void setBeginDragEvent(std::function<void()> callback) { beginDragComplete = std::move(callback); }
  void setEndDragEvent(EndDragComplete callback) { endDragComplete = std::move(callback); }

  bool dragBegan(const PointerEvent& event) override;
  void dragEnded(const PointerEvent& event) override;
  bool scrolled(const PointerEvent&) override { return false; }  // the wheel would stop between two pages

 private:
  float pageWidth() const;

  int prevPageIndex = 0;  // where it was sent last
  Tween snap_;
  std::function<void()> beginDragComplete;
  EndDragComplete endDragComplete;
};
