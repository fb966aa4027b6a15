/*
 * Works out what the chosen items would do to a monster's level, skill level and values, while the
 * monster itself stays unchanged. Both kinds of progress run through the same helpers, which read
 * either the level table or the skill table. Results are computed anew on each call from monster_
 * and _UseItemList, so nothing has to be refreshed after a change to the list.
 */
#include "game/strengthen/Feeding.h"

#include <algorithm>

#include "game/core/GameManager.h"

using namespace Orvane;

namespace {

// An empty list instead of null. So an unknown monster counts as being on its last level.
template <class Row>
const std::vector<Row>& orNone(const std::vector<Row>* rows) {
  // Static, because callers keep a reference to it after the return.
  static const std::vector<Row> none;
  return rows ? *rows : none;
}

const std::vector<MasterMonsterLevelupInfo>& levelRows(const MonsterInfo& monster) {
  return orNone(game().master.getMasterMonsterLevelupInfoList(monster.growType, monster.rare));
}

const std::vector<MasterActiveSkillExpInfo>& skillRows(const MonsterInfo& monster) {
  const MasterActiveSkillInfo* skill = game().master.getActiveSkillInfo(monster.activeSkillID);
  return orNone(skill ? game().master.getActiveSkillExpInfoList(skill->expTableID) : nullptr);
}

int lastLevel(const MonsterInfo& monster, bool isMonster) {
  // The lower limit wins: a levelMax of 50 with 70 rows gives 50. With no rows the result is 0.
  return isMonster ? std::min(monster.levelMax, static_cast<int>(levelRows(monster).size()))
                   : static_cast<int>(skillRows(monster).size());
}

int stepFrom(int level, const MonsterInfo& monster, bool isMonster) {
  // Row level - 1 holds the step from that level to the next. The check keeps the index inside the
  // table, and its 0 is what isMax() recognises as the last level.
  if (level < 1 || level >= lastLevel(monster, isMonster)) return 0;
  const auto row = static_cast<std::size_t>(level - 1);
  return isMonster ? levelRows(monster)[row].exp : skillRows(monster)[row].needExp;
}

int expUpTo(int level, const MonsterInfo& monster, bool isMonster) {
  // Adds the steps below the level. With steps of 10, 20 and 30, level 4 gives 60 and level 1
  // gives 0.
  int sum = 0;
  while (--level > 0) sum += stepFrom(level, monster, isMonster);
  return sum;
}

// Adds levels and experience. On the last level the remaining experience is lost.
void addLevels(int& level, int& exp, StrengthenLevelTable::Progress by, int last) {
  // The outer max keeps a level that is already above the limit, as when the table is empty and
  // last is 0. The experience is set afterwards because it depends on the new level.
  level = std::max(level, std::min(level + by.levels, last));
  exp = level < last ? by.exp : 0;
}

}  // namespace

LevelProgress LevelProgress::of(const MonsterInfo& monster, bool isMonster) {
  const int level = isMonster ? monster.level : monster.activeSkillLevel;
  return {level, isMonster ? monster.exp : monster.activeSkillExp, stepFrom(level, monster, isMonster)};
}

Feeding::Feeding(MonsterInfo monster) : monster_(std::move(monster)) {
  // Reads monster_, since the parameter has been moved from by now.
  monsterExpTable_.SetLevelTable_Monster(levelRows(monster_), monster_);
  skillExpTable_.SetLevelTable_Skill(skillRows(monster_), monster_);
}

int Feeding::expOf(const ItemInfo& item) {
  const MasterItemComposeInfo* food = game().master.getItemComposeInfo(item.itemID);
  return food ? food->value : 0;
}

MonsterInfo Feeding::after() const {
  MonsterInfo grown = monster_;
  addLevels(grown.level, grown.exp, monsterExpTable_.CheckExp(GetItemExpSumPoint(true), monster_),
            lastLevel(monster_, true));
  addLevels(grown.activeSkillLevel, grown.activeSkillExp,
            skillExpTable_.CheckSkillExp(GetItemExpSumPoint(false), monster_), lastLevel(monster_, false));
  // The values depend on the level alone. Leaving here also means that the lookup below runs only
  // after a rise, when the table is sure to have a row for the new level.
  if (grown.level == monster_.level) return grown;
  const auto stats = monsterExpTable_.statsAt(levelRows(grown).at(grown.level - 1).grow);
  grown.hp = stats.hp;
  grown.attack = stats.attack;
  grown.defence = stats.defence;
  grown.speed = static_cast<float>(stats.speed);
  return grown;
}

int Feeding::countOf(const ItemInfo& item) const {
  for (const StrengthenItemData& chosen : _UseItemList)
    if (chosen.info.itemID == item.itemID) return chosen.value;
  return 0;
}

void Feeding::Add_ItemInUseList(const ItemInfo& item, int value) {
  // The value replaces the earlier number and is not added to it. A known item keeps its place in
  // the list; a new one with 0 is appended and removed again at the end.
  if (countOf(item) == 0) _UseItemList.push_back({item, value});
  for (StrengthenItemData& chosen : _UseItemList)
    if (chosen.info.itemID == item.itemID) chosen.value = value;
  std::erase_if(_UseItemList, [](const StrengthenItemData& chosen) { return chosen.value <= 0; });
}

int Feeding::GetItemExpSumPoint(bool isMonster) const {
  int sum = 0;
  for (const StrengthenItemData& chosen : _UseItemList)
    if (isMonsterItem(chosen.info) == isMonster) sum += expOf(chosen.info) * chosen.value;
  return sum;
}

int Feeding::getMaxExp(bool isMonster) const {
  return expUpTo(lastLevel(monster_, isMonster), monster_, isMonster);
}

int Feeding::getTotalExp(bool isMonster) const {
  const LevelProgress now = LevelProgress::of(monster_, isMonster);
  return expUpTo(now.level, monster_, isMonster) + now.exp;
}

int Feeding::mostOf(const ItemInfo& item, int owned) const {
  const int each = expOf(item);
  const bool kind = isMonsterItem(item);
  // The room already excludes the pieces chosen of this item, so their count is added back below.
  // The division rounds up: with 1000 in all, 300 reached and two pieces of 150 chosen, 400 are
  // left, which takes three more, so five.
  const int room = getMaxExp(kind) - GetItemExpSumPoint(kind) - getTotalExp(kind);
  return std::min(owned, countOf(item) + (room > 0 && each > 0 ? (room + each - 1) / each : 0));
}
