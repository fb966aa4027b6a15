#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/data/EnemyInfo.h"
#include "game/data/master/LevelMasters.h"

namespace Orvane {

// Chooses the enemies of the map and of nests by chance. Each is a copy with its own key. When the master
// tables lack a record for the choice, the simplest enemy is taken.
struct MonsterController {
  // `poptype` 1 is a wild or rare monster and `decision` the city, 2 is a nest's monster and
  // `decision` the nest's level.
  static std::optional<EnemyInfo> drawingEnemy(int poptype, int decision, bool bRare);
  static std::optional<EnemyInfo> drawingEnemyFromCityCode(int decision, bool bRare, int poptype);
  static std::optional<EnemyInfo> drawingEnemyFromNestLevel(int nestlevel, bool bRare);
  static std::optional<EnemyInfo> getNestBattleEnemy(const MasterNestInfo& nest);

  // One row by chance, according to the rows' weights. Null when all weights are 0.
  static const MasterPlatoonGroup* draw(const std::vector<MasterPlatoonGroup>& rows);
};

}  // namespace Orvane
