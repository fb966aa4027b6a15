/*
 * Builds a request that lies in the path alone, and reads the crystals before and after, the boss
 * and the player's changed data from the reply.
 */
#pragma once
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/BeforeAfter.h"
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane::Net::Api {

struct SummonPortalBossResponse : OrvApiBase::APIResponseBase {
  BeforeAfter have_crystal;
  PortalBattleData::PortalBossDetail boss_detail;
  PlayerDataUpdatedInfo updated;
  FIELDS(have_crystal, boss_detail, updated)
};

// Pays crystals to bring the next boss to a portal, and joins its fight.
class SummonPortalBoss : public ApiCall<SummonPortalBossResponse> {
 public:
  SummonPortalBoss(ApiCallback done, std::int64_t portal_id, PortalBattleData::BossType type)
      : ApiCall(OrvApiInfo::summonPortalBoss, SuccessBy::codeAndReading, std::move(done)) {
    // The parts must be added in this order: portal 7 with a type of value 2 ends the path with
    // /7/summon/2.
    addURIParameter(portal_id);
    addURIParameter("summon");
    addURIParameter(static_cast<int>(type));
  }
};

}  // namespace Orvane::Net::Api
