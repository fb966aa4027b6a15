#pragma once
#include "game/data/master/GachaMasters.h"
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetGachaRecordResponse : OrvApiBase::APIResponseBase {
  struct GachaResult {
    std::int64_t gachaed_date = 0;
    GachaInfo gacha_info;
    std::vector<UserData::UserMonster> get_monsters;
    FIELDS(gachaed_date, gacha_info, get_monsters)
  };
  std::vector<GachaResult> results;
  FIELDS(results)
};

// The player's last draws, the latest first. The game does not use it at present.
class GetGachaRecord : public ApiCall<GetGachaRecordResponse> {
 public:
  using GachaResult = Response::GachaResult;
  explicit GetGachaRecord(ApiCallback done)
      : ApiCall(OrvApiInfo::getGachaRecord, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("records");
  }
};

}  // namespace Orvane::Net::Api
