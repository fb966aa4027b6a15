/*
 * Asks the server for five base addresses and stores them in the static OrvHttpSettings, which all
 * requests share.
 */
#pragma once
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetServersResponse : OrvApiBase::APIResponseBase {
  std::string api_url_base, critical_url_base, asset_url_base, web_url_base, map_url_base;
  FIELDS(api_url_base, critical_url_base, asset_url_base, web_url_base, map_url_base)
};

// Where the game's servers are. All other calls wait for the first answer to this one.
class GetServers : public ApiCall<GetServersResponse> {
 public:
  explicit GetServers(ApiCallback done)
      : ApiCall(OrvApiInfo::getServers, SuccessBy::codeAndReading, std::move(done)) {}

 private:
  void onCompleteCallback() override {
    // A failed call leaves the earlier addresses in place. On success they are set before
    // report(), so that the callback can already send calls to the new servers.
    if (response.success) {
      OrvHttpSettings::api_url_base = response.api_url_base;
      OrvHttpSettings::critical_url_base = response.critical_url_base;
      OrvHttpSettings::asset_url_base = response.asset_url_base;
      OrvHttpSettings::web_url_base = response.web_url_base;
      OrvHttpSettings::map_url_base = response.map_url_base;
    }
    report();
  }
};

}  // namespace Orvane::Net::Api
