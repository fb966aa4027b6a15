#pragma once
#include <cstdint>
#include <functional>

namespace engine {

// The device's wall clock. The app puts a source of its own in place when it runs on virtual time;
// nothing else may ask the system for the time of day.
class Clock {
 public:
  using Source = std::function<std::int64_t()>;

  static std::int64_t now();  // milliseconds since 1970, universal time; from any thread
  // An empty source means the system's clock. Set before other threads ask.
  static void use(Source source);
};

}  // namespace engine
