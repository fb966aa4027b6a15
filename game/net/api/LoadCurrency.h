/*
 * Loads the player's currency, money and medals; success needs both an errorcode of OK and data
 * that can be read.
 */
#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct LoadCurrencyResponse : OrvApiBase::APIResponseBase {
  UserData::CurrencyInfo currency;
  int money = 0, medal = 0;
  FIELDS(currency, money, medal)
};

class LoadCurrency : public ApiCall<LoadCurrencyResponse> {
 public:
  explicit LoadCurrency(ApiCallback done)
      : ApiCall(OrvApiInfo::loadCurrency, SuccessBy::codeAndReading, std::move(done)) {}
};

}  // namespace Orvane::Net::Api
