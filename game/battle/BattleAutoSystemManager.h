#pragma once
#include "game/battle/BattleUserData.h"

namespace Orvane {

// The automatic skills and heals of the party in one battle. They begin with the settings of the team.
struct BattleAutoSystemManager {
  bool autoSkill = false, autoHeal = false;
  int healCondition = 80;  // per cent of the party's life
  bool usedHeal = false;   // true for a second after each heal

  void SetInit(const DeckInfo& deck);  // each works only when the player owns its item
  bool HealCheck(const BattleUserData& party) const {
    return autoHeal && !usedHeal && party.hp >= 1 && party.hp <= party.getRecoveryHP(healCondition);
  }
};

}  // namespace Orvane
