#pragma once

#include <cstdint>
#include <vector>

#include "server/call/Call.h"

// The server's own players (`World::neighbours`). Nothing runs for them between calls: where they have been
// follows from the time, and what they did for a player is decided when that player sends a call.

bool isNeighbour(const World& world, std::int64_t player);

// The ids of the neighbours who are awake, in an order that depends on the occasion, for example a fight's
// id.
std::vector<std::int64_t> neighboursAwake(const Call& call, std::int64_t occasion);

struct Visit {
  std::int64_t player, time, times;  // time of the last visit, and number of visits
  std::int64_t contribution = 0;
};
// The neighbours who regularly visit a portal.
std::vector<Visit> neighboursAt(const Call& call, std::int64_t portal);

// Carries out what the neighbours did since the player's last call: they answer and send friend requests,
// share portals, and call for help against bosses. Requests and calls for help only begin after the player's
// first check-in.
void meetNeighbours(Call& call);
