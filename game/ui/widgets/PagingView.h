#pragma once
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// Pages side by side, of which one shows. They follow a finger and turn when it is let go far enough from
// where it began, or by two buttons.
class PagingView : public Component, public PointerListener {
 public:
  Ref<Object> m_content;      // the pages, in a grid of one row; at x = 0 it shows the first
  Ref<Object> m_pageMarkers;  // a PageMarker a page
  Ref<Object> m_hitArea;      // where a drag may begin; something at or below this object must stop the touch
  Ref<Button> m_buttonPrev, m_buttonNext;
  float m_pagingTime = 0.2f;
  FIELDS(m_content, m_pageMarkers, m_hitArea, m_buttonPrev, m_buttonNext, m_pagingTime)

  int index = 0, content_num = 0;
  bool isClick = false;          // a finger drags it
  bool moving = false;           // it is on its way to a page
  bool lock_flag = false;        // set by its pages: no drag begins, and one that has begun snaps back
  std::function<void()> onPage;  // after Init, and whenever another page has come to rest

  void Init();  // once the pages and their markers are there
  void PrevPage() { turn(-1); }
  void NextPage() { turn(1); }

  bool dragBegan(const PointerEvent& event) override;
  void dragged(const PointerEvent& event) override;
  void dragEnded(const PointerEvent& event) override;

 protected:
  void created() override;
  void frame() override;

 private:
  bool has(int page) const { return page >= 0 && page < content_num; }
  float placeOf(int page) const { return -movewidth * static_cast<float>(page); }
  void turn(int by);
  void snapBack();
  void showPage();

  float movewidth = 1;
};
