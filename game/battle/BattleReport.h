#pragma once
#include <vector>

#include "game/net/api/BattleAPIRequestData.h"

namespace Orvane {

// What the server is told of a map or nest battle. A report is made once, saved with the battle, and sent
// unchanged until the server answers. The server recognises a repeated report by start time and kind.
struct BattleReport {
  bool isNest = false, won = false;
  int timelimit = 0, difficulty = 0, defeated_enemies = 0;  // of a nest
  Net::Api::BattleAPIRequestData::BattleInfo info;
  Net::Api::BattleAPIRequestData::BattleStats stats;
  FIELDS(isNest, won, timelimit, difficulty, defeated_enemies, info, stats)
};

// Reports that could not be sent and that the player did not want to wait for. They are stored apart from the
// save of a battle, so the next battle does not overwrite them.
struct KeptReports {
  struct Kept {
    BattleReport report;
    int answeredSince = 0;  // how many later reports the server has answered
    FIELDS(report, answeredSince)
  };
  std::vector<Kept> reports;
  FIELDS(reports)

  static KeptReports load();
  void save() const;
  static void add(const BattleReport& report);
  // Call it when the server has answered a report. The server recognises only the last twenty reports, so
  // older ones are deleted here: they could be paid twice.
  static void noteAnswer();
};

}  // namespace Orvane
