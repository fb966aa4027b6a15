#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct GetBlockListResponse : OrvApiBase::APIResponseBase {
  std::vector<UserData::UserProfilData> blocks;
};

// The players whom this player has blocked. The game does not use it at present.
class GetBlockList : public ApiCall<GetBlockListResponse> {
 public:
  explicit GetBlockList(ApiCallback done)
      : ApiCall(OrvApiInfo::getBlockList, SuccessBy::reading, std::move(done)) {}

 private:
  void read(const BaseResponse& reply) override {
    if (!reply.ApiResponse["blocks"].isList()) throw engine::JsonError("the blocks are missing");
    engine::fromJson(reply.ApiResponse["blocks"], response.blocks);
  }
};

}  // namespace Orvane::Net::Api
