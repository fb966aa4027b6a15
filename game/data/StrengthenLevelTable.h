#pragma once
#include <vector>

#include "game/data/MonsterInfo.h"
#include "game/data/master/LevelMasters.h"
#include "game/data/master/SkillMasters.h"

namespace Orvane {

// Turns one monster's experience into levels, and a level into stats. Fill it again whenever the monster's
// level has changed.
class StrengthenLevelTable {
 public:
  // Values at level 1, or the difference between level 1 and the last level. Speed gets smaller.
  struct Point {
    int _Attack = 0, _Hp = 0, _Def = 0;
    float _Speed = 0;
  };
  struct Stats {
    int attack, hp, defence;
    double speed;
  };
  struct Progress {
    int levels;  // levels gained; callers limit it, as it may go one beyond the last level
    int exp;     // experience within the new level
  };

  Point initPoint, basePoint;
  int maxLevelExp = -1;   // total experience of the last level
  int nextLevelExp = -1;  // from the current level to the next

  // The level-up rows of the monster's growth curve and rarity.
  void SetLevelTable_Monster(const std::vector<MasterMonsterLevelupInfo>& list, const MonsterInfo& mInfo);
  // The rows of its active skill's experience table.
  void SetLevelTable_Skill(const std::vector<MasterActiveSkillExpInfo>& list, const MonsterInfo& mInfo);

  Progress CheckExp(int exp, const MonsterInfo& mInfo) const { return walk(exp + mInfo.exp); }
  Progress CheckSkillExp(int exp, const MonsterInfo& mInfo) const { return walk(exp + mInfo.activeSkillExp); }
  Stats statsAt(int grow) const;  // values at this growth in percent

 private:
  Progress walk(int rest) const;

  std::vector<int> steps_;  // experience from each level to the next, the current level first
};

}  // namespace Orvane
