#pragma once
#include <string>

#include "game/base/Engine.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

// The two ways into a boss fight, for all screens that offer one. Each asks the server and shows a dialog
// when it refuses. Each ends when this dialog has closed, or when the fight's curtain begins to close.
struct BossEntry {
  // refused: by the server; over: the boss is gone; failed: no reply.
  enum Outcome { entered, refused, over, failed };

  static Step<Outcome> join(std::int64_t bossId, const char* dialogHead);
  static Step<Outcome> summon(std::int64_t portalId, Net::Api::PortalBattleData::BossType type, int cost);
};

}  // namespace Orvane
