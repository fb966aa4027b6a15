#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "game/base/Engine.h"
#include "game/net/http/OrvHttpManager.h"

namespace Orvane {

// Has another thread do what takes longer than a frame. When the routine ends before it, the work goes on
// unheard: it must own all that it uses.
template <class Result>
Step<Result> onWorker(std::function<Result()> work) {
  Dispatcher& frames = Net::OrvHttpManager::dispatcher();
  const auto result = std::make_shared<std::optional<Result>>();
  frames.work([&frames, work, result] { frames.post([result, done = work()] { *result = done; }); });
  co_await until([&result] { return result->has_value(); });
  co_return std::move(**result);
}

}  // namespace Orvane
