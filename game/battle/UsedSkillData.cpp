/*
 * Copies one effect of a team member's skill out of the master rows and then runs its clock, which
 * raises one flag near the end and another at it.
 */
#include "game/battle/UsedSkillData.h"

#include <algorithm>

#include "game/battle/SkillData.h"
#include "game/data/Actor.h"

namespace Orvane {

void UsedSkillData::SetInit(const DeckSkillData& data, int index) {
  _uniqueID = Actor().actorGuid;
  const SkillStep* step = data.stepOfSlot(index);
  // For an empty slot the defaults stay, and their life time of 0 ends the effect at the first
  // step().
  if (!step) return;
  _Type = static_cast<SKILL_TYPE>(step->state->type);
  _Target = static_cast<SKILL_TARGET>(step->state->target);
  _Target_Min = step->state->targetMin;
  _Target_Max = step->state->targetMax;
  _Target_Attr = step->state->attribute;
  _CriticalDamageRate = step->level->criticalDamageRate;
  _LifeTime = step->level->skillTime;
  // The last 30 per cent flash, but four seconds at most: 10 seconds flash from 7, 20 seconds from
  // 16.
  _FlashingStartTime = _LifeTime - std::min(0.3f * _LifeTime, 4.0f);
  _Value = step->level->value;
  _ValueFix = static_cast<float>(step->level->valueFix);
  _objID = step->object ? step->object->id : 0;
}

bool UsedSkillData::checkTargetIndex(int index) const {
  return std::find(_TargetDeckIndex.begin(), _TargetDeckIndex.end(), index) != _TargetDeckIndex.end();
}

void UsedSkillData::step(float seconds) {
  _NowTimeCount += seconds;
  // Once raised, neither flag is lowered here.
  _FlashingFlag |= _NowTimeCount >= _FlashingStartTime;
  _EndFlag |= _NowTimeCount >= _LifeTime;
}

}  // namespace Orvane
