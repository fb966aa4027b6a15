#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct UseItemResponse : OrvApiBase::APIResponseBase {
  UserItem item;                 // what is left of the stack; empty when the reply has none
  std::vector<int> returns_int;  // for food: the stamina before and after
  FIELDS(returns_int)
};

// Uses up items; their effect is carried out by the game.
class UseItem : public ApiCall<UseItemResponse> {
 public:
  UseItem(ApiCallback done, const std::string& item_id, int use_num)
      : ApiCall(OrvApiInfo::useItem, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(item_id);
    SetRequestParameter(Json().set("use_num", use_num));
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    response.item = UserData::convertUserItemFromAPI(reply.getResponseNotNull<UserData::UserItems>("item"));
  }
};

}  // namespace Orvane::Net::Api
