#pragma once

#include <cstdint>
#include <string>

#include "server/api/Call.h"

// What a new account starts with, as the table "newcomer" says.
void grantNewcomer(Call& call, std::int64_t player);

// Puts a monster of this kind into the box and into the book, and returns its row.
std::int64_t grantMonster(Call& call, std::int64_t player, const std::string& type, std::int64_t level = 1);

// Adds to coins, diamonds, medals or a stack of items, whichever the category names.
void grantItem(Store& store, std::int64_t player, std::int64_t category, const std::string& item,
               std::int64_t count);

namespace ItemCategory {
inline constexpr int coins = 1, diamonds = 2, monster = 100;
}
