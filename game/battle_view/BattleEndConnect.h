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
// Nothing when the server has refused it, which the player has been told. When the game goes back to the
// title instead, this never returns, and the save keeps the report for the next start.
engine::Step<std::optional<BattleOutcome>> sendBattleReport();

}  // namespace Orvane
