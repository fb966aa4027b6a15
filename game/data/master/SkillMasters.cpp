/*
 * Answers questions about a skill's effect slots, with the range check kept in
 * getSkillEffectState().
 */
#include "game/data/master/SkillMasters.h"

#include <algorithm>

namespace Orvane {

const SkillSlots::SkillEffectState* SkillSlots::getSkillEffectState(int idx) const {
  return idx >= 0 && idx < StateCount ? &m_stateList[idx] : nullptr;
}

bool SkillSlots::isSkillEffect(int idx) const {
  const SkillEffectState* slot = getSkillEffectState(idx);
  return slot && slot->m_skillEffectID > 0;
}

int SkillSlots::getCountSkillEffect() const {
  // Looks at every slot because of possible gaps: ids 0, 7, 0 give 1, so the count can't serve as
  // a loop limit.
  return static_cast<int>(
      std::count_if(m_stateList.begin(), m_stateList.end(),
                    [](const SkillEffectState& slot) { return slot.m_skillEffectID > 0; }));
}

}  // namespace Orvane
