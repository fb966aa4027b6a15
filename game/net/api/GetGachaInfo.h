#pragma once
#include "game/net/api/GachaData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetGachaInfoResponse : OrvApiBase::APIResponseBase {
  GachaData::GachaBoxInfo gacha_box_info;
  FIELDS_AS("gacha_info", gacha_box_info)
};

// The prizes that are left in a box gacha.
class GetGachaInfo : public ApiCall<GetGachaInfoResponse> {
 public:
  GetGachaInfo(ApiCallback done, int gacha_id)
      : ApiCall(OrvApiInfo::getGachaInfo, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(gacha_id);
  }
};

}  // namespace Orvane::Net::Api
