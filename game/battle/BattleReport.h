#pragma once
#include <vector>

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

// Reports that have found no server, and for which the player did not want to wait. The save of the next battle
// leaves them alone.
struct KeptReports {
  struct Kept {
    BattleReport report;
    int answeredSince = 0;  // later reports
    FIELDS(report, answeredSince)
  };
  std::vector<Kept> reports;
  FIELDS(reports)

  static KeptReports load();
  void save() const;
  static void add(const BattleReport& report);
  // The server remembers what it has paid for the last twenty. An older one could be paid twice.
  static void noteAnswer();
};

}  // namespace Orvane
