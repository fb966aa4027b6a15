#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <utility>

#include "server/Json.h"

// Everything that a call has changed for the calling player, collected while its rule runs. The reply carries
// exactly these changes, so that the game can update its copy of the player's data.
struct Changes {
  std::set<std::int64_t> monsters;
  Json deletedMonsters = Json::array();
  std::set<std::pair<std::int64_t, std::string>> items;  // category and item id
  std::set<std::string> book;                            // monster types
  // Monster types that the player got for the first time.
  std::set<std::string> firstSeen;
  bool teams = false, player = false, currency = false;
  bool progress = false;  // something changed that may earn a trophy
};
