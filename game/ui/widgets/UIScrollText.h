#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"

// Moves a text that is too long for its window from right to left, and pauses whenever it is back at its
// start.
class UIScrollText : public Component {
 public:
  Ref<Text> m_text;
  Ref<Object> m_mask;       // the visible window
  float m_scrollSpeed = 1;  // units per frame
  float m_waitTime = 3;     // pause in seconds
  FIELDS(m_text, m_mask, m_scrollSpeed, m_waitTime)

 protected:
  void switchedOn() override { wait_ = m_waitTime; }
  void frame() override;

 private:
  void pauseAtStart();
  void moveText(float x);
  float movement_ = 0, wait_ = 0;
};
