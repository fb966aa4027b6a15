#pragma once
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/ui/widgets/FlickGesture.h"

// Moves the home screen's wide background: by swiping, or from area to area with two buttons. Belongs on the
// object that moves.
class MyPageAreaSwitch : public Component {
 public:
  enum class NOW_AREA { CENTER, RIGHT, LEFT };

  Ref<Object> m_bg;       // its width limits the movement
  Ref<Object> m_frontbg;  // moves along
  Ref<Object> m_farbg;    // moves along more slowly, as it is far away
  Ref<Object> m_touchArea, m_ignoreTouchArea;
  Ref<Button> m_rightMove, m_leftMove;
  float m_moveTime = 0.33f;
  FIELDS(m_bg, m_frontbg, m_farbg, m_touchArea, m_ignoreTouchArea, m_rightMove, m_leftMove, m_moveTime)

  bool m_movePermission = false;
  NOW_AREA NowArea() const { return nowArea_; }  // the area the buttons moved to last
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

  NOW_AREA nowArea_ = NOW_AREA::CENTER;
  bool nowSwitching_ = false;
  float downX_ = 0;
  Ref<FlickGesture> gesture_;
};
