#pragma once
#include <vector>

#include "game/base/Engine.h"

namespace Orvane {

// The parent objects for everything that a battle shows, from back to front. Their origin is the lower left
// corner of the layout.
class BattleCanvasManager : public Component {
 public:
  Ref<Object> _BackGroundPoint, _EnemyActorPoint, _EnemyEffectPoint, _UIPoint, _BattleInfoPoint,
      _ProductionPoint;
  std::vector<Ref<Object>> fightCanvases;  // hidden for scout time, which keeps the others
  FIELDS(_BackGroundPoint, _EnemyActorPoint, _EnemyEffectPoint, _UIPoint, _BattleInfoPoint, _ProductionPoint,
         fightCanvases)

  void SetActiveBattleCanvas(bool isView) {
    for (const Ref<Object>& canvas : fightCanvases) canvas->setActive(isView);
  }
};

}  // namespace Orvane
