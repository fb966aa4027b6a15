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
