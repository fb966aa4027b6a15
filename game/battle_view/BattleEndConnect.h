#pragma once
#include <optional>

#include "engine/object/Step.h"
#include "game/net/api/BattleAPIRespponseData.h"

namespace Orvane {

// What the server has given for a battle.
struct BattleOutcome {
  Net::Api::BattleAPIRespponseData::BattleResponseInfo response;
  bool newRecord = false;  // in a nest
};

// Sends the session's report until the server has answered it, applies the answer, and deletes the save.
// Nothing when the server has refused it, which the player has been told, or when the player does not wait for
// a server that fails again and again: then the report is kept. When the game goes back to the title instead,
// this never returns, and the save keeps the report for the next start.
engine::Step<std::optional<BattleOutcome>> sendBattleReport();

// Those that were kept, at a start and before later ones. Each is tried once; whatever fails again waits on.
engine::Step<> sendKeptReports();

}  // namespace Orvane
