#pragma once

#include <cstdint>
#include <vector>

#include "server/call/Call.h"

// What the server's own players (`World::neighbours`) do. Nothing runs for them: where they have been follows
// from the time, and what they have done to a player is made up when that player calls.

bool isNeighbour(const World& world, std::int64_t player);

// The ids of those who are up and about, in an order that belongs to the occasion (a fight's id, say).
std::vector<std::int64_t> neighboursAwake(const Call& call, std::int64_t occasion);

struct Visit {
  std::int64_t player, time, times;  // when last, and how often
  std::int64_t contribution = 0;
};
// The regulars of a portal.
std::vector<Visit> neighboursAt(const Call& call, std::int64_t portal);

// Catches up on what they did since the player's last call: they answer and send friend requests, share
// portals, visit those shared with them, and call for help against bosses. They notice a player only at
// portals, so nobody is pestered before the first check-in.
void meetNeighbours(Call& call);
