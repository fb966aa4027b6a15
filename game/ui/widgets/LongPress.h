#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"

// Repeats an action while a finger holds the button, after an initial delay.
class LongPress : public Component, public PointerListener {
 public:
  Event<> onLongPress{this}, onLongPressUp{this};
  float intervalAction = 0.1f;  // seconds of real time between repetitions
  float intervalInit = 0.5f;    // initial delay in seconds of game time
  bool callEventFirstPress = false;
  FIELDS_AS("longPress, longPressUp, intervalAction, intervalInit, callEventFirstPress", onLongPress,
            onLongPressUp, intervalAction, intervalInit, callEventFirstPress)

  bool isPressed() const { return isPressed_; }  // the repetition has begun
  bool pointerDown(const PointerEvent&) override;

 protected:
  void frame() override;
  void switchedOff() override;
  virtual void repeated() {}
  virtual float interval() const { return intervalAction; }
  void EndPress();
  void stopWaiting() { wait_.cancel(); }

 private:
  bool isPressed_ = false;
  double nextTime_ = 0;
  Tween wait_;
};

class LongPressButton;

// A scroll list that contains LongPressButtons. When a finger is lifted during a drag, the press ends with
// the drag.
class LongPressScroll : public ScrollRect {
 public:
  bool isDrag() const { return dragging(); }
  bool CheckPressedStill(LongPressButton& button);
  void dragEnded(const PointerEvent& event) override;

 private:
  Ref<LongPressButton> pressedButton_;
};

// A LongPress button inside a scroll list.
class LongPressButton : public LongPress {
 public:
  void pointerUp(const PointerEvent&) override;

 private:
  friend class LongPressScroll;
};

// A LongPress button outside lists. It can get faster while it is held: after each number of repetitions in
// m_levelUpTableIntervalCount, the interval in m_levelUpTableIntervalTime applies.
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
  void repeated() override { ++eventCallCount_; }
  float interval() const override;

 private:
  void release();
  int eventCallCount_ = 0;
  bool lifted_ = false;  // lifting a finger also sends pointerExited, which must not end the press twice
};
