/*
 * Sends the outside account's type and id together with friend ids and the forced flag, then keeps
 * the user_id of the reply.
 */
#pragma once
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct SetRelationIDResponse : OrvApiBase::APIResponseBase {
  std::int64_t user_id = 0;
  FIELDS(user_id)
};

// Links an outside account with the player; an empty id removes the link.
class SetRelationID : public ApiCall<SetRelationIDResponse> {
 public:
  SetRelationID(ApiCallback done, const std::string& relationType, const std::string& relationID,
                const std::vector<std::string>& friendIDs, bool forced)
      : ApiCall(OrvApiInfo::setRelatoinID, SuccessBy::reading, std::move(done)) {
    SetRequestParameter(Json()
                            .set("relation_id_type", relationType)
                            .set("relation_id", relationID)
                            .set("forced", forced)
                            .set("relation_friend_ids", engine::toJson(friendIDs)));
  }

 private:
  // Takes user_id straight from the JSON instead of running ApiCall::read, so a field added to the
  // response has to be read here as well.
  void read(const BaseResponse& reply) override { response.user_id = reply.ApiResponse["user_id"].whole(); }
};

}  // namespace Orvane::Net::Api
