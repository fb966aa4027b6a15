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
  if (deckInfo.heal_item_id.empty() || !gameData().user) return;
  healItem = gameData().user->userItemInfo.find(deckInfo.heal_item_id);
  if (!healItem)
    healItem = std::make_shared<UserItem>(
        UserItem{shareRecord(gameData().master.getItemInfo(deckInfo.heal_item_id)), {}, 0});
  const MasterHealInfo* heal = gameData().master.dicHealInfo->get(deckInfo.heal_item_id);
  healPower = heal ? heal->healValue : 0;
}

void BattleUserData::UpdateUserData(const DeckMonsters& monsterData) {
  const int life = lifeOf(monsterData);
  hp += life - maxHP;
  maxHP = life;
}

void BattleUserData::hpUpdate(int point) { hp = std::min(hp + point, maxHP); }

int BattleUserData::getRecoveryHP(int condition) const {
  if (condition != 20 && condition != 40 && condition != 60 && condition != 80) return 0;
  return static_cast<int>(static_cast<float>(maxHP) * (static_cast<float>(condition) / 100));
}

}  // namespace Orvane
