#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"

// A line that is too long for its window runs through it, and pauses each time it is back at its start.
class UIScrollText : public Component {
 public:
  Ref<Text> m_text;
  Ref<Object> m_mask;       // the window
  float m_scrollSpeed = 1;  // units a frame
  float m_waitTime = 3;     // seconds
  FIELDS(m_text, m_mask, m_scrollSpeed, m_waitTime)

 protected:
  void switchedOn() override { wait_ = m_waitTime; }
  void frame() override;

 private:
  void rest();
  void moveText(float x);
  float movement_ = 0, wait_ = 0;
};
