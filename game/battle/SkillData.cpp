/*
 * Turns a skill number and level into the effects that can be carried out, and picks the team
 * members an enemy's skill hits. fill() has to come first, because stepOfSlot() and SetTarget()
 * read nothing but the steps it has built. The steps point into the master tables and hold no
 * copies.
 */
#include "game/battle/SkillData.h"

#include <algorithm>

#include "game/base/Random.h"
#include "game/data/GameData.h"

namespace Orvane {

void SkillData::fill(int skillID, int skillLevel) {
  const MasterGameInfo& master = gameData().master;
  info = master.getActiveSkillInfo(skillID);
  level = skillLevel;
  steps.clear();
  for (int slot = 0; info && slot < SkillSlots::StateCount; ++slot) {
    const SkillSlots::SkillEffectState& effect = *info->getSkillEffectState(slot);
    const auto* state = master.getActiveSkillStateInfo(effect.m_skillEffectID);
    // Level 0 is looked up as level 1, while `level` keeps the number it was given.
    const auto* row = master.getActiveSkillLevelInfo(effect.m_skillEffectID, std::max(level, 1));
    if (info->isSkillEffect(slot) && state && row)
      steps.push_back(
          {slot, state, row, master.getEffectObjectInfo(effect.m_skillEffectObjID), effect.m_delay});
  }
}

const SkillStep* SkillData::stepOfSlot(int slot) const {
  // Skipped slots leave no gap in `steps`: with slots 0 and 2 filled, slot 2 is at index 1. The
  // pointer returned holds until the next fill().
  const auto at =
      std::find_if(steps.begin(), steps.end(), [&](const SkillStep& step) { return step.slot == slot; });
  return at == steps.end() ? nullptr : &*at;
}

bool EnemySkillData::SetTarget(const std::vector<int>& places) {
  // On this early return targetList still has the previous choice, so look at the result before
  // using it.
  if (steps.empty() || places.empty()) return false;
  targetList.clear();
  const int members = static_cast<int>(places.size());
  const auto isPlace = [&](int place) {
    return std::find(places.begin(), places.end(), place) != places.end();
  };
  const int least = steps.front().state->targetMin, most = steps.front().state->targetMax;
  if (least == 1 && most == 1) {
    const int place = Random::between(0, members - 1);
    targetList.push_back(isPlace(place) ? place : places.front());
    return true;
  }
  const int count = Random::between(least, most);
  // A least number of five means everybody, whatever was drawn. So does a count above the team's
  // size: 4 for 3 members could not be reached below.
  if (least == 5 || count > members) {
    targetList = places;
    return true;
  }
  // At most ten draws, so sometimes fewer members than `count` are hit.
  for (int draw = 0; draw < 10; ++draw) {
    const int place = Random::between(0, members - 1);
    if (isPlace(place) && std::find(targetList.begin(), targetList.end(), place) == targetList.end())
      targetList.push_back(place);
    if (static_cast<int>(targetList.size()) == count) break;
  }
  return true;
}

}  // namespace Orvane
