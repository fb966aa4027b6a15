#pragma once
#include "game/base/Engine.h"

namespace Orvane {

// The badge over a member that gains a level. It plays once and goes by itself.
struct BattleResultMonsterLevelUp {
  static void Create(Object& parent, const char* sortingLayerName, int orderInLayer);
};

}  // namespace Orvane
