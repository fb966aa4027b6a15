#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

#include "server/Json.h"
#include "server/call/Codes.h"
#include "server/world/World.h"

// What every reply tells the game besides its answer: badges, news, and whether it may go on playing. Each
// reply replaces all that an earlier one said, so each carries everything. Values are whole numbers as text;
// a notice with the value 0 would still light its badge, so it is left out.
class Notices {
 public:
  // The file, if any, holds what the people who run the server announce: a line "KEY<tab>value<tab>text"
  // each. It is read on each call, so that a maintenance begins without a restart.
  explicit Notices(std::filesystem::path announcements);

  // `player` is 0 before login; `masterVersion` is that of the tables the game has, 0 when it has none yet.
  Json of(World& world, std::int64_t player, std::int64_t masterVersion) const;

  // The code with which calls are refused while such a notice stands, else `Code::ok`.
  static Code stopOf(const Json& notices);

 private:
  std::filesystem::path announcements;
};
