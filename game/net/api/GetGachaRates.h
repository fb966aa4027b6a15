#pragma once
#include "game/net/api/GachaData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetGachaRatesResponse : OrvApiBase::APIResponseBase {
  GachaData::GachaRates gachaRates;
};

// The odds of one gacha. The game does not use it at present.
class GetGachaRates : public ApiCall<GetGachaRatesResponse> {
 public:
  GetGachaRates(ApiCallback done, int gacha_id)
      : ApiCall(OrvApiInfo::getGachaRates, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("rates");
    addURIParameter(gacha_id);
  }

 private:
  void read(const BaseResponse& reply) override {
    const Json& rates = reply.ApiResponse["gacha_rates"];
    if (!rates.isObject()) throw engine::JsonError("the rates are missing");
    engine::fromJson(rates, response.gachaRates);
  }
};

}  // namespace Orvane::Net::Api
