#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct BlockRequestResponse : OrvApiBase::APIResponseBase {
  UserData::UserProfilData profil;
};

// Blocks or unblocks another player. The game does not use it at present.
class BlockRequest : public ApiCall<BlockRequestResponse> {
 public:
  enum class BlockRequestCommand { block, unblock };

  BlockRequest(ApiCallback done, BlockRequestCommand command, std::int64_t target_user_id)
      : ApiCall(OrvApiInfo::blockAction, SuccessBy::reading, std::move(done)) {
    addURIParameter(target_user_id);
    addURIParameter(command == BlockRequestCommand::block ? "block" : "unblock");
  }

 private:
  void read(const BaseResponse& reply) override {
    const Json& data = reply.ApiResponse;
    if (data.find("error") && data["error"].truth() && data["code"].whole() >= -3 &&
        data["code"].whole() <= 0)
      throw engine::JsonError("refused with code " + data["code"].dump());
    if (!data["profil"].isObject()) throw engine::JsonError("the profile is missing");
    engine::fromJson(data["profil"], response.profil);
  }
};

}  // namespace Orvane::Net::Api
