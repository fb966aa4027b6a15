#pragma once
#include <string>

#include "game/base/Engine.h"

namespace Orvane {

// Makes the game's visual effects by name.
class EffectManager {
 public:
  static EffectManager& getInstance();
  // The ripple under a finger.
  void setEffectTap(Object& parent, Vec2 world, const std::string& sortingLayerName, int order);
};

}  // namespace Orvane
