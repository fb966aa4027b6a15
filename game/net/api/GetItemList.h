#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetItemListResponse : OrvApiBase::APIResponseBase {
  std::vector<UserItemInfo::Stack> items;
};

class GetItemList : public ApiCall<GetItemListResponse> {
 public:
  explicit GetItemList(ApiCallback done)
      : ApiCall(OrvApiInfo::getItemList, SuccessBy::reading, std::move(done)) {
    addURIParameter("list");
  }

 private:
  void read(const BaseResponse& reply) override {
    response.items =
        UserData::convertUserItemFromAPI(reply.getResponseNotNull<std::vector<UserData::UserItems>>("items"));
  }
};

}  // namespace Orvane::Net::Api
