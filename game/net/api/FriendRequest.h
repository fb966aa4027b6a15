#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct FriendRequestResponse : OrvApiBase::APIResponseBase {
  std::vector<UserData::UserProfilData> profils;
  FIELDS(profils)
};

// Requests, accepts, refuses, cancels or ends a friendship.
class FriendRequest : public ApiCall<FriendRequestResponse> {
 public:
  enum class FriendRequestCommand { request, accept, refuse, cancel, remove };

  FriendRequest(ApiCallback done, FriendRequestCommand command, std::int64_t target_user_id)
      : ApiCall(OrvApiInfo::friendAction, SuccessBy::codeAndReading, std::move(done)) {
    constexpr const char* words[] = {"request", "accept", "refuse", "cancel", "remove"};
    addURIParameter(target_user_id);
    addURIParameter(words[static_cast<int>(command)]);
  }
};

}  // namespace Orvane::Net::Api
