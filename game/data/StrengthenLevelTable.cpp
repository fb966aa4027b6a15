/*
 * Loads the experience steps that lie ahead of a monster or its skill, then spends experience on
 * them. Both Set functions fill the same steps_ and nextLevelExp, so one object serves either the
 * monster or the skill, whichever was set last. statsAt depends only on the points that
 * SetLevelTable_Monster stores.
 */
#include "game/data/StrengthenLevelTable.h"

#include "game/data/GameData.h"

namespace Orvane {
namespace {

// The experience steps from a level on. Empty when the table ends before that level.
template <class Row>
std::vector<int> stepsFrom(const std::vector<Row>& list, int level, int Row::*step) {
  std::vector<int> steps;
  // Row 0 belongs to level 1, so level 4 starts at index 3. Levels below 1 are treated as 1.
  for (std::size_t i = static_cast<std::size_t>(std::max(level, 1) - 1); i < list.size(); ++i)
    steps.push_back(list[i].*step);
  return steps;
}

}  // namespace

void StrengthenLevelTable::SetLevelTable_Monster(const std::vector<MasterMonsterLevelupInfo>& list,
                                                 const MonsterInfo& mInfo) {
  // Without a master record both points keep their former values.
  if (const MonsterInfo* master = gameData().master.getMonsterInfo(mInfo.id)) {
    initPoint = {master->attack, master->hp, master->defence, master->speed};
    // Speed is taken the other way round, first minus last, because statsAt subtracts it.
    basePoint = {master->maxAttack - master->attack, master->maxHP - master->hp,
                 master->maxDefence - master->defence, master->speed - master->maxSpeed};
  }
  steps_ = stepsFrom(list, mInfo.level, &MasterMonsterLevelupInfo::exp);
  maxLevelExp = list.empty() ? -1 : list.back().totalExp;
  nextLevelExp = steps_.empty() ? -1 : steps_.front();
}

void StrengthenLevelTable::SetLevelTable_Skill(const std::vector<MasterActiveSkillExpInfo>& list,
                                               const MonsterInfo& mInfo) {
  steps_ = stepsFrom(list, mInfo.activeSkillLevel, &MasterActiveSkillExpInfo::needExp);
  nextLevelExp = steps_.empty() ? -1 : steps_.front();
}

// With steps of 100 and 200, 250 experience gives one level and 150 left over, and exactly 300
// gives two levels and 0.
StrengthenLevelTable::Progress StrengthenLevelTable::walk(int rest) const {
  int levels = 0;
  for (const int step : steps_) {
    if (rest < step) return {levels, rest};
    rest -= step;
    ++levels;
  }
  // All steps are used up, so experience beyond the table is dropped.
  return {levels, 0};
}

// Whole values are cut, not rounded: at 50 per cent, a first value of 100 and a span of 51 give
// 100 + 25 = 125. Speed keeps its fraction.
StrengthenLevelTable::Stats StrengthenLevelTable::statsAt(int grow) const {
  const double share = grow * 0.01;
  const auto at = [&](int first, int span) { return first + static_cast<int>(share * span); };
  return {at(initPoint._Attack, basePoint._Attack), at(initPoint._Hp, basePoint._Hp),
          at(initPoint._Def, basePoint._Def),
          static_cast<double>(initPoint._Speed) - share * basePoint._Speed};
}

}  // namespace Orvane
