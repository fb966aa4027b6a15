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
  std::string healItemID;  // of the team; empty when it names none
  int healPower = 0;

  void SetInit(const DeckMonsters& monsterData, const DeckInfo& deckInfo);
  void UpdateUserData(const DeckMonsters& monsterData);  // after members have grown, adds the life gained
  void hpUpdate(int point);                              // heals, up to the maximum
  int getRecoveryHP(int condition) const;  // life at 20, 40, 60 or 80 per cent; 0 for any other threshold
  // The player's stack of heal items, or null. It may be replaced during the battle, so ask for it each time.
  std::shared_ptr<UserItem> healItem() const;
  int getNowItemValue() const { return healItem() ? healItem()->value : 0; }
};

}  // namespace Orvane
