#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <utility>

#include "server/Json.h"

// What a call has changed of the calling player's belongings, gathered while it is carried out. Replies that
// change the player tell exactly this, so that the game can bring its copy up to date.
struct Changes {
  std::set<std::int64_t> monsters;
  Json deletedMonsters = Json::array();
  std::set<std::pair<std::int64_t, std::string>> items;  // category and id
  std::set<std::string> book;                            // kinds of monsters
  std::set<std::string> firstSeen;                       // kinds that the player had never had before
  bool teams = false, player = false, currency = false;
  bool progress = false;  // something that a trophy may ask for
};
