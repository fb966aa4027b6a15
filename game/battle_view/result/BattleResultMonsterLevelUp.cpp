#include "game/battle_view/result/BattleResultMonsterLevelUp.h"

#include "engine/skeleton/Skeleton.h"
#include "game/core/LoadManager.h"

namespace Orvane {

void BattleResultMonsterLevelUp::Create(Object& parent, const char* sortingLayerName, int orderInLayer) {
  const Template prefab = LoadManager::load("Prefabs/UI/BattleResult/Dynamic/BattleResultMonsterLevelUp");
  if (!prefab) return;
  auto& badge = prefab.instantiate<Skeleton>(&parent);
  badge.object().setLocalPosition({});
  badge.setSorting(sortingLayerName, orderInLayer);
  badge.on(Skeleton::Moment::end, [&badge](const auto&) { badge.object().destroy(); });
}

}  // namespace Orvane
