#pragma once
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/OrvApiStats.h"
#include "game/net/api/SendLog.h"

namespace Orvane::Net::Api {

struct DoLoginResponse : OrvApiBase::APIResponseBase {
  std::int64_t user_id = 0;
  std::string token;
  std::vector<std::string> encoded_user_id;
  FIELDS(user_id, token, encoded_user_id)
};

// Opens a session for the account that this device holds.
class DoLogin : public ApiCall<DoLoginResponse> {
 public:
  DoLogin(ApiCallback done, const std::string& uuid)
      : ApiCall(OrvApiInfo::login, SuccessBy::codeAndReading, std::move(done)) {
    if (OrvApiStats::play_start == -1) ActionLog::Send("RESUME");
    SetRequestParameter(Json().set("UUID", uuid));
  }

 private:
  void onCompleteCallback() override {
    if (response.success)
      OrvApiStats::open(response.user_id, response.token, response.encoded_user_id);
    else if (response.errorcode == ErrorCode::OK)
      OrvApiStats::clear();
    report();
  }
  void onErrorCallback() override {
    OrvApiStats::clear();
    report();
  }
};

}  // namespace Orvane::Net::Api
