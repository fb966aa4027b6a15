#pragma once

#include <map>

#include <cstdint>
#include <string>

#include "server/call/Call.h"

// What a player has done so far, under the names that the trophies ask for.
void count(Call& call, const char* what, std::int64_t times = 1);
void atLeast(Call& call, const char* what, std::int64_t reached);
std::int64_t reachedOf(Call& call, const std::string& what);

// How far the player is in each group of trophies. That is the counter which the group's condition names, or,
// where the rows are to be earned in turn, the number of them that are done.
std::map<std::int64_t, std::int64_t> trophyLevelsOf(Call& call);
bool isOnOffer(const Table::Row& trophy, std::int64_t now);
// Notes the trophies that the player has earned by now.
void findNewTrophies(Call& call);

// Rolls for everything that the table "drops" offers at this place, gives it to the player and returns the
// list of rewards as the game shows it. Luck is added to every chance, in per cent.
Json giveDrops(Call& call, const char* place, double luck = 0);
// The same, told as plain items.
Json giveDroppedItems(Call& call, const std::string& place, double luck = 0);

// One reward of such a list.
Json rewardOf(std::int64_t category, const std::string& item, std::int64_t count);
