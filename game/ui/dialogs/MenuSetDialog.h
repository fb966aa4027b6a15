#pragma once
#include <vector>

#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"

// Opens a dialog full of menu buttons: the dialog unfolds, then the buttons move up into their places one
// after another. Started by the template.
class MenuSetDialog : public Component {
 public:
  Ref<Object> _Dialog;
  std::vector<Ref<Object>> _ButtonSet;  // in the order in which they appear
  Ref<Object> _Content;                 // parent of the buttons, with their grid
  float m_moveTime = Orvane::OrvaneCommon::UIMoveTime;
  FIELDS(_Dialog, _ButtonSet, _Content, m_moveTime)

  void FadeInStart();
  void operations(Operations& list) override { OPERATION(FadeInStart) }

 private:
  Step<> ButtonMove();

  Vec2 orgScale_{1, 1};
  std::vector<float> orgPosSet_;  // y positions of the buttons in the grid
};
