#pragma once

#include <cstddef>
#include <cstdint>

#include "server/world/Store.h"

// Deletes once a day, by the world's clock, what no player can see any more, so that the world of as many players
// stops growing. Everybody waits for it: each call of the game does no more than a small portion.
class Sweep {
 public:
  void goOn(Store& store, std::int64_t now);

 private:
  std::size_t next = 0;  // of the rules
  std::int64_t dueAt = 0;
};
