#pragma once

#include <cstdint>
#include <string>

#include "server/call/Call.h"

// Gives one of the player's monsters experience and raises its levels. The record tells the game how it was
// before and after.
Json trainMonster(Call& call, std::int64_t monster, std::int64_t exp, std::int64_t skillExp);

// The same for the player; a new level brings more room and some coins. Members "player_exp" and
// "player_level".
Json trainPlayer(Call& call, std::int64_t exp);

// Coins and medals for a monster, told as before and after. The game adds what it is told to its own purse, so
// that is what found room in this one.
Json sell(Call& call, std::int64_t coins, std::int64_t medals);

// A counter that a call has changed.
inline Json beforeAfter(std::int64_t gained, std::int64_t before, std::int64_t after) {
  return {{"get", gained}, {"before", before}, {"after", after}};
}
