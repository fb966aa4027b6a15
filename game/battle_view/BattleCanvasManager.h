#pragma once
#include <vector>

#include "game/base/Engine.h"

namespace Orvane {

// The points on the canvases of a battle, rear first. All count from the lower left of the layout.
class BattleCanvasManager : public Component {
 public:
  Ref<Object> _BackGroundPoint, _EnemyActorPoint, _EnemyEffectPoint, _UIPoint, _BattleInfoPoint,
      _ProductionPoint;
  std::vector<Ref<Object>> fightCanvases;  // what only the fight needs; scout time keeps the rest
  FIELDS(_BackGroundPoint, _EnemyActorPoint, _EnemyEffectPoint, _UIPoint, _BattleInfoPoint, _ProductionPoint,
         fightCanvases)

  void SetActiveBattleCanvas(bool isView) {
    for (const Ref<Object>& canvas : fightCanvases) canvas->setActive(isView);
  }
};

}  // namespace Orvane
