#pragma once
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/PortalData2.h"

namespace Orvane::Net::Api {

struct GetPortalVisitedResponse : OrvApiBase::APIResponseBase {
  std::vector<PortalData2::PortalVisitedDetailInfo> portal_visitedes;
  FIELDS(portal_visitedes)
};

// The portals that the player has visited, on foot or through a share.
class GetPortalVisited : public ApiCall<GetPortalVisitedResponse> {
 public:
  enum GetPortalVisitedType { CHECKIN, SHARED_VISIT };

  GetPortalVisited(ApiCallback done, GetPortalVisitedType type)
      : ApiCall(OrvApiInfo::v101_getPortalVisited, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(type);
  }
};

}  // namespace Orvane::Net::Api
