#pragma once
#include <memory>
#include <utility>

#include "game/battle/ActiveSkillManager.h"
#include "game/battle/BattleDataManager.h"

namespace Orvane {

// Calculates all damage to the enemy and to the party. The formulas round toward zero between their steps, so
// the order of the steps matters.
class BattleDamageManager {
 public:
  // The running battle. Without one, members and enemy do no damage.
  std::shared_ptr<BattleDataManager> data;
  std::shared_ptr<ActiveSkillManager> skills;

  // Damage of a member's attack or skill, at least 1. The largest value is kept for the battle's report.
  int Y_GetTotalMemberDamage(int place, bool critical) const;
  int Y_GetTotalSkillDamage(int place, const UsedSkillData& skill, bool critical) const;
  int GetParcentageDamage(const UsedSkillData& skill) const;  // a share of the enemy's life

  // Damage of the enemy's attack or skill, at least the enemy's minimum damage, also with a barrier. Each
  // call uses up one hit of the barrier.
  int Y_GetTotalEnemyAttack() const;
  int Y_GetTotalEnemySkillDamage(const EnemySkillData& skill) const;
  int GetParcentageDamage(const EnemySkillData& skill) const;  // a share of the party's life

  // The members' attack with their buffs.
  float Y_GetAmountMemberAttack(const DeckMonsters& members) const;

  int Y_GetTotalTapDamage() const;  // with the strongest tap buff
  static int CalcTapDamage();       // from the player's level and passive bonuses alone

  static bool IsCritical(float rate);  // per cent
  static float GetElementValue(ACTOR_ATTRIBUTE attacker, ACTOR_ATTRIBUTE defender);

 private:
  const BattleEnemyData* enemy() const;
  float memberBase(const BattleMonsterData& member) const;
  int quarterDefence(const BattleMonsterData& member) const;
  int throughBarrier(int damage) const;
};

}  // namespace Orvane
