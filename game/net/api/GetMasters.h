#pragma once
#include "game/base/SystemInfo.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetMastersResponse : OrvApiBase::APIResponseBase {
  // A table on its way: Base64 of a zlib stream of its text.
  struct MasterData {
    std::int64_t version = 0;
    std::string text;
    FIELDS(version, text)
  };
  engine::OrderedMap<std::string, MasterData> master_list;  // those that have changed, by name
  std::int64_t last_check_time = 0;                         // the version that the game has with them
  FIELDS(master_list, last_check_time)
};

// The master tables that have changed since the game's last update.
class GetMasters : public ApiCall<GetMastersResponse> {
 public:
  using MasterData = GetMastersResponse::MasterData;

  // A negative version stands for the one that the game has.
  explicit GetMasters(ApiCallback done, std::int64_t last_update = -1)
      : ApiCall(OrvApiInfo::getMaster, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("client");
    addURIParameter(last_update < 0 ? SystemInfo::MasterVersion() : last_update);
  }
};

}  // namespace Orvane::Net::Api
