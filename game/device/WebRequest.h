#pragma once
#include <functional>

#include "engine/platform/Http.h"

// Calls to services outside the game. Set when the game starts; the answer comes once, on the frame thread.
struct WebRequest {
  using Done = std::function<void(const engine::HttpReply&)>;
  static inline std::function<void(engine::HttpRequest request, Done done)> send;
};
