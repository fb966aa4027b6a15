#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "game/base/Engine.h"
#include "game/net/http/OrvHttpManager.h"

namespace Orvane {

// Runs on a worker thread what takes longer than a frame. `work` must own all it uses: when the calling
// routine ends early, `work` still runs on and its result is ignored.
template <class Result>
Step<Result> onWorker(std::function<Result()> work) {
  Dispatcher& frames = Net::OrvHttpManager::dispatcher();
  const auto result = std::make_shared<std::optional<Result>>();
  frames.work([&frames, work, result] { frames.post([result, done = work()] { *result = done; }); });
  co_await until([&result] { return result->has_value(); });
  co_return std::move(**result);
}

}  // namespace Orvane
