#pragma once
#include <memory>

#include "game/base/Engine.h"

namespace Orvane {

// What a callback raises and a step routine waits for. The callback may also run after the routine has ended.
//
//   const Flag closed;
//   notice->setDestroyCallback(closed.raise());
//   co_await closed.raised();
class Flag {
 public:
  Flag() = default;
  auto raise() const {
    return [up = up_](auto&&...) { *up = true; };
  }
  bool isRaised() const { return *up_; }
  auto raised() const {
    return until([up = up_.get()] { return *up; });
  }

 private:
  std::shared_ptr<bool> up_ = std::make_shared<bool>(false);
};

}  // namespace Orvane
