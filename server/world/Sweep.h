#pragma once

#include <cstddef>
#include <cstdint>

#include "server/world/Clock.h"
#include "server/world/Store.h"

// A boss fight and its rewards can be seen for so long after its end. Then the sweep deletes it.
constexpr std::int64_t fightsShown = 3 * day;

// Deletes once a day, by the world's clock, what no player can see any more, so that a world with a constant
// number of players stops growing. Each call of the game deletes only a small portion, because all other
// calls wait meanwhile.
class Sweep {
 public:
  void goOn(Store& store, std::int64_t now);

 private:
  std::size_t next_ = 0;  // index of the next rule
  std::int64_t dueAt_ = 0;
};
