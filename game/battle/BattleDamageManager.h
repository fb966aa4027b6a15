#pragma once
#include <memory>
#include <utility>

#include "game/battle/ActiveSkillManager.h"
#include "game/battle/BattleDataManager.h"

namespace Orvane {

// Every number that takes life from the enemy or from the party. All steps are made in single precision and
// cut toward zero, in the order in which they stand here.
class BattleDamageManager {
 public:
  // The running battle, given by whoever runs it; without one nothing does any damage.
  std::shared_ptr<BattleDataManager> data;
  std::shared_ptr<ActiveSkillManager> skills;

  // At least 1 each. The largest is kept for the battle's report.
  int Y_GetTotalMemberDamage(int place, bool critical) const;
  int Y_GetTotalSkillDamage(int place, const UsedSkillData& skill, bool critical) const;
  int GetParcentageDamage(const UsedSkillData& skill) const;  // a share of the enemy's life

  // At least the enemy's minimum damage, also through a barrier. Each uses up one hit of the barrier.
  int Y_GetTotalEnemyAttack() const;
  int Y_GetTotalEnemySkillDamage(const EnemySkillData& skill) const;
  int GetParcentageDamage(const EnemySkillData& skill) const;  // a share of the party's life

  // The members' attack with their buffs. No screen shows it at present.
  float Y_GetAmountMemberAttack(const DeckMonsters& members) const;

  int Y_GetTotalTapDamage() const;  // with the strongest tap buff
  static int CalcTapDamage();       // of the player's level and passive bonuses alone

  static bool IsCritical(float rate);  // per cent
  static float GetElementValue(ACTOR_ATTRIBUTE attacker, ACTOR_ATTRIBUTE defender);

 private:
  const BattleEnemyData* enemy() const;
  float memberBase(const BattleMonsterData& member) const;
  int quarterDefence(const BattleMonsterData& member) const;
  int throughBarrier(int damage) const;
};

}  // namespace Orvane
