#pragma once
#include "game/battle/BattleUserData.h"

namespace Orvane {

// What the party does by itself in one battle. It begins with the settings of the team.
struct BattleAutoSystemManager {
  bool autoSkill = false, autoHeal = false;
  int healCondition = 80;  // per cent of the party's life
  bool usedHeal = false;   // for a second after each heal

  void SetInit(const DeckInfo& deck);  // each aid needs its item
  bool HealCheck(const BattleUserData& party) const {
    return autoHeal && !usedHeal && party.hp >= 1 && party.hp <= party.getRecoveryHP(healCondition);
  }
};

}  // namespace Orvane
