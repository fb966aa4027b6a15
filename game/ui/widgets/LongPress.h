#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"

// Repeats an action while a finger stays on the button, after a first pause.
class LongPress : public Component, public PointerListener {
 public:
  Event<> onLongPress{this}, onLongPressUp{this};
  Action longPress, longPressUp;  // the same for templates
  float intervalAction = 0.1f;    // real time
  float intervalInit = 0.5f;      // game time
  bool callEventFirstPress = false;
  FIELDS(longPress, longPressUp, intervalAction, intervalInit, callEventFirstPress)

  bool isPressed() const { return isPressed_; }  // it repeats
  bool pointerDown(const PointerEvent&) override;

 protected:
  void frame() override;
  void switchedOff() override;
  virtual void repeated() {}
  virtual float interval() const { return intervalAction; }
  void EndPress();
  void stopWaiting() { wait_.cancel(); }

 private:
  void press();
  bool isPressed_ = false;
  double nextTime_ = 0;
  Tween wait_;
};

class LongPressButton;

// A list with such buttons. A press that is let go while the list is dragged lasts until the drag ends.
class LongPressScroll : public ScrollRect {
 public:
  bool isDrag() const { return dragging(); }
  bool CheckPressedStill(LongPressButton& button);
  void dragEnded(const PointerEvent& event) override;

 private:
  Ref<LongPressButton> pressedButton_;
};

// One inside a scrolling list.
class LongPressButton : public LongPress {
 public:
  void pointerUp(const PointerEvent&) override;

 private:
  friend class LongPressScroll;
};

// One that stands alone. It may get faster while it is held: after so many repetitions the interval is that
// of the next level.
class LongPressEventCallButton : public LongPress {
 public:
  bool m_customIntervalTimeFlag = false;
  std::vector<float> m_levelUpTableIntervalTime;
  std::vector<int> m_levelUpTableIntervalCount;
  FIELDS_OF(LongPress, m_customIntervalTimeFlag, m_levelUpTableIntervalTime, m_levelUpTableIntervalCount)

  bool pointerDown(const PointerEvent& event) override;
  void pointerUp(const PointerEvent&) override;
  void pointerExited(const PointerEvent&) override;

 protected:
  void repeated() override { ++m_eventCallCount; }
  float interval() const override;

 private:
  void release();
  int m_eventCallCount = 0;
  bool lifted_ = false;  // a lifted finger leaves as well: that is one end, not two
};
