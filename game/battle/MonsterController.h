#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/data/EnemyInfo.h"
#include "game/data/master/LevelMasters.h"

namespace Orvane {

// Draws the enemies that come up on the map and in nests, each a copy with a key of its own. Where the master
// tables lack what the draw needs, the simplest enemy comes.
struct MonsterController {
  // A wild or rare monster (pop type 1), or a nest's (2); `decision` is the city or the nest's level.
  static std::optional<EnemyInfo> drawingEnemy(int poptype, int decision, bool bRare);
  static std::optional<EnemyInfo> drawingEnemyFromCityCode(int decision, bool bRare, int poptype);
  static std::optional<EnemyInfo> drawingEnemyFromNestLevel(int nestlevel, bool bRare);
  static std::optional<EnemyInfo> getNestBattleEnemy(const MasterNestInfo& nest);

  // One row by the weights; null when all are 0.
  static const MasterPlatoonGroup* draw(const std::vector<MasterPlatoonGroup>& rows);
};

}  // namespace Orvane
