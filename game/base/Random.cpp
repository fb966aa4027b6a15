/*
 * Draws every value from one generator, so the order of calls decides what a seed yields.
 */
#include "game/base/Random.h"

#include <algorithm>
#include <random>

namespace Orvane {
namespace {
std::mt19937_64& dice() {
  static std::mt19937_64 generator{std::random_device{}()};
  return generator;
}
}  // namespace

void Random::seed(std::uint64_t seed) { dice().seed(seed); }

int Random::between(int low, int high) {
  if (low > high) std::swap(low, high);
  // 64 bits hold the count even for the full int range.
  const auto count = static_cast<std::uint64_t>(static_cast<std::int64_t>(high) - low + 1);
  return static_cast<int>(low + static_cast<std::int64_t>(dice()() % count));
}

// 24 bits fit a float exactly, so the result cannot round up to 1.
float Random::real() { return static_cast<float>(dice()() >> 40) / static_cast<float>(1 << 24); }

}  // namespace Orvane
