#pragma once
#include "game/net/http/OrvHttpComponent.h"

namespace Orvane::Net {

// One try of a call in the terms of HTTP.
struct OrvHttpCilent {
  static engine::HttpRequest request(const OrvHttpComponent& component);
  // On a worker: unpacks and reads the reply, or finds the code of the failure.
  static void receive(OrvHttpComponent& component, engine::HttpReply reply);
};

}  // namespace Orvane::Net
