#pragma once
#include <exception>
#include <functional>
#include <memory>
#include <optional>

#include "game/base/Engine.h"
#include "game/net/http/OrvHttpManager.h"

namespace Orvane {

// Runs on a worker thread what takes longer than a frame. `work` must own all it uses: when the calling
// routine ends early, `work` still runs on and its result is ignored. What `work` throws, the routine gets.
template <class Result>
Step<Result> onWorker(std::function<Result()> work) {
  Dispatcher& frames = Net::OrvHttpManager::dispatcher();
  const auto result = std::make_shared<std::optional<Result>>();
  const auto failure = std::make_shared<std::exception_ptr>();
  frames.work([&frames, work, result, failure] {
    try {
      frames.post([result, done = work()] { *result = done; });
    } catch (...) {
      frames.post([failure, error = std::current_exception()] { *failure = error; });
    }
  });
  co_await until([&result, &failure] { return *result || *failure; });
  if (*failure) std::rethrow_exception(*failure);
  co_return std::move(**result);
}

}  // namespace Orvane
