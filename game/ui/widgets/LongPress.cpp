/*
 * Repeats onLongPress while a finger stays down. pointerDown() starts a delay that sets
 * isPressed_; from then on frame() fires whenever nextTime_ has passed, until EndPress() or
 * switchedOff() clears the flag. Inside a list, a button lifted during a drag is kept by the
 * LongPressScroll, which ends the press in dragEnded().
 */
#include "game/ui/widgets/LongPress.h"

COMPONENT(LongPressButton)
COMPONENT(LongPressScroll)
COMPONENT(LongPressEventCallButton)

bool LongPress::pointerDown(const PointerEvent&) {
  if (const Control* button = object().find<Control>(); button && !button->usable()) return false;
  if (callEventFirstPress) onLongPress.fire();
  wait_.cancel();
  wait_ = after(object(), intervalInit, [this] {
    isPressed_ = true;
    nextTime_ = world().realTime() + static_cast<double>(interval());
  });
  return true;
}

void LongPress::frame() {
  if (!isPressed_ || nextTime_ >= world().realTime()) return;
  onLongPress.fire();
  repeated();
  // Counted from now and not from the old nextTime_, so a slow frame is not followed by a burst.
  // repeated() has already run, so interval() sees the new count.
  nextTime_ = world().realTime() + static_cast<double>(interval());
}

void LongPress::EndPress() {
  isPressed_ = false;
  onLongPressUp.fire();
}

// A component that is switched off does not learn that the finger is lifted.
void LongPress::switchedOff() {
  wait_.cancel();
  isPressed_ = false;
}

void LongPressButton::pointerUp(const PointerEvent&) {
  // Stops a short tap from starting the repetition after the finger has gone.
  stopWaiting();
  LongPressScroll* list = isPressed() ? object().findInParents<LongPressScroll>() : nullptr;
  if (!list || !list->CheckPressedStill(*this)) EndPress();
}

bool LongPressScroll::CheckPressedStill(LongPressButton& button) {
  if (isDrag()) pressedButton_ = button;
  return isDrag();
}

void LongPressScroll::dragEnded(const PointerEvent& event) {
  ScrollRect::dragEnded(event);
  if (const Ref<LongPressButton> held = std::exchange(pressedButton_, {})) held->EndPress();
}

bool LongPressEventCallButton::pointerDown(const PointerEvent& event) {
  eventCallCount_ = 0;
  lifted_ = false;
  return LongPress::pointerDown(event);
}

float LongPressEventCallButton::interval() const {
  // Searches from the highest level down, so the last count reached decides. With counts 5 and 20,
  // 12 repetitions use the first time; fewer than 5 use intervalAction.
  if (m_customIntervalTimeFlag)
    for (std::size_t level = m_levelUpTableIntervalCount.size(); level-- > 0;)
      if (m_levelUpTableIntervalCount[level] <= eventCallCount_) return m_levelUpTableIntervalTime.at(level);
  return intervalAction;
}

void LongPressEventCallButton::release() {
  stopWaiting();
  EndPress();
}

void LongPressEventCallButton::pointerUp(const PointerEvent&) {
  lifted_ = true;
  release();
}

void LongPressEventCallButton::pointerExited(const PointerEvent&) {
  if (!std::exchange(lifted_, false)) release();
}
