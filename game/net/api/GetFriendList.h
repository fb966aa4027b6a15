#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetFriendListResponse : OrvApiBase::APIResponseBase {
  int friends_max = 0, friend_counts = 0;
  std::vector<UserData::UserProfilData> friends;
  std::vector<UserData::UserProfilData> requests, requested;  // sent by the player; received by the player
  FIELDS(friends_max, friend_counts, friends, requests, requested)
};

class GetFriendList : public ApiCall<GetFriendListResponse> {
 public:
  // Bits that can be combined.
  enum TargetList { Counts = 0, Friends = 1, Requests = 2, Requested = 4, All = 7 };

  // A `count` of 0 asks for the whole lists.
  GetFriendList(ApiCallback done, int target_list, int count = 0, int page = 1)
      : ApiCall(OrvApiInfo::getFriendList, SuccessBy::reading, std::move(done)) {
    SetRequestParameter(Json().set("target_list", target_list).set("count", count).set("page", page));
  }

 private:
  // Lists that can't be read count as empty.
  void read(const BaseResponse& reply) override {
    try {
      ApiCall::read(reply);
    } catch (const engine::JsonError&) {
      response.friends = response.requests = response.requested = {};
    }
  }
};

}  // namespace Orvane::Net::Api
