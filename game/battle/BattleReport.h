#pragma once
#include "game/net/api/BattleAPIRequestData.h"

namespace Orvane {

// What the server is told of a map or nest battle. It is made once, saved with the battle, and sent unchanged
// until it is answered: the server knows a repeated one by its start time and kind.
struct BattleReport {
  bool isNest = false, won = false;
  int timelimit = 0, difficulty = 0, defeated_enemies = 0;  // of a nest
  Net::Api::BattleAPIRequestData::BattleInfo info;
  Net::Api::BattleAPIRequestData::BattleStats stats;
  FIELDS(isNest, won, timelimit, difficulty, defeated_enemies, info, stats)
};

}  // namespace Orvane
