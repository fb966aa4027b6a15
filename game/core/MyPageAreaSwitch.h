#pragma once
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/ui/widgets/FlickGesture.h"

// Moves the home screen's wide background: by the finger, or with two buttons from area to area. It sits on
// what moves.
class MyPageAreaSwitch : public Component {
 public:
  enum class NOW_AREA { CENTER, RIGHT, LEFT };

  Ref<Object> m_bg;       // its width sets how far
  Ref<Object> m_frontbg;  // goes along
  Ref<Object> m_farbg;    // goes along a little, as it is far away
  Ref<Object> m_touchArea, m_ignoreTouchArea;
  Ref<Button> m_rightMove, m_leftMove;
  float m_moveTime = 0.33f;
  FIELDS(m_bg, m_frontbg, m_farbg, m_touchArea, m_ignoreTouchArea, m_rightMove, m_leftMove, m_moveTime)

  bool m_movePermission = false;
  NOW_AREA NowArea() const { return m_nowArea; }  // where the buttons last went
  void MoveAreaRight();
  void MoveAreaLeft();
  void AreaReset();  // back to the middle

 protected:
  void started() override;

 private:
  float reach() const;
  bool mayMove() const;
  void place(float x);
  void slide(NOW_AREA to);

  NOW_AREA m_nowArea = NOW_AREA::CENTER;
  bool m_nowSwitching = false;
  float downX_ = 0;
  Ref<FlickGesture> m_gesture;
};
