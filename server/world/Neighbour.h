#pragma once

#include <cstdint>
#include <vector>

#include "server/world/Store.h"
#include "server/world/Table.h"

// A neighbour is one of the server's own players, so that somebody who plays alone still meets people. Each
// one has a row in the table of players, with a login that nobody knows. What neighbours do is in
// rules/Neighbours.h.
struct Neighbour {
  std::int64_t id, level;
  std::int64_t rises, sleeps;  // hours of the day in Japan; the time awake may span midnight
  double latitude, longitude;  // of the home town

  bool isAwake(std::int64_t time) const {
    const std::int64_t hour = (time / 3600 + 9) % 24;
    return (hour - rises + 24) % 24 < (sleeps - rises + 24) % 24;
  }
};

// Creates or updates the neighbours' rows in the table of players, and returns all neighbours.
std::vector<Neighbour> settleNeighbours(Store& store, const Table& table, std::int64_t now);
