#pragma once
#include <vector>

#include "game/data/EnemyInfo.h"
#include "game/data/MonsterInfo.h"
#include "game/data/master/SkillMasters.h"
#include "game/data/master/SoundMasters.h"

namespace Orvane {

// One effect of a skill, with everything that the master tables say of it at the skill's level.
struct SkillStep {
  int slot;  // the effect's slot in the skill, 0 to 2; slots may be empty
  const MasterActiveSkillStateInfo* state;
  const MasterActiveSkillLevelInfo* level;
  const MasterEffectObjectInfo* object;  // may be missing: then nothing is shown
  float delay;                           // seconds to wait after this effect
};

// A skill with its effects from the master tables, in the order of their slots.
class SkillData {
 public:
  const MasterActiveSkillInfo* info = nullptr;  // null: there is no such skill
  int level = 0;
  std::vector<SkillStep> steps;

  int effectCount() const { return static_cast<int>(steps.size()); }
  const SkillStep* stepOfSlot(int slot) const;

 protected:
  void fill(int skillID, int skillLevel);
};

// The active skill of a team member.
class DeckSkillData : public SkillData {
 public:
  void SetSkillData(const MonsterInfo& monster) { fill(monster.activeSkillID, monster.activeSkillLevel); }
};

// The active skill of an enemy, and the places of the team that it will hit.
class EnemySkillData : public SkillData {
 public:
  std::vector<int> targetList;

  void SetSkillData(const EnemyInfo& enemy) { fill(enemy.skillID, 1); }
  // Chooses whom the skill hits, out of the occupied places. False when there is no skill or nobody to hit.
  bool SetTarget(const std::vector<int>& places);
};

}  // namespace Orvane
