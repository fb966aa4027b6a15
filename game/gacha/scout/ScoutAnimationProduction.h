#pragma once
#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

namespace Orvane {

class ActorDetector;

// The scenes of scout time, each a step that ends with its animation. The origin is at the enemy's feet.
class ScoutAnimationProduction : public Component {
 public:
  Ref<Skeleton> _Ending, _ScoutStart, _ItemCollectAnim, _EnemyReaction, _ScoutSuccess, _ScoutSuccessBack;
  FIELDS(_Ending, _ScoutStart, _ItemCollectAnim, _EnemyReaction, _ScoutSuccess, _ScoutSuccessBack)

  Step<> bringBack(Ref<ActorDetector> enemy, float scale);  // the beaten enemy grows out of a light
  Step<> Start_ScoutStart();
  Step<> Start_ItemLight();  // the gifts fly to the enemy

  Step<> ponder();
  // How the pondering ends.
  Step<> runAway(Ref<ActorDetector> enemy);
  Step<> refuse();
  Step<> showFailure();  // after the refusal
  Step<> join(Ref<ActorDetector> enemy);

 private:
  Step<> playOnce(Ref<Skeleton> scene, const char* animation);
};

}  // namespace Orvane
