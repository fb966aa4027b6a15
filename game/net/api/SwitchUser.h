/*
 * Sends the id and password of an existing account together with a uuid, and opens the session
 * with the user id and token of the reply.
 */
#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/OrvApiStats.h"

namespace Orvane::Net::Api {

struct SwitchUserResponse : OrvApiBase::APIResponseBase {
  std::string uuid;
  std::int64_t user_id = 0;
  std::string token;
  UserData::UserProfilData profil;
  std::vector<std::string> encoded_user_id;
  FIELDS(uuid, user_id, token, profil, encoded_user_id)
};

// Moves an account to this device and logs in.
class SwitchUser : public ApiCall<SwitchUserResponse> {
 public:
  SwitchUser(ApiCallback done, const std::string& uuid, std::int64_t user_id, const std::string& password)
      : ApiCall(OrvApiInfo::switchUser, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(user_id);
    addURIParameter("switch");
    // getTRID can be unset, so it is tested before it is called.
    SetRequestParameter(Json()
                            .set("uuid", uuid)
                            .set("switch_user_id", user_id)
                            .set("password", password)
                            .set("TRID", OrvApiHost::getTRID ? OrvApiHost::getTRID() : ""));
  }

 private:
  // The session is opened before report(), so that whatever report() sets off finds the new user
  // logged in. Without success, open is skipped and report() still runs.
  void onCompleteCallback() override {
    if (response.success) OrvApiStats::open(response.user_id, response.token, response.encoded_user_id);
    report();
  }
};

}  // namespace Orvane::Net::Api
