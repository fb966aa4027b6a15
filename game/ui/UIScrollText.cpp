/*
 * Scrolls a text that is wider than its mask to the left in a loop, and rests for m_waitTime each
 * time it comes back to position 0.
 */
#include "game/ui/UIScrollText.h"

COMPONENT(UIScrollText)

void UIScrollText::frame() {
  const float width = m_text->preferredWidth(), window = m_mask->size().x;
  if (width <= window) return;
  if (wait_ > 0) {
    wait_ -= world().frameSeconds();
    return;
  }
  const float before = movement_;
  movement_ -= m_scrollSpeed;
  if (movement_ < -width) {
    movement_ = window;  // it comes in again from the right
  } else if (before > 0 && movement_ <= 0) {
    // The step that crosses zero is cut short: from 2 at a speed of 5 the text rests at 0, not at
    // -3.
    movement_ = 0;
    wait_ = m_waitTime;
  }
  Object& text = m_text->object();
  text.setLocalPosition({movement_, text.localPosition().y});
}
