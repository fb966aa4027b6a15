/*
 * Holds the team's shared life, which is the sum of its members' maximum life, and looks up the
 * heal item that the team names. SetInit begins with full life; UpdateUserData must follow when
 * members grow, or the maximum stays at the old sum.
 */
#include "game/battle/BattleUserData.h"

#include <algorithm>

#include "game/data/GameData.h"

namespace Orvane {
namespace {

int lifeOf(const DeckMonsters& members) {
  int sum = 0;
  for (const auto& [place, member] : members) sum += member->maxhp;
  return sum;
}

}  // namespace

void BattleUserData::SetInit(const DeckMonsters& monsterData, const DeckInfo& deckInfo) {
  hp = maxHP = lifeOf(monsterData);
  if (deckInfo.heal_item_id.empty()) return;
  healItemID = deckInfo.heal_item_id;
  const MasterHealInfo* heal = gameData().master.dicHealInfo->get(healItemID);
  healPower = heal ? heal->healValue : 0;
}

std::shared_ptr<UserItem> BattleUserData::healItem() const {
  const auto& user = gameData().user;
  return user && !healItemID.empty() ? user->userItemInfo.find(healItemID) : nullptr;
}

void BattleUserData::UpdateUserData(const DeckMonsters& monsterData) {
  const int life = lifeOf(monsterData);
  // Growth raises both values by the same amount: 300 of 500 becomes 320 of 520, so damage taken
  // stays the same.
  hp += life - maxHP;
  maxHP = life;
}

void BattleUserData::hpUpdate(int point) { hp = std::min(hp + point, maxHP); }

int BattleUserData::getRecoveryHP(int condition) const {
  if (condition != 20 && condition != 40 && condition != 60 && condition != 80) return 0;
  // Fractions are cut off: 20 per cent of 333 is 66.
  return static_cast<int>(static_cast<float>(maxHP) * (static_cast<float>(condition) / 100));
}

}  // namespace Orvane
