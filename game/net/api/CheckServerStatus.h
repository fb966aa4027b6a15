#pragma once
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/OrvApiStats.h"

namespace Orvane::Net::Api {

struct CheckServerStatusResponse : OrvApiBase::APIResponseBase {
  std::string asset_bundle_version;
  FIELDS(asset_bundle_version)
};

// Asks whether the player may play; the answer lies in the reply's server events.
class CheckServerStatus : public ApiCall<CheckServerStatusResponse> {
 public:
  CheckServerStatus(ApiCallback done, const std::string& uuid)
      : ApiCall(OrvApiInfo::checkServer, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(OrvApiStats::token.empty() ? "n" : "u");
    SetRequestParameter(Json().set("UUID", uuid));
  }
};

}  // namespace Orvane::Net::Api
