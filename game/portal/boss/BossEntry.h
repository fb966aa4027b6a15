#pragma once
#include <string>

#include "game/base/Engine.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

// The two ways into the fight against a boss, for all screens that offer one. Each asks the server, tells the
// player when that says no, and ends when the dialog has closed or the fight's curtain is on its way.
struct BossEntry {
  enum Outcome { entered, refused, over, failed };  // the server says no; the boss is gone; no answer

  static Step<Outcome> join(std::int64_t bossId, const char* dialogHead);
  static Step<Outcome> summon(std::int64_t portalId, Net::Api::PortalBattleData::BossType type, int cost);
};

}  // namespace Orvane
