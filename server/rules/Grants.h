#pragma once

#include <cstdint>
#include <string>

#include "server/api/Call.h"

// Giving and taking, for all rules alike. Each notes what it does in the call's changes.

namespace ItemCategory {
inline constexpr int coins = 1, diamonds = 2, passiveSkill = 50, monster = 100;
}

// What a new account starts with, as the table "newcomer" says.
void grantNewcomer(Call& call);

// The record of the monster as the game's results show it: `via_present` when the box was full and it went to
// the presents instead, `is_new` when the player never had one.
Json giveMonster(Call& call, const std::string& type, std::int64_t level = 1);
bool isBoxFull(Call& call);

// Adds to coins, diamonds or a stack of items. Nobody holds more of an item than its table says.
void giveItem(Call& call, std::int64_t category, const std::string& item, std::int64_t count);

// How much of it the player holds, and how much more may come.
std::int64_t countOf(Call& call, std::int64_t category, const std::string& item);
std::int64_t roomFor(Call& call, std::int64_t category, const std::string& item);

// Takes it away, or leaves everything as it is and says no when there is too little.
bool takeItem(Call& call, std::int64_t category, const std::string& item, std::int64_t count);
bool takeMedals(Call& call, std::int64_t count);

void sendPresent(Store& store, std::int64_t player, std::int64_t category, const std::string& item,
                 std::int64_t count, const std::string& message, std::int64_t now);
