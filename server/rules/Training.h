#pragma once

#include <cstdint>
#include <string>

#include "server/call/Call.h"

// Gives a monster of the player experience and raises its levels. The returned record holds the values before
// and after.
Json trainMonster(Call& call, std::int64_t monster, std::int64_t exp, std::int64_t skillExp);

// Gives the player experience. A new level brings more room and some coins. Returns the members "player_exp"
// and "player_level".
Json trainPlayer(Call& call, std::int64_t exp);

// Gives coins and medals for a sold monster and returns the amounts before and after. Only what fitted the
// player's limits is reported, because the game adds these numbers to its own copy.
Json sell(Call& call, std::int64_t coins, std::int64_t medals);

// The record of a number that a call has changed.
inline Json beforeAfter(std::int64_t gained, std::int64_t before, std::int64_t after) {
  return {{"get", gained}, {"before", before}, {"after", after}};
}
