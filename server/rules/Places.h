#pragma once

#include <cstdint>
#include <string>

#include "server/call/Call.h"

namespace Landscape {
struct Portal;
}

// A portal as the rules see it, whether the country has it or a table names it.
struct Place {
  std::int64_t id;
  std::string name;
  double latitude, longitude;
  int theme, level, element;
  int region = 1;  // 1 to 5: which wild monsters live around it
  int prefectureId = 0;
  std::string prefecture{}, city{}, address{}, notice{};
  std::int64_t functions = 0;  // flags
  std::string functionInfo = "{}";
  bool occupied = false;  // the player has defeated its guardian
};

// Refuses the call when there is no such portal.
Place placeOf(Call& call, std::int64_t portal);
Place placeOf(Call& call, const Landscape::Portal& portal);

// What never changes about it, and what does for this player.
Json portalInfoOf(const Place& place);
Json portalStatOf(Call& call, const Place& place);

// What a player has done for a portal, the title that this has earned there, and what that gives.
struct Standing {
  std::int64_t checkIns = 0, contribution = 0, title = 0;
  std::int64_t minutesSaved = 0;   // until the next check-in
  std::int64_t extraCheckIns = 0;  // that each one counts for
  double luck = 0;                 // for what its bosses drop
};
Standing standingOf(Call& call, std::int64_t player, std::int64_t portal);

// Experience for what is done at portals. Members "portal_access_level_exp" and "portal_access_level".
Json trainAccess(Call& call, std::int64_t exp);
