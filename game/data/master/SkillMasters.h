#pragma once
#include <array>
#include <string>

#include "engine/fields/Fields.h"
#include "game/data/Enums.h"

namespace Orvane {

// The effects of a skill, at most three. A slot without an effect id is empty, and empty slots may come
// before used ones.
struct SkillSlots {
  static constexpr int StateCount = 3;
  struct SkillEffectState {
    int m_skillEffectID = 0;
    int m_skillEffectObjID = 0;
    float m_delay = 0;  // seconds to wait after the effect
  };
  std::array<SkillEffectState, StateCount> m_stateList;

  bool isSkillEffect(int idx) const;
  int getCountSkillEffect() const;
  const SkillEffectState* getSkillEffectState(int idx) const;  // null for an index out of range

  FIELDS_AS(
      "skillEffectID1, skillEffectID2, skillEffectID3, skillEffectObjID1, skillEffectObjID2,"
      "skillEffectObjID3, skillEffectDelay1, skillEffectDelay2, skillEffectDelay3",
      m_stateList[0].m_skillEffectID, m_stateList[1].m_skillEffectID, m_stateList[2].m_skillEffectID,
      m_stateList[0].m_skillEffectObjID, m_stateList[1].m_skillEffectObjID, m_stateList[2].m_skillEffectObjID,
      m_stateList[0].m_delay, m_stateList[1].m_delay, m_stateList[2].m_delay)
};

// The active skill of a monster or an enemy. A team member can use it when its gauge is full.
struct MasterActiveSkillInfo : SkillSlots {
  int skillID = 0;
  std::string name;
  int expTableID = 0;
  int gagePoint = 0;
  std::string desc;
  FIELDS_OF(SkillSlots, skillID, name, expTableID, gagePoint, desc)
};

struct MasterAbilitySkillInfo : SkillSlots {
  int skillID = 0;
  std::string name;
  int stamina = 0;
  int useNum = 0;
  std::string desc;
  FIELDS_OF(SkillSlots, skillID, name, stamina, useNum, desc)
};

// What one effect does, and to whom.
struct MasterActiveSkillStateInfo {
  int skillEffectID = 0;
  int type = 0;    // SKILL_TYPE
  int target = 0;  // SKILL_TARGET
  int targetMin = 0, targetMax = 0;
  ACTOR_ATTRIBUTE attribute = ACTOR_ATTRIBUTE::NONE;  // only for monsters of this element, unless NONE
  FIELDS(skillEffectID, type, target, targetMin, targetMax, attribute)
};

// An effect's values at one skill level; the row of level L is the list's entry L - 1.
struct MasterActiveSkillLevelInfo {
  int skillEffectID = 0;
  int level = 0;
  int valueFix = 0;
  float value = 0;
  float skillTime = 0;  // seconds
  float criticalRate = 0;
  float criticalDamageRate = 0;
  FIELDS(skillEffectID, level, valueFix, value, skillTime, criticalRate, criticalDamageRate)
};

struct MasterActiveSkillExpInfo {
  int expTableID = 0;
  int level = 0;
  int needExp = 0;  // from this level to the next
  FIELDS(expTableID, level, needExp)
};

// One stage of a passive skill; each stage that a monster's level has reached adds its bonus.
struct MasterPassiveSkillInfo {
  int skillID = 0;
  int countID = 0;
  int level = 0;
  int skillEffectID = 0;
  FIELDS(skillID, countID, level, skillEffectID)
};

struct MasterPassiveSkillStateInfo {
  int skillEffectID = 0;
  std::string name, desc;
  int skillType = 0;
  float value = 0;
  int type = 0;  // PASSIVESKILL_TYPE
  int attribute = 0;
  int race = 0;
  int sType = 0;  // PASSIVESKILL_EFFECT
  FIELDS(skillEffectID, name, desc, skillType, value, type, attribute, race, sType)
};

}  // namespace Orvane
