/*
 * Sends userStep of the given UserGameInfo as JSON under the key "steps", with "steps" added to
 * the path as well.
 */
#pragma once
#include "game/data/player/UserGameInfo.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

class SaveSteps : public ApiCall<> {
 public:
  SaveSteps(ApiCallback done, const UserGameInfo& user)
      : ApiCall(OrvApiInfo::saveSteps, SuccessBy::code, std::move(done)) {
    addURIParameter("steps");
    SetRequestParameter(Json().set("steps", engine::toJson(user.userStep)));
  }
};

}  // namespace Orvane::Net::Api
