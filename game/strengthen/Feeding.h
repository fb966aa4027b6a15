#pragma once
#include "game/data/StrengthenLevelTable.h"
#include "game/strengthen/StrengthenItemData.h"

// Where a monster stands on one of its two ladders: its level, or that of its skill.
struct Standing {
  int level = 1, exp = 0;
  int need = 0;  // from this level to the next; 0 on the last one

  static Standing of(const Orvane::MonsterInfo& monster, bool isMonster);
  bool isMax() const { return need == 0; }
  float share() const { return isMax() ? 1 : static_cast<float>(exp) / static_cast<float>(need); }
};

// The way up such a ladder.
struct Climb {
  Standing before, after;

  void set(int from, int to, bool isMax) {
    before.level = from;
    after.level = to;
    if (isMax) after.need = 0;
  }
};

// The items that the player has chosen for one monster, and what they will make of it. `isMonster` tells
// experience of the monster from that of its skill.
class Feeding {
 public:
  explicit Feeding(Orvane::MonsterInfo monster);
  static bool isMonsterItem(const Orvane::ItemInfo& item) {
    return item.itemCategory == Orvane::ITEMTYPE::MONSTEREXP;
  }
  static int expOf(const Orvane::ItemInfo& item);  // of one; 0 for what is no food

  const Orvane::MonsterInfo& before() const { return monster_; }
  Orvane::MonsterInfo after() const;

  std::vector<StrengthenItemData> _UseItemList;  // in the order in which they were first chosen
  int countOf(const Orvane::ItemInfo& item) const;
  void Add_ItemInUseList(const Orvane::ItemInfo& item, int value);  // 0 takes it out
  int GetItemExpSumPoint(bool isMonster) const;
  // How many of an item may be chosen beside the others: no more than it takes to reach the last level.
  int mostOf(const Orvane::ItemInfo& item, int owned) const;

  // From level 1 to the last one, and as far as the monster has come.
  int getMaxExp(bool isMonster) const;
  int getTotalExp(bool isMonster) const;

 private:
  Orvane::MonsterInfo monster_;
  Orvane::StrengthenLevelTable _MonsterExpTable, _SkillExpTable;
};
