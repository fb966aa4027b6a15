#pragma once
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

// Asks for nothing but the server events that come with every answer.
class CheckBadge : public ApiCall<> {
 public:
  explicit CheckBadge(ApiCallback done) : ApiCall(OrvApiInfo::checkBadge, SuccessBy::code, std::move(done)) {}
};

}  // namespace Orvane::Net::Api
