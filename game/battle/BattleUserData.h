#pragma once
#include <memory>

#include "engine/fields/OrderedMap.h"
#include "game/battle/BattleMonsterData.h"
#include "game/data/player/UserDeckInfo.h"
#include "game/data/player/UserItemInfo.h"

namespace Orvane {

// The members in the order of the team, each under its place.
using DeckMonsters = engine::OrderedMap<int, std::shared_ptr<BattleMonsterData>>;

// The party: one life for the whole team, its heal items and the coins it picks up.
class BattleUserData {
 public:
  int maxHP = 0;
  int hp = 0;
  int coin = 0;
  int usedHealCount = 0;
  // The player's stack of the team's heal item, which may be empty. Null when the team names no heal item.
  std::shared_ptr<UserItem> healItem;
  int healPower = 0;

  void SetInit(const DeckMonsters& monsterData, const DeckInfo& deckInfo);
  void UpdateUserData(const DeckMonsters& monsterData);  // after members have grown, adds the life gained
  void hpUpdate(int point);                              // heals, up to the maximum
  int getRecoveryHP(int condition) const;  // life at 20, 40, 60 or 80 per cent; 0 for any other threshold
  int getNowItemValue() const { return healItem ? healItem->value : 0; }
};

}  // namespace Orvane
