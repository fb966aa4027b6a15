#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct CheckUserResponse : OrvApiBase::APIResponseBase {
  UserData::UserProfilData profil;
  FIELDS(profil)
};

// Looks up another player.
class CheckUser : public ApiCall<CheckUserResponse> {
 public:
  CheckUser(ApiCallback done, std::int64_t user_id)
      : ApiCall(OrvApiInfo::checkUser, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(user_id);
  }
};

}  // namespace Orvane::Net::Api
