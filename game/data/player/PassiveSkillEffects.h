/*
 * Adds passive bonuses to the running totals in a PassiveSkillState. addEffect picks one of the
 * small adders by its effect number, and that adder changes a single field. Nothing is reset here,
 * so repeated calls add up.
 */
#pragma once
#include <iterator>

#include "game/data/player/UserPassiveSkillInfo.h"

// Add one passive bonus to a total. Fractions count for rates and speed only.
namespace Orvane {

inline void addEffectAttack(PassiveSkillState& state, float value) {
  // The cast drops the fraction of each bonus before it is added: two bonuses of 1.5 raise the
  // total by 2, not by 3.
  state.attackValue += static_cast<int>(value);
}
inline void addEffectAttackRate(PassiveSkillState& state, float value) { state.attackRate += value; }
inline void addEffectDefence(PassiveSkillState& state, float value) {
  state.defenceValue += static_cast<int>(value);
}
inline void addEffectDefenceRate(PassiveSkillState& state, float value) { state.defenceRate += value; }
inline void addEffectHP(PassiveSkillState& state, float value) { state.HPValue += static_cast<int>(value); }
inline void addEffectHPRate(PassiveSkillState& state, float value) { state.HPRate += value; }
inline void addEffectSpeed(PassiveSkillState& state, float value) { state.speedValue += value; }
inline void addEffectSpeedRate(PassiveSkillState& state, float value) { state.speedRate += value; }
inline void addEffectTap(PassiveSkillState& state, float value) { state.tapValue += static_cast<int>(value); }
inline void addEffectTapRate(PassiveSkillState& state, float value) { state.tapRate += value; }

// `stype` is a PASSIVESKILL_EFFECT; any other number changes nothing.
inline void addEffect(PassiveSkillState& state, int stype, float value) {
  // The position in this table is the effect number: 0 adds to attackValue, 1 to attackRate, 9 to
  // tapRate. The order must therefore follow PASSIVESKILL_EFFECT.
  static constexpr void (*adders[])(PassiveSkillState&, float) = {
      addEffectAttack, addEffectAttackRate, addEffectDefence,   addEffectDefenceRate, addEffectHP,
      addEffectHPRate, addEffectSpeed,      addEffectSpeedRate, addEffectTap,         addEffectTapRate};
  if (stype >= 0 && stype < static_cast<int>(std::size(adders))) adders[stype](state, value);
}

}  // namespace Orvane
