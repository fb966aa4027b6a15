/*
 * Tells the time in milliseconds since 1970, from a replaceable source or, without one, the
 * system's clock.
 */
#include "engine/platform/Clock.h"

#include <chrono>

namespace engine {
namespace {
Clock::Source source;
}

std::int64_t Clock::now() {
  if (source) return source();
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

void Clock::use(Source other) { source = std::move(other); }

}  // namespace engine
