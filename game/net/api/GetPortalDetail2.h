#pragma once
#include <optional>

#include "game/net/api/OrvApiBase.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane::Net::Api {

struct GetPortalDetail2Response : OrvApiBase::APIResponseBase {
  std::optional<PortalData2::PortalDetail2> detail;
  std::optional<PortalBattleData::PortalBossInfo> boss_info;  // only while a boss fight is running there
  int retry_cost = 0;                                         // coins needed to join the fight
  std::vector<PortalBattleData::PortalBossSummary> boss_list;
  FIELDS(detail, boss_info, retry_cost, boss_list)
};

// All details of one portal.
class GetPortalDetail2 : public ApiCall<GetPortalDetail2Response> {
 public:
  GetPortalDetail2(ApiCallback done, std::int64_t portal_id)
      : ApiCall(OrvApiInfo::getPortalDetail2, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(portal_id);
  }
};

}  // namespace Orvane::Net::Api
