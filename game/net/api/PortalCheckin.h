#pragma once
#include "game/data/Enums.h"
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/BeforeAfter.h"
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/RewardData.h"

namespace Orvane::Net::Api {

struct PortalCheckinResponse : OrvApiBase::APIResponseBase {
  BeforeAfter portal_access_level_exp, portal_access_level;
  std::vector<RewardData::RewardItem> rewards;
  PlayerDataUpdatedInfo updated;
  int share_count = 0;  // friends with whom the server has shared the portal
  FIELDS(portal_access_level_exp, portal_access_level, updated, share_count)
};

// Checks in at a portal. For a visit through a share, `portal_id` is the id of the share.
class PortalCheckin : public ApiCall<PortalCheckinResponse> {
 public:
  using CheckinType = Orvane::CheckinType;

  PortalCheckin(ApiCallback done, std::int64_t portal_id, CheckinType type)
      : ApiCall(OrvApiInfo::checkinPortal, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("checkin");
    addURIParameter(portal_id);
    addURIParameter(static_cast<int>(type));
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    response.rewards = RewardData::getRewardItemList(reply, "rewards");
  }
};

}  // namespace Orvane::Net::Api
