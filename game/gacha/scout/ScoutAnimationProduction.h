#pragma once
#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

namespace Orvane {

class ActorDetector;

// The return of the defeated enemy.
class ScoutEndingAnim : public Component {
 public:
  Ref<Skeleton> _Effect;
  FIELDS(_Effect)

  Step<> SecondAnim(Ref<ActorDetector> enemy, float scale);  // the enemy grows out of a light
  Step<> FastAnim();                                         // only the light
};

// The animations of scout time. Each function ends with its animation. The origin is at the enemy's feet.
class ScoutAnimationProduction : public Component {
 public:
  Ref<ScoutEndingAnim> _Ending;
  Ref<Skeleton> _ScoutStart, _ItemCollectAnim, _EnemyReaction, _ScoutSuccess, _ScoutSuccessBack;
  Ref<Object> _BackGroundAnim, _GageAnim;  // behind the enemy and around the meter, while gifts are chosen
  FIELDS(_Ending, _ScoutStart, _ItemCollectAnim, _EnemyReaction, _ScoutSuccess, _ScoutSuccessBack,
         _BackGroundAnim, _GageAnim)

  Step<> Start_ScoutStart();
  Step<> Start_ItemLight(bool isZero);  // the gifts fly to the enemy, or there are none

  // The enemy thinks about the gifts.
  Step<> ponder();
  // The enemy's answers, which follow `ponder`.
  Step<> runAway(Ref<ActorDetector> enemy);
  Step<> refuse();
  Step<> showFailure();  // follows `refuse`
  Step<> join(Ref<ActorDetector> enemy);
};

}  // namespace Orvane
