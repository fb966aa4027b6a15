#pragma once
#include <cstdint>
#include <functional>

namespace engine {

// The device's wall clock. The app sets its own source when it runs on virtual time; all other code must take
// the time of day from here, not from the system.
class Clock {
 public:
  using Source = std::function<std::int64_t()>;

  static std::int64_t now();  // milliseconds since 1970, universal time; from any thread
  // An empty source stands for the system's clock. To be called before other threads use the clock.
  static void use(Source source);
};

}  // namespace engine
