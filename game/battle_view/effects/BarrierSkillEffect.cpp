/*
 * Turns the number of hits that a shield still covers into the matching crack animation.
 * BarrierStart sets a flag without which BarrierHit and BarrierEnd do nothing, and BarrierEnd
 * clears it, so a second end does not play the break again.
 */
#include "game/battle_view/effects/BarrierSkillEffect.h"

namespace Orvane {

COMPONENT(BarrierSkillEffect)

namespace {

struct Look {
  const char *hit, *loop;
};

// Counts other than 1 and 2, zero included, give the whole shield.
Look lookAt(int count) {
  if (count == 1) return {"battle_shield_crack2", "battle_shield_crack2_loop"};
  if (count == 2) return {"battle_shield_crack1", "battle_shield_crack1_loop"};
  return {"battle_shield_loop_hit", "battle_shield_loop"};
}

}  // namespace

void BarrierSkillEffect::BarrierStart(int count) {
  isStarted_ = true;
  _Effect1->object().setActive(true);
  _Effect1->play(count == 1 || count == 2 ? lookAt(count).loop : "battle_shield_start", false);
  _Effect1->queue("battle_shield_loop", true);
}

void BarrierSkillEffect::BarrierHit(int count) {
  if (!isStarted_) return;
  _Effect1->play(lookAt(count).hit, false);
  _Effect1->queue(lookAt(count).loop, true);
  _Effect2->object().setActive(true);
  _Effect2->play("battle_shield_hit", false);
}

void BarrierSkillEffect::BarrierEnd() {
  if (std::exchange(isStarted_, false)) _Effect1->play("battle_shield_broken", false);
}

}  // namespace Orvane
