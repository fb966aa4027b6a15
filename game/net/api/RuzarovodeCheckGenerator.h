#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct RuzarovodeCheckGeneratorResponse : OrvApiBase::APIResponseBase {
  std::vector<UserItemInfo::Stack> itemlist;
  int monp = 0, cost = 0;
  FIELDS(monp, cost)
};

// The prizes of a portal's generator, its cost in monster points, and the points that the player has.
class RuzarovodeCheckGenerator : public ApiCall<RuzarovodeCheckGeneratorResponse> {
 public:
  RuzarovodeCheckGenerator(ApiCallback done, std::int64_t portal_id)
      : ApiCall(OrvApiInfo::RuzarovodeCheckGenerator, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(portal_id);
    addURIParameter("check_generator");
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    response.itemlist = UserData::convertUserItemFromAPI(
        reply.getResponseNotNull<std::vector<UserData::UserItems>>("itemlist"));
  }
};

}  // namespace Orvane::Net::Api
