#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"

// The player's paid and free diamonds: the body of a dialog of the profile screen.
class BreakdownDiamond : public Component {
 public:
  Ref<Text> m_paid_Diamond, m_free_Diamond;
  FIELDS(m_paid_Diamond, m_free_Diamond)

  void SetPaidDiamond(int value);
  void SetFreeDiamond(int value);
};
