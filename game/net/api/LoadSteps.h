#pragma once
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct LoadStepsResponse : OrvApiBase::APIResponseBase {
  engine::OrderedMap<std::string, int> steps;
  FIELDS_AS("user_steps", steps)
};

// The player's progress in the tutorial and with other first-time events.
class LoadSteps : public ApiCall<LoadStepsResponse> {
 public:
  explicit LoadSteps(ApiCallback done)
      : ApiCall(OrvApiInfo::loadSteps, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("steps");
  }
};

}  // namespace Orvane::Net::Api
