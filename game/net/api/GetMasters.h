#pragma once
#include "game/base/SystemInfo.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetMastersResponse : OrvApiBase::APIResponseBase {
  // A table as it is sent: Base64 of the zlib-compressed text.
  struct MasterData {
    std::int64_t version = 0;
    std::string text;
    FIELDS(version, text)
  };
  engine::OrderedMap<std::string, MasterData> master_list;  // the changed tables by name
  std::int64_t last_check_time = 0;                         // the game's version after this update
  FIELDS(master_list, last_check_time)
};

// The master tables that have changed since the game's last update.
class GetMasters : public ApiCall<GetMastersResponse> {
 public:
  using MasterData = GetMastersResponse::MasterData;

  // A negative `last_update` means the version that the game has now.
  explicit GetMasters(ApiCallback done, std::int64_t last_update = -1)
      : ApiCall(OrvApiInfo::getMaster, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("client");
    addURIParameter(last_update < 0 ? SystemInfo::MasterVersion() : last_update);
  }
};

}  // namespace Orvane::Net::Api
