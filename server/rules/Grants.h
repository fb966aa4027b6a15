#pragma once

#include <cstdint>
#include <string>

#include "server/call/Call.h"

// Giving and taking, for all rules alike. Each notes what it does in the call's changes.

namespace ItemCategory {
inline constexpr int coins = 1, diamonds = 2, crystal = 5, stamina = 10, heal = 17, coupon = 22, set = 32,
                     passiveSkill = 50, monster = 100, other = 101;
}

// Medals come and go as this item of the category "other", but are kept as a currency.
inline constexpr const char* medalItem = "6";

// What a new account starts with, as the table "newcomer" says.
void grantNewcomer(Call& call);

// Adds teams until the player has so many. A new one holds the favourite monster, else the oldest.
void grantTeams(Call& call, std::int64_t count);

// A player has one monster of a kind: another one makes the first stronger ("eaten"), or is sold when that
// one is grown up. A new one goes to the presents when the box is full ("via_present"). The record tells what
// happened as the game's results show it; only what really came into the box has a `monster_id`.
Json giveMonster(Call& call, const std::string& type, std::int64_t level = 1);
bool hasRoomFor(Call& call, const std::string& monster);

// Adds to coins, diamonds, medals or a stack of items. Nobody holds more of an item than its table says; the
// rest goes to the presents.
void giveItem(Call& call, std::int64_t category, const std::string& item, std::int64_t count);

// How much of it the player holds, and how much more may come.
std::int64_t countOf(Call& call, std::int64_t category, const std::string& item);
std::int64_t roomFor(Call& call, std::int64_t category, const std::string& item);

// Takes it away, or leaves everything as it is and says no when there is too little.
bool takeItem(Call& call, std::int64_t category, const std::string& item, std::int64_t count);

void sendPresent(Store& store, std::int64_t player, std::int64_t category, const std::string& item,
                 std::int64_t count, const std::string& message, std::int64_t now);
