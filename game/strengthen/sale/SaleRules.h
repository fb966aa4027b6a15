#pragma once
#include <array>
#include <set>

#include "game/data/player/UserMonsterInfo.h"

// What monsters bring when they are sold.
struct SalePrice {
  int coins = 0, medals = 0;
};
SalePrice getCoinAndMedal(const Orvane::MonsterInfo& monster);  // nothing without a row for its level
SalePrice getCoinAndMedal(const Orvane::MonsterDic& monsters);

// The master ids that the player may not sell: those of the members of all his teams, and his favourite's.
std::set<std::string> kindsNotForSale();

// Which monsters of the box a sale in bulk takes.
struct SaleFilter {
  std::array<bool, 3> rarities{};  // 1 to 3; rarer ones are never sold in bulk
  bool isLevelOne = true;          // only those that have not grown

  Orvane::MonsterDic gather() const;
};
