/*
 * Small helpers for buttons: one runs a callback after a press has been held for holdSeconds,
 * another copies a button's current shade to linked drawables in each late frame.
 */
#include "game/ui/Buttons.h"

#include "game/ui/UIController.h"

using Orvane::UIController;

COMPONENT(UIButton)
COMPONENT(UIButtonLongPress)
COMPONENT(ButtonColorLink)
COMPONENT(UIIgnoreTouch)

bool UIButtonLongPress::pointerDown(const PointerEvent&) {
  // A new press starts the time from zero, so two presses never add up to one long one.
  timer_.cancel();
  timer_ = after(object(), holdSeconds, [this] { EventStart(); });
  return false;  // the button itself takes the press
}

void UIButtonLongPress::EventStart() {
  const UIController* screen = object().findInParents<UIController>();
  // Checked when the time is up, not at the press: a hold that ends while the screen is not at
  // rest does nothing and leaves the button enabled.
  if (!screen || screen->state() != UIController::WAIT || !callback_) return;
  if (Button* button = object().find<Button>()) button->setEnabled(false);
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
