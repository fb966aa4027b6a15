#pragma once
#include <string>
#include <vector>

#include "engine/fields/Fields.h"
#include "game/data/Enums.h"

namespace Orvane {

class DeckSkillData;

// One effect of a skill in use, and how long it still lasts.
struct UsedSkillData {
  std::string _uniqueID;
  SKILL_TYPE _Type = SKILL_TYPE::NONE;
  SKILL_TARGET _Target = SKILL_TARGET::NONE;  // where the effect is shown
  int _Target_Min = 0, _Target_Max = 0;       // how many members it applies to
  ACTOR_ATTRIBUTE _Target_Attr = ACTOR_ATTRIBUTE::NONE;
  float _CriticalDamageRate = 0;
  int _objID = 0;
  float _LifeTime = 0;  // seconds; of a barrier: the hits it covers
  float _Value = 0;     // of buffs: per cent, where 100 changes nothing
  float _ValueFix = 0;
  bool _EndFlag = false;
  bool _FlashingFlag = false;  // the effect is about to end
  float _FlashingStartTime = 0;
  std::vector<int> _TargetDeckIndex;
  bool _TargetDeckALL = false;
  float _NowTimeCount = 0;

  void SetInit(const DeckSkillData& data, int index);
  bool checkTargetIndex(int index) const;
  // Advances the time of the effect.
  void step(float seconds);

  FIELDS(_uniqueID, _Type, _Target, _Target_Min, _Target_Max, _Target_Attr, _CriticalDamageRate, _objID,
         _LifeTime, _Value, _ValueFix, _EndFlag, _FlashingFlag, _FlashingStartTime, _TargetDeckIndex,
         _TargetDeckALL, _NowTimeCount)
};

}  // namespace Orvane
