#pragma once

#include <cstdint>
#include <string>

#include "server/api/Call.h"

// A portal as the rules see it, whether the country has it or a table names it.
struct Place {
  std::int64_t id;
  std::string name;
  double latitude, longitude;
  int theme, level, element;
  std::int64_t functions = 0;  // flags
  std::string functionInfo = "{}";
};

// Refuses the call when there is no such portal.
Place placeOf(Call& call, std::int64_t portal);

// What never changes about it, and what does for this player.
Json portalInfoOf(const Place& place);
Json portalStatOf(Call& call, const Place& place);

// Experience for what is done at portals. Members "portal_access_level_exp" and "portal_access_level".
Json trainAccess(Call& call, std::int64_t exp);
