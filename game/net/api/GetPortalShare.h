#pragma once
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/PortalData2.h"

namespace Orvane::Net::Api {

struct GetPortalShareResponse : OrvApiBase::APIResponseBase {
  std::vector<PortalData2::PortalShareDetailInfo> portal_shares;
  FIELDS(portal_shares)
};

// The portals that friends have shared with the player.
class GetPortalShare : public ApiCall<GetPortalShareResponse> {
 public:
  explicit GetPortalShare(ApiCallback done)
      : ApiCall(OrvApiInfo::v101_getPortalShare, SuccessBy::codeAndReading, std::move(done)) {}
};

}  // namespace Orvane::Net::Api
