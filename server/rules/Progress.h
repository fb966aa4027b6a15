#pragma once

#include <cstdint>
#include <string>

#include "server/api/Call.h"

// What a player has done so far, under the names that the trophies ask for.
void count(Call& call, const char* what, std::int64_t times = 1);
void atLeast(Call& call, const char* what, std::int64_t reached);
std::int64_t reachedOf(Call& call, const std::string& what);

// Notes the trophies that the player has earned by now.
void findNewTrophies(Call& call);

// Rolls for everything that the table "drops" offers at this place, gives it to the player and returns the
// list of rewards as the game shows it.
Json giveDrops(Call& call, const char* place);

// One reward of such a list.
Json rewardOf(std::int64_t category, const std::string& item, std::int64_t count);
