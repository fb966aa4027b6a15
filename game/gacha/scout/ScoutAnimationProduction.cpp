/*
 * Plays the skeleton animations of scout time together with their sounds. Nearly all of them go
 * through `playOnce`, which waits for the end and then hides the skeleton, so a caller can await
 * one method after the other. No state is kept here: the caller chooses the order and passes in
 * the enemy where it has to move or vanish.
 */
#include "game/gacha/scout/ScoutAnimationProduction.h"

#include "game/actor/ActorDetector.h"
#include "game/audio_fx/BattleSoundProduction.h"
#include "game/audio_fx/playToEnd.h"

namespace Orvane {

COMPONENT(ScoutEndingAnim)
COMPONENT(ScoutAnimationProduction)

namespace {

// The coroutine keeps only the pointer `animation`, so the text must outlive it, as literals do.
Step<> playOnce(Ref<Skeleton> scene, const char* animation) {
  co_await playToEnd(scene, animation);
  scene->object().setActive(false);
}

}  // namespace

Step<> ScoutEndingAnim::SecondAnim(Ref<ActorDetector> enemy, float scale) {
  // Registered before the animation starts, so that none of its events is missed. The events set
  // the timing: the enemy appears at scale 0.3 under a white overlay and later grows to `scale`,
  // slightly past it at first because of `outBack`.
  _Effect->on(Skeleton::Moment::event, [enemy, scale](const Skeleton::Signal& signal) {
    if (signal.event == "se_0007") BattleSoundProduction::SE_SWELL();
    if (signal.event == "monster_white_come") {
      enemy->object().setActive(true);
      enemy->object().setScale(0.3f);
      enemy->fadeOverlay({1, 1, 1, 1}, 1);
    }
    if (signal.event == "monster_white_scale100") scaleTo(enemy->object(), scale, 0.3f).ease(Ease::outBack);
  });
  co_await playOnce(_Effect, "scout_ending");
}

Step<> ScoutEndingAnim::FastAnim() { co_await playOnce(_Effect, "battle_zako_out_minimon"); }

Step<> ScoutAnimationProduction::Start_ScoutStart() {
  BattleSoundProduction::SE_SCOUT_START();
  co_await playOnce(_ScoutStart, "scouttime_title");
}

Step<> ScoutAnimationProduction::Start_ItemLight(bool isZero) {
  BattleSoundProduction::SE_SCOUT_ANIM();
  co_await playOnce(_ItemCollectAnim, isZero ? "st_light_nothing" : "st_light_something");
}

Step<> ScoutAnimationProduction::ponder() { co_await playOnce(_EnemyReaction, "scout_reaction_ten"); }

Step<> ScoutAnimationProduction::runAway(Ref<ActorDetector> enemy) {
  BattleSoundProduction::SE_SCOUT_ESCAPE();
  enemy->object().setActive(false);
  co_await playOnce(_ScoutSuccess, "scout_doron");
}

Step<> ScoutAnimationProduction::refuse() {
  BattleSoundProduction::SE_SCOUT_DEFEAT();
  co_await playOnce(_EnemyReaction, "scout_reaction_no");
}

Step<> ScoutAnimationProduction::showFailure() {
  BattleSoundProduction::SE_SCOUT_DEFEAT();
  co_await playOnce(_ScoutSuccess, "scout_Failure");
}

Step<> ScoutAnimationProduction::join(Ref<ActorDetector> enemy) {
  BattleSoundProduction::SE_HEART();
  co_await playOnce(_EnemyReaction, "scout_reaction_yes");

  BattleSoundProduction::SE_SCOUT_SUCCESS();
  // This skeleton does not go through `playOnce`: it is switched on here and keeps looping behind
  // the enemy after `join` has ended.
  _ScoutSuccessBack->object().setActive(true);
  _ScoutSuccessBack->play("scout_success_back", false);
  _ScoutSuccessBack->queue("scout_success_backloop", true);
  // Not awaited, so the enemy hops while the front animation plays.
  moveY(enemy->object(), enemy->object().localPosition().y + 44, 0.18f).ease(Ease::outQuad).pingPong(4);
  co_await playOnce(_ScoutSuccess, "scout_success_front");
}

}  // namespace Orvane
