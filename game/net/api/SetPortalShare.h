/*
 * Names the portal in the path alone, sets no JSON parameters, and takes share_count from the
 * reply by way of FIELDS.
 */
#pragma once
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct SetPortalShareResponse : OrvApiBase::APIResponseBase {
  int share_count = 0;
  FIELDS(share_count)
};

// Shares a portal with all friends.
class SetPortalShare : public ApiCall<SetPortalShareResponse> {
 public:
  SetPortalShare(ApiCallback done, std::int64_t portal_id)
      : ApiCall(OrvApiInfo::v101_setPortalShare, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(portal_id);
  }
};

}  // namespace Orvane::Net::Api
