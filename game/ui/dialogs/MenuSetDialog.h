#pragma once
#include <vector>

#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"

// How a dialog full of menu buttons opens: it unfolds, then the buttons rise into their places one after
// another. Its template starts it.
class MenuSetDialog : public Component {
 public:
  Ref<Object> _Dialog;
  std::vector<Ref<Object>> _ButtonSet;  // in the order in which they rise
  Ref<Object> _Content;                 // their parent, with the grid
  float m_moveTime = Orvane::OrvaneCommon::UIMoveTime;
  FIELDS(_Dialog, _ButtonSet, _Content, m_moveTime)

  void FadeInStart();
  void operations(Operations& list) override { OPERATION(FadeInStart) }

 private:
  Step<> ButtonMove();

  Vec2 m_orgScale{1, 1};
  std::vector<float> _orgPosSet;  // their heights in the grid
};
