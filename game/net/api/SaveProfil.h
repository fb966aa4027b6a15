/*
 * Sends four profile values of the given UserInfo as JSON, without a response type of its own.
 */
#pragma once
#include "game/data/player/UserInfo.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

class SaveProfil : public ApiCall<> {
 public:
  SaveProfil(ApiCallback done, const UserInfo& user)
      : ApiCall(OrvApiInfo::saveProfil, SuccessBy::code, std::move(done)) {
    // These keys belong to the request, so renaming a field of UserInfo must not change them.
    SetRequestParameter(Json()
                            .set("name", user.userName)
                            .set("faviorMonster", user.faviorMonster)
                            .set("profilImage", user.profilImage)
                            .set("profilComment", user.profilComment));
  }
};

}  // namespace Orvane::Net::Api
