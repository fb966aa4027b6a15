#include "game/audio_fx/EffectManager.h"

#include "engine/draw/Drawable.h"
#include "game/core/LoadManager.h"

namespace Orvane {

EffectManager& EffectManager::getInstance() {
  static EffectManager manager;
  return manager;
}

void EffectManager::setEffectTap(Object& parent, Vec2 world, const std::string& sortingLayerName, int order) {
  const Template prefab = LoadManager::load("Prefabs/Effect/ef_tap");
  if (!prefab) return;
  Object& effect = prefab.instantiate(&parent);
  effect.setWorldPosition(world);
  for (Drawable* drawable : effect.allInChildren<Drawable>(true))
    drawable->setSorting(sortingLayerName, order);
}

}  // namespace Orvane
