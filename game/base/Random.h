#pragma once
#include <cstdint>

namespace Orvane {

// The game's dice: everything that is drawn by chance on the frame thread comes from here, so that a seed
// repeats a whole evening.
struct Random {
  static void seed(std::uint64_t seed);
  static int between(int low, int high);  // both ends included; the ends may be given in either order
  static float real();                    // from 0 up to, not including, 1
};

}  // namespace Orvane
