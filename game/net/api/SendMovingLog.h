#pragma once
#include <fmt/format.h>

#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct SendMovingLogResponse : OrvApiBase::APIResponseBase {
  std::int64_t user_id = 0;
};

// Logs the player's place. The game does not use it at present.
class SendMovingLog : public ApiCall<SendMovingLogResponse> {
 public:
  SendMovingLog(ApiCallback done, double latitude, double longitude)
      : ApiCall(OrvApiInfo::sendMovingLog, SuccessBy::reading, std::move(done)) {
    addURIParameter(fmt::format("@{:.15g},{:.15g}", latitude, longitude));
    addURIParameter("moving");
  }

 private:
  void read(const BaseResponse& reply) override { response.user_id = reply.ApiResponse["user_id"].whole(); }
};

}  // namespace Orvane::Net::Api
