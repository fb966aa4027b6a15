/*
 * Turns attack, defence, element, buffs and chance into whole points of damage, in both
 * directions. A member's blow starts from a base of half the attack less a quarter of the enemy's
 * defence; luck, the critical rate and the skill's values are applied to that. The enemy's blow is
 * averaged over the party and then passes the barrier, which loses an entry. Battle data and
 * skills must be set before, since without them enemy() is null and the formulas between the two
 * sides return 0.
 */
#include "game/battle/BattleDamageManager.h"

#include <algorithm>
#include <cmath>

#include "game/base/Random.h"
#include "game/data/GameData.h"

namespace Orvane {
namespace {

using BuffType = ActiveSkillManager::BuffType;

// A random bonus of at most 31 points. The limit grows with the damage.
int luck(float damage) {
  // Damage 100 has the root 10, so the bonus is 0 to 9. Negative damage is raised to 0 first,
  // because its root would not be a number.
  const int most = static_cast<int>(std::min(std::sqrt(std::max(damage, 0.0f)), 32.0f));
  return most > 0 ? Random::between(0, most - 1) : 0;
}

// Rounds the damage to a whole number of at least 1, and notes the largest value for the battle's report.
int dealt(float damage) {
  // A strong defence can push the formula below 0, and the blow still counts as 1.
  const int whole = damage <= 1 ? 1 : static_cast<int>(damage);
  if (const auto& user = gameData().user) user->achievement.setMaxDamage(whole);
  return whole;
}

}  // namespace

float BattleDamageManager::GetElementValue(ACTOR_ATTRIBUTE attacker, ACTOR_ATTRIBUTE defender) {
  // Fire burns wind, wind scatters cold, cold quenches fire; light and dark hurt each other.
  static constexpr float table[6][6] = {
      {1, 1, 1, 1, 1, 1},       {1, 1, 0.7f, 1.3f, 1, 1}, {1, 1.3f, 1, 0.7f, 1, 1},
      {1, 0.7f, 1.3f, 1, 1, 1}, {1, 1, 1, 1, 1, 1.3f},    {1, 1, 1, 1, 1.3f, 1},
  };
  // A negative value becomes huge as size_t, so one comparison covers both ends of the table.
  // Values outside it are neutral.
  const auto row = static_cast<std::size_t>(attacker), column = static_cast<std::size_t>(defender);
  return row < 6 && column < 6 ? table[row][column] : 1;
}

bool BattleDamageManager::IsCritical(float rate) {
  // The comparison is strict and the roll starts at 0, so a rate of 0 never gives a critical hit.
  return static_cast<float>(Random::between(0, 100)) < rate;
}

const BattleEnemyData* BattleDamageManager::enemy() const {
  // A non-null result also promises a party that is not empty, so the averages below can divide by
  // its size.
  return data && skills && !data->userDeckMonster.empty() && data->battleEnemyData ? &*data->battleEnemyData
                                                                                   : nullptr;
}

float BattleDamageManager::memberBase(const BattleMonsterData& member) const {
  const float attack = skills->buffOf(member, BuffType::Attack) * static_cast<float>(member.attack);
  // The enemy's defence is divided as a whole number: attack 200 against defence 103 gives 100 -
  // 25 = 75, and an element value of 1.3 makes that 97.5. The result may be negative; dealt()
  // corrects it at the end.
  return GetElementValue(member.attribute(), enemy()->attribute()) *
         (attack * 0.5f - static_cast<float>(enemy()->defence / 4));
}

int BattleDamageManager::Y_GetTotalMemberDamage(int place, bool critical) const {
  if (!enemy()) return 0;
  const BattleMonsterData& member = *data->userDeckMonster.at(place);
  // Luck is drawn from the base before the critical rate, so a critical hit multiplies the bonus
  // too.
  const float base = memberBase(member);
  const float rate = critical ? member.info.criticalDamageRate / 100 : 1;
  return dealt(rate * (base + static_cast<float>(luck(base))));
}

int BattleDamageManager::Y_GetTotalSkillDamage(int place, const UsedSkillData& skill, bool critical) const {
  if (!enemy()) return 0;
  const float base = memberBase(*data->userDeckMonster.at(place));
  const float rate = critical ? skill._CriticalDamageRate / 100 : 1;
  // The fixed value is added last and is not raised by a critical hit. Base 100 with luck 5, a
  // critical rate of 150, a value of 200 and a fixed value of 30 give 30 + 2 * (1.5 * 105) = 345.
  return dealt(skill._ValueFix + skill._Value / 100 * (rate * (base + static_cast<float>(luck(base)))));
}

int BattleDamageManager::GetParcentageDamage(const UsedSkillData& skill) const {
  if (!enemy()) return 0;
  const int life = skill._Type == SKILL_TYPE::PERCENTAGE_MAXHP   ? enemy()->maxHp
                   : skill._Type == SKILL_TYPE::PERCENTAGE_NOWHP ? enemy()->hp
                                                                 : 0;
  // A value of 10 takes 500 from a life of 5000. Other skill types start from a life of 0 and do
  // no damage.
  return static_cast<int>(static_cast<float>(life) * (skill._Value / 100));
}

int BattleDamageManager::quarterDefence(const BattleMonsterData& member) const {
  const float defence = skills->buffOf(member, BuffType::Deff) * static_cast<float>(member.defence);
  // Fractions are dropped twice: defence 50 with a buff of 1.25 is 62.5, then 62, then 15.
  return static_cast<int>(defence) / 4;
}

int BattleDamageManager::throughBarrier(int damage) const {
  // Reading the barrier removes its entry, so this must run once per hit. An entry of 30 lets 0.7
  // of the damage through, luck included; one of 100 leaves just the enemy's minimum damage.
  const float passes = 1 + static_cast<float>(skills->getNowUsedBarrierSkill()) / -100;
  const int whole = static_cast<int>(passes * static_cast<float>(damage + luck(static_cast<float>(damage))));
  return std::max(whole, enemy()->info.minDamage);
}

int BattleDamageManager::Y_GetTotalEnemyAttack() const {
  if (!enemy()) return 0;
  // Each member's share is cut to a whole number before the sum. A well defended member can have a
  // negative share, which lowers the blow for the whole party.
  int sum = 0;
  for (const auto& [place, member] : data->userDeckMonster)
    sum += static_cast<int>(GetElementValue(enemy()->attribute(), member->attribute()) *
                            static_cast<float>(enemy()->attack / 2 - quarterDefence(*member)));
  return throughBarrier(sum / static_cast<int>(data->userDeckMonster.size()));
}

int BattleDamageManager::Y_GetTotalEnemySkillDamage(const EnemySkillData& skill) const {
  if (!enemy() || skill.steps.empty()) return 0;
  int sum = 0;
  for (const int place : skill.targetList)
    if (const auto* member = data->userDeckMonster.get(place))
      sum += static_cast<int>(
          GetElementValue(enemy()->attribute(), (*member)->attribute()) *
          (static_cast<float>(enemy()->attack) * 0.5f - static_cast<float>(quarterDefence(**member))));
  // The sum covers the targets, but the divisor is the whole party: a single target with a share
  // of 80 in a party of four gives 20.
  const int average = sum / static_cast<int>(data->userDeckMonster.size());
  const MasterActiveSkillLevelInfo& row = *skill.steps.front().level;
  return throughBarrier(static_cast<int>(static_cast<float>(average) * (row.value / 100)) + row.valueFix);
}

int BattleDamageManager::GetParcentageDamage(const EnemySkillData& skill) const {
  if (!enemy() || skill.steps.empty()) return 0;
  const SkillStep& step = skill.steps.front();
  const auto type = static_cast<SKILL_TYPE>(step.state->type);
  // Types other than these two leave life at 0, so a positive divisor then gives no damage.
  const int life = type == SKILL_TYPE::PERCENTAGE_MAXHP   ? data->userData.maxHP
                   : type == SKILL_TYPE::PERCENTAGE_NOWHP ? data->userData.hp
                                                          : 0;
  // The row's value is a divisor: 4 takes a quarter of the party's life.
  return step.level->value > 0 ? static_cast<int>(static_cast<float>(life) / step.level->value)
                               : enemy()->info.minDamage;
}

float BattleDamageManager::Y_GetAmountMemberAttack(const DeckMonsters& members) const {
  float sum = 0;
  for (const auto& [place, member] : members)
    if (skills) sum += skills->buffOf(*member, BuffType::Attack) * static_cast<float>(member->attack);
  return sum;
}

int BattleDamageManager::CalcTapDamage() {
  const MasterUserLevelTable* level =
      gameData().user ? gameData().master.getUserLevelTable(gameData().user->level) : nullptr;
  if (!level) return 0;
  const PassiveSkillState& bonus = gameData().user->userPassiveSkillInfo.tapState;
  // Level damage 20 with a rate of 50 and a value of 5 gives 20 * 1.5 + 5 = 35.
  return static_cast<int>(static_cast<float>(level->tapDamage) * (bonus.tapRate / 100 + 1) +
                          static_cast<float>(bonus.tapValue));
}

int BattleDamageManager::Y_GetTotalTapDamage() const {
  const auto power = static_cast<float>(CalcTapDamage());
  // Without skills the pair (0, 1) leaves the power as it is. A buff of (10, 2) turns 35 into 80.
  const auto [fixed, rate] = skills ? skills->GetNowUsedTapBuff(power) : std::pair(0.0f, 1.0f);
  return static_cast<int>(fixed + rate * power);
}

}  // namespace Orvane
