/*
 * Implements the button helpers that need more than a line. The pointer listeners return false
 * from pointerDown(), which leaves the press to the button itself, and do their own work beside
 * it: a timer for the long press, a skeleton animation for the tap. The others copy tint or scale
 * settings, or stack children.
 */
#include "game/ui/widgets/Buttons.h"

#include "game/ui/navigation/UIController.h"

using Orvane::UIController;

COMPONENT(UIButton)
COMPONENT(UIButtonLongPress)
COMPONENT(ButtonColorLink)
COMPONENT(ButtonPressedAnimation)
COMPONENT(ButtonTapAnim)
COMPONENT(ButtonAutoLayout)
COMPONENT(UIIgnoreTouch)

bool UIButtonLongPress::pointerDown(const PointerEvent&) {
  // A new press restarts the full second.
  timer_.cancel();
  timer_ = after(object(), holdSeconds, [this] { EventStart(); });
  return false;  // the button handles the press
}

void UIButtonLongPress::EventStart() {
  const UIController* screen = object().findInParents<UIController>();
  if (!screen || screen->state() != UIController::WAIT || !callback_) return;
  Button* button = object().find<Button>();
  if (button && !button->usable()) return;  // the screen has been locked meanwhile
  // Disabled before the callback, so that a callback which enables the button again has the last
  // word.
  if (button) button->setEnabled(false);
  callback_();
}

void ButtonColorLink::created() {
  if (!m_myButton) m_myButton = object().find<Button>();
}

void ButtonColorLink::lateFrame() {
  if (!m_myButton || !m_myButton->target) return;
  for (const Ref<Drawable>& linked : m_targets)
    if (linked) linked->shade = m_myButton->target->shade;
}

void ButtonColorLink::switchedOff() {
  // Otherwise the linked drawables would keep the tint of the last frame.
  for (const Ref<Drawable>& linked : m_targets)
    if (linked) linked->shade = {};
}

void ButtonPressedAnimation::started() {
  button_ = object().find<Button>();
  if (button_) button_->pressScale = pressScale;
}

void ButtonTapAnim::started() {
  if (const Object* parent = object().parent()) animator_ = parent->find<Skeleton>();
}

bool ButtonTapAnim::pointerDown(const PointerEvent&) {
  entered_ = true;
  if (animator_) animator_->play("MouseOver", true);
  return false;  // the button handles the press
}

void ButtonTapAnim::release() {
  // Lifting, leaving and switching off can follow one another; only the first after a press
  // restarts the default animation.
  if (std::exchange(entered_, false) && animator_) animator_->play(animator_->animation, true);
}

void ButtonTapAnim::clicked(const PointerEvent&) {
  if (!animator_) return;
  animator_->play("Pressed", false);
  // "Pressed" plays once, then the default animation loops again.
  animator_->queue(animator_->animation, true);
}

// Hidden children get no position, but the spacing for them is added to the height.
void ButtonAutoLayout::arrange() {
  float nowHeight = 0, sum = 0;
  for (const auto& child : object().children()) {
    if (!child->activeSelf()) continue;
    // Positions go downwards: with an interval of 15, children 100 high lie at 0, -115 and -230.
    if (!(child->localPosition() == Vec2{0, nowHeight})) child->setLocalPosition({0, nowHeight});
    nowHeight -= child->size().y + interval;
    sum += child->size().y;
  }
  const Vec2 size{540, sum + 15 * static_cast<float>(object().children().size())};
  if (!(object().size() == size)) object().setSize(size);
}
