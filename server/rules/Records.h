#pragma once

#include <cstdint>
#include <string>

#include "server/Json.h"
#include "server/call/Call.h"
#include "server/world/Store.h"

// What a player owns, in the form that the game reads.
Json userInfoOf(Store& store, std::int64_t player);
Json profilOf(Store& store, std::int64_t player);     // as others see it; null for an unknown player
Json ownProfilOf(Store& store, std::int64_t player);  // with the linked accounts
// Includes whether the calling player and the other one are friends or have sent each other a request.
Json profilSeenBy(Call& call, std::int64_t other);
Json currencyOf(Store& store, std::int64_t player);
std::int64_t monsterPointsOf(Call& call);
Json stepsOf(Store& store, std::int64_t player);
Json monstersOf(Store& store, std::int64_t player, std::int64_t only = 0);
Json decksOf(Store& store, std::int64_t player);
Json selectedDecksOf(Store& store, std::int64_t player);
Json bookOf(Store& store, std::int64_t player, const std::string& only = "");
Json itemsOf(Store& store, std::int64_t player);
Json itemOf(const Item& item, std::int64_t count);
Json trophiesOf(Store& store, std::int64_t player);
Json nestRecordsOf(Store& store, std::int64_t player);

// Everything that the call has changed so far, so that the game can update its copy.
Json updatesOf(Call& call);

// The record of a number that a call has changed.
inline Json beforeAfter(std::int64_t gained, std::int64_t before, std::int64_t after) {
  return {{"get", gained}, {"before", before}, {"after", after}};
}

// Needed because `{}` would make a null value, not an empty object.
inline Json emptyObject() { return Json::object(); }
