#pragma once
#include <array>
#include <set>

#include "game/data/player/UserMonsterInfo.h"

// What the player gets for sold monsters.
struct SalePrice {
  int coins = 0, medals = 0;
};
SalePrice getCoinAndMedal(const Orvane::MonsterInfo& monster);  // nothing for an unknown level
SalePrice getCoinAndMedal(const Orvane::MonsterDic& monsters);

// The kinds of monsters that the player may not sell: all members of his teams, and his favourite.
std::set<std::string> kindsNotForSale();

// Chooses the monsters for a bulk sale.
struct SaleFilter {
  std::array<bool, 3> rarities{};  // rarities 1 to 3; rarer monsters are never sold in bulk
  bool isLevelOne = true;          // only monsters of level 1

  Orvane::MonsterDic gather() const;
};
