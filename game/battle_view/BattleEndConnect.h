#pragma once
#include <optional>

#include "engine/object/Step.h"
#include "game/net/api/BattleAPIRespponseData.h"

namespace Orvane {

// What the server answers to a battle's report.
struct BattleOutcome {
  Net::Api::BattleAPIRespponseData::BattleResponseInfo response;
  bool newRecord = false;  // the player's best result in this kind of nest
};

// Sends the session's report, applies the answer, and deletes the save. A failed call is repeated. Returns
// nothing when the server refuses the report (the player has been told), or when the player does not want to
// wait any longer: then the report is kept for later. When the game goes back to the title instead, this
// routine never ends, and the save keeps the report for the next start.
engine::Step<std::optional<BattleOutcome>> sendBattleReport();

// Sends the reports that were kept, at the game's start, before each new report and before the teams can be changed.
// A report that gets no answer ends the routine; it stays, and so do the reports after it.
engine::Step<> sendKeptReports();

}  // namespace Orvane
