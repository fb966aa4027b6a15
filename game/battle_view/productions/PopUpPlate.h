#pragma once
#include "game/base/Engine.h"

namespace Orvane {

// A plate that opens, stays for a moment and shrinks away. StartAppearance begins again when the plate is
// already showing.
class PopUpPlate : public Component {
 public:
  float m_animationTime = 0.25f, m_showingTime = 0.5f;
  FIELDS(m_animationTime, m_showingTime)

  void StartAppearance();
  void Hide();

 private:
  Step<> appear();
};

}  // namespace Orvane
