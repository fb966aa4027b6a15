#pragma once

#include <map>

#include <cstdint>
#include <string>

#include "server/call/Call.h"

// Counters of what a player has done so far. Trophies refer to them by name.
void count(Call& call, const char* what, std::int64_t times = 1);
void atLeast(Call& call, const char* what, std::int64_t reached);
std::int64_t reachedOf(Call& call, const std::string& what);

// How far the player is in each group of trophies. Normally this is the value of the counter that the group's
// condition names. In groups whose trophies are earned one after the other, it is the number of trophies
// earned.
std::map<std::int64_t, std::int64_t> trophyLevelsOf(Call& call);
bool isOnOffer(const Table::Row& trophy, std::int64_t now);
// Stores the trophies that the player has earned by now.
void findNewTrophies(Call& call);

// Rolls the dice for every row of the table "drops" with this place, gives the results to the player, and
// returns them in the form of the game's reward lists. `luck` is added to every chance, in percent.
Json giveDrops(Call& call, const char* place, double luck = 0);
// Like giveDrops(), but returns plain items.
Json giveDroppedItems(Call& call, const std::string& place, double luck = 0);

// One entry of a reward list.
Json rewardOf(const Item& item, std::int64_t count);
