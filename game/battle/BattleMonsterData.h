#pragma once
#include "game/data/MonsterInfo.h"
#include "game/data/StrengthenLevelTable.h"
#include "game/data/master/LevelMasters.h"

namespace Orvane {

// A team member in battle, with a copy of the player's monster. The monster in the box changes only with the
// server's answer at the end of the battle.
class BattleMonsterData {
 public:
  MonsterInfo info;
  int deckIndex = 0;  // its place in the team, 0 to 4
  int maxhp = 0, attack = 0, defence = 0;
  float speed = 0;  // seconds between two attacks
  float maxSkillGage = 0, nowSkillGage = 0;
  bool m_SkillOkFlag = false;  // the gauge has filled; cleared by whoever uses the skill

  void SetInit(const MonsterInfo& monster, int slot);
  ACTOR_ATTRIBUTE attribute() const { return info.attribute; }

  bool ADDSKillGagePoint(float value);  // true while the gauge is full
  // Adds experience. Returns the member's place when its stats have grown, else -1.
  int LevelUpCheck(int experience);

 private:
  void CalcPassiveSkill();

  StrengthenLevelTable levels_;
  const std::vector<MasterMonsterLevelupInfo>* rows_ = nullptr;  // the levels for its growth curve and rarity
};

}  // namespace Orvane
