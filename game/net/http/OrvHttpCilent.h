#pragma once
#include "game/net/http/OrvHttpComponent.h"

namespace Orvane::Net {

// Translates one attempt of a call into an HTTP request, and the HTTP reply back.
struct OrvHttpCilent {
  static engine::HttpRequest request(const OrvHttpComponent& component);
  // Runs on the HTTP thread. Unpacks and reads the reply, or stores the error code of the failure.
  static void receive(OrvHttpComponent& component, engine::HttpReply reply);
};

}  // namespace Orvane::Net
