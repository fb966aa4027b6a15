#pragma once
#include <functional>

#include "engine/platform/Http.h"

// Sends requests to services outside the game. Set when the game starts; `done` runs once, on the frame
// thread.
struct WebRequest {
  using Done = std::function<void(const engine::HttpReply&)>;
  static inline std::function<void(engine::HttpRequest request, Done done)> send;
};
