#pragma once
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane::Net::Api {

struct CheckPortalBattleEntryResponse : OrvApiBase::APIResponseBase {
  bool status = false;  // false: the player can't join; `message` says why
  int reason = 0;
  PortalBattleData::PortalBossDetail boss_detail;
  std::vector<PortalBattleData::PortalBattleLog> battle_logs;
  FIELDS(status, reason, message, boss_detail, battle_logs)
};

// Joins a running boss fight, if the server lets the player in.
class CheckPortalBattleEntry : public ApiCall<CheckPortalBattleEntryResponse> {
 public:
  CheckPortalBattleEntry(ApiCallback done, std::int64_t portalbossid)
      : ApiCall(OrvApiInfo::checkPortalBattleAttackable, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(portalbossid);
    addURIParameter("check");
  }
};

}  // namespace Orvane::Net::Api
