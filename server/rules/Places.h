#pragma once

#include <cstdint>
#include <string>

#include "server/call/Call.h"

namespace Landscape {
struct Portal;
}

// A portal as the rules see it, whether it comes from the generated country or from a table.
struct Place {
  std::int64_t id;
  std::string name;
  double latitude, longitude;
  int theme, level, element;
  int region = 1;  // 1 to 5: determines which wild monsters live around the portal
  int prefectureId = 0;
  std::string prefecture{}, city{}, address{}, notice{};
  std::int64_t functions = 0;  // flags
  std::string functionInfo = "{}";
  bool occupied = false;  // the player has defeated the portal's guardian
};

// Refuses the call when there is no such portal.
Place placeOf(Call& call, std::int64_t portal);
Place placeOf(Call& call, const Landscape::Portal& portal);

// The portal's constant data, and its present state for the calling player.
Json portalInfoOf(const Place& place);
Json portalStatOf(Call& call, const Place& place);

// What a player has done at a portal, the title earned by that, and the title's advantages.
struct Standing {
  std::int64_t checkIns = 0, contribution = 0, title = 0;
  std::int64_t minutesSaved = 0;   // of the waiting time until the next check-in
  std::int64_t extraCheckIns = 0;  // how many more check-ins each one counts as
  double luck = 0;                 // added to the chances of the portal's boss drops, in percent
};
Standing standingOf(Call& call, std::int64_t player, std::int64_t portal);

// Adds portal experience. Returns the members "portal_access_level_exp" and "portal_access_level".
Json trainAccess(Call& call, std::int64_t exp);
