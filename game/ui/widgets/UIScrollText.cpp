#include "game/ui/widgets/UIScrollText.h"

COMPONENT(UIScrollText)

void UIScrollText::frame() {
  const float width = m_text->preferredWidth(), window = m_mask->size().x;
  if (width <= window) {
    if (movement_ != 0) pauseAtStart();  // a short text has replaced a moving long one
    return;
  }
  if (wait_ > 0) {
    wait_ -= world().frameSeconds();
    return;
  }
  const float next = movement_ - m_scrollSpeed;
  if (next < -width)
    moveText(window);  // appear again from the right
  else if (movement_ > 0 && next <= 0)
    pauseAtStart();
  else
    moveText(next);
}

void UIScrollText::pauseAtStart() {
  moveText(0);
  wait_ = m_waitTime;
}

void UIScrollText::moveText(float x) {
  movement_ = x;
  Object& text = m_text->object();
  text.setLocalPosition({x, text.localPosition().y});
}
