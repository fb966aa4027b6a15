#pragma once
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct CheckTrackingResponse : OrvApiBase::APIResponseBase {
  bool redirect = false;
  std::string redirect_url;
  FIELDS(redirect, redirect_url)
};

// Asks, once after the installation, where the player came from.
class CheckTracking : public ApiCall<CheckTrackingResponse> {
 public:
  CheckTracking(ApiCallback done, const std::string& trid)
      : ApiCall(OrvApiInfo::checkTracking, SuccessBy::codeAndReading, std::move(done)) {
    SetRequestParameter(Json().set("trid", trid));
  }
};

}  // namespace Orvane::Net::Api
