#pragma once

#include <cstdint>
#include <vector>

#include "server/world/Store.h"
#include "server/world/Table.h"

// One of the server's own players, so that somebody who plays alone meets people all the same. Each has a
// row among the players, with a login that nobody knows. What they do is in rules/Neighbours.h.
struct Neighbour {
  std::int64_t id, level;
  std::int64_t rises, sleeps;  // hours of the day in Japan; the waking time may span midnight
  double latitude, longitude;  // of the home town

  bool isAwake(std::int64_t time) const {
    const std::int64_t hour = (time / 3600 + 9) % 24;
    return (hour - rises + 24) % 24 < (sleeps - rises + 24) % 24;
  }
};

// Brings their rows up to date with the table.
std::vector<Neighbour> settleNeighbours(Store& store, const Table& table, std::int64_t now);
