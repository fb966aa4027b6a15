#pragma once
#include <algorithm>

#include "game/data/StrengthenLevelTable.h"
#include "game/strengthen/StrengthenItemData.h"

// The progress of a monster's level, or of its skill's level.
struct LevelProgress {
  int level = 1, exp = 0;
  int need = 0;  // experience from this level to the next; 0 on the last level

  static LevelProgress of(const Orvane::MonsterInfo& monster, bool isMonster);
  bool isMax() const { return need == 0; }
  float share() const { return isMax() ? 1 : static_cast<float>(exp) / static_cast<float>(need); }
};

// The progress before and after a strengthening.
struct LevelGain {
  LevelProgress before, after;

  void set(int from, int to, bool isMax) {
    before.level = from;
    after.level = to;
    after.need = isMax ? 0 : std::max(after.need, after.exp + 1);  // more than there is
  }
};

// The items that the player has chosen for one monster, and what the monster will be after it has got them.
// `isMonster` is true for the monster's own level and false for its skill's level.
class Feeding {
 public:
  explicit Feeding(Orvane::MonsterInfo monster);
  static bool isMonsterItem(const Orvane::ItemInfo& item) {
    return item.itemCategory == Orvane::ITEMTYPE::MONSTEREXP;
  }
  static int expOf(const Orvane::ItemInfo& item);  // experience from one item; 0 when it gives none

  const Orvane::MonsterInfo& before() const { return monster_; }
  Orvane::MonsterInfo after() const;

  std::vector<StrengthenItemData> _UseItemList;  // in the order in which they were first chosen
  int countOf(const Orvane::ItemInfo& item) const;
  void Add_ItemInUseList(const Orvane::ItemInfo& item, int value);  // 0 removes the item
  int GetItemExpSumPoint(bool isMonster) const;
  // How many of an item the player can choose besides the others: no more than the last level needs.
  int mostOf(const Orvane::ItemInfo& item, int owned) const;

  // The experience from level 1 to the last level, and from level 1 to the monster's present state.
  int getMaxExp(bool isMonster) const;
  int getTotalExp(bool isMonster) const;

 private:
  Orvane::MonsterInfo monster_;
  Orvane::StrengthenLevelTable monsterExpTable_, skillExpTable_;
};
