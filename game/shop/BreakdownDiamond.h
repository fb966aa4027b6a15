#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"

// How many of the player's diamonds were paid for and how many were not: the body of a dialog of the profile.
class BreakdownDiamond : public Component {
 public:
  Ref<Text> m_paid_Diamond, m_free_Diamond;
  FIELDS(m_paid_Diamond, m_free_Diamond)

  void SetPaidDiamond(int value);
  void SetFreeDiamond(int value);
};
