#pragma once

#include <cstdint>
#include <string>

#include "server/Json.h"
#include "server/call/Call.h"
#include "server/world/Store.h"

// What a player owns, in the form in which the game reads it.
Json userInfoOf(Store& store, std::int64_t player);
Json profilOf(Store& store, std::int64_t player);     // as others see it; null for an unknown player
Json ownProfilOf(Store& store, std::int64_t player);  // with the linked accounts
// With what the calling player is to that one: friend, asking, asked.
Json profilSeenBy(Call& call, std::int64_t other);
Json currencyOf(Store& store, std::int64_t player);
Json stepsOf(Store& store, std::int64_t player);
Json monstersOf(Store& store, std::int64_t player, std::int64_t only = 0);
Json decksOf(Store& store, std::int64_t player);
Json selectedDecksOf(Store& store, std::int64_t player);
Json bookOf(Store& store, std::int64_t player, const std::string& only = "");
Json itemsOf(Store& store, std::int64_t player);
Json itemOf(std::int64_t category, const std::string& item, std::int64_t count);
Json trophiesOf(Store& store, std::int64_t player);
Json nestRecordsOf(Store& store, std::int64_t player);

// What the call has changed so far, as the game applies it to its copy.
Json updatesOf(Call& call);

// An empty object where `{}` would be nothing.
inline Json emptyObject() { return Json::object(); }
