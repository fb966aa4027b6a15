/*
 * Prices monsters from the master table and picks those for a bulk sale; it only reads the
 * player's data and sells nothing itself. Protection goes by kind: one monster in a team keeps all
 * others with the same id out of the sale.
 */
#include "game/strengthen/sale/SaleRules.h"

#include "game/core/GameManager.h"

using namespace Orvane;

SalePrice getCoinAndMedal(const MonsterInfo& monster) {
  const auto* row = game().master.getMonsterLevelup(monster.growType, monster.rare, monster.level);
  return row ? SalePrice{row->saleValue, row->medalValue} : SalePrice();
}

SalePrice getCoinAndMedal(const MonsterDic& monsters) {
  SalePrice sum;
  for (const auto& [key, monster] : monsters) {
    const SalePrice one = getCoinAndMedal(*monster);
    sum.coins += one.coins;
    sum.medals += one.medals;
  }
  return sum;
}

std::set<std::string> kindsNotForSale() {
  const UserGameInfo& user = *game().user;
  std::set<std::string> kinds{user.userInfo.faviorMonster};
  // Goes through all teams and skips members that are not enabled.
  for (const auto& team : user.userDeckInfo.deckList)
    for (const DeckMember& member : team->member)
      if (member.m_enable) kinds.insert(member.m_monsterID);
  return kinds;
}

MonsterDic SaleFilter::gather() const {
  const std::set<std::string> kept = kindsNotForSale();
  MonsterDic gathered;
  for (const auto& [key, monster] : game().user->userMonsterInfo.monsterDic) {
    // Rarity 4 gives index 3 and fails the range check. Rarity 0 gives -1, which turns into a huge
    // unsigned number and fails too.
    const auto rarity = static_cast<std::size_t>(monster->rare - 1);
    if (rarity < rarities.size() && rarities[rarity] && (!isLevelOne || monster->level == 1) &&
        !kept.contains(monster->id))
      gathered[key] = monster;
  }
  return gathered;
}
