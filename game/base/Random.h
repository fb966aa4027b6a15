#pragma once
#include <cstdint>

namespace Orvane {

// The game's random numbers. Everything on the frame thread that happens by chance uses them, so that the
// same seed repeats a whole evening.
struct Random {
  static void seed(std::uint64_t seed);
  static int between(int low, int high);  // both ends included; the ends may be given in either order
  static float real();                    // from 0 up to, not including, 1
};

}  // namespace Orvane
