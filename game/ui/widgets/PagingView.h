#pragma once
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

// Shows one of several pages side by side. The pages follow a finger, and change when it has moved far enough
// or when one of two buttons is tapped.
class PagingView : public Component, public PointerListener {
 public:
  Ref<Object> m_content;      // parent of the pages, a grid with one row; shows the first page at x = 0
  Ref<Object> m_pageMarkers;  // one PageMarker per page
  Ref<Object> m_hitArea;      // where a drag may begin; needs something on or below it that takes touches
  Ref<Button> m_buttonPrev, m_buttonNext;
  float m_pagingTime = 0.2f;
  FIELDS(m_content, m_pageMarkers, m_hitArea, m_buttonPrev, m_buttonNext, m_pagingTime)

  int index = 0, content_num = 0;
  bool isClick = false;    // a finger is dragging the pages
  bool moving = false;     // a page is sliding into place
  bool lock_flag = false;  // set by the pages: prevents drags, and moves back the page of a running drag
  std::function<void()> onPage;  // called after Init() and after each change of the page

  void Init();  // call when pages and markers exist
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
  float placeOf(int page) const { return -moveWidth_ * static_cast<float>(page); }
  void turn(int by);
  void snapBack();
  void showPage();

  float moveWidth_ = 1;
};
