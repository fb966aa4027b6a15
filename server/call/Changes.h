#pragma once

#include <compare>
#include <cstdint>
#include <set>
#include <string>

#include "server/Json.h"

// An item as the tables name it: its id, and the category that goes with it.
struct Item {
  std::int64_t category;
  std::string id;
  friend auto operator<=>(const Item&, const Item&) = default;
};

// Everything that a call has changed for the calling player, collected while its rule runs. The reply carries
// exactly these changes, so that the game can update its copy of the player's data.
struct Changes {
  std::set<std::int64_t> monsters;
  Json deletedMonsters = Json::array();
  std::set<Item> items;
  std::set<std::string> book;  // monster types
  // Monster types that the player got for the first time.
  std::set<std::string> firstSeen;
  bool teams = false, player = false, currency = false;
  bool progress = false;  // something changed that may earn a trophy
};
