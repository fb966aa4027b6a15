#pragma once
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct LoadOptionResponse : OrvApiBase::APIResponseBase {
  int se_volume = 0, bg_volume = 0;  // per cent
  bool se_state = false, bg_state = false, push_onoff = false, share_auto = false;
  FIELDS(se_volume, se_state, bg_volume, bg_state, push_onoff, share_auto)
};

// Loads the player's options from the server. The game does not use it at present.
class LoadOption : public ApiCall<LoadOptionResponse> {
 public:
  explicit LoadOption(ApiCallback done)
      : ApiCall(OrvApiInfo::loadOption, SuccessBy::codeAndReading, std::move(done)) {}

 private:
  void onCompleteCallback() override;
};

}  // namespace Orvane::Net::Api
