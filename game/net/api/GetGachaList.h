#pragma once
#include "game/net/api/GachaData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

// Both maps are keyed by gacha group; the gachas of a group share one machine on the screen.
struct GetGachaListResponse : OrvApiBase::APIResponseBase {
  engine::OrderedMap<int, std::vector<GachaInfo>> gachas;
  engine::OrderedMap<int, GachaData::GachaRates> gacha_rates;
  FIELDS_AS("gacha_list, gacha_rates", gachas, gacha_rates)
};

// The open gachas with their odds.
class GetGachaList : public ApiCall<GetGachaListResponse> {
 public:
  explicit GetGachaList(ApiCallback done)
      : ApiCall(OrvApiInfo::getGachaList, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("list");
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    if (!reply.ApiResponse["gacha_list"].isObject() || !reply.ApiResponse["gacha_rates"].isObject())
      throw engine::JsonError("the gachas or their rates are missing");
  }
};

}  // namespace Orvane::Net::Api
