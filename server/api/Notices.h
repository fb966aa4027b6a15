#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

#include "server/Json.h"
#include "server/call/Codes.h"
#include "server/world/World.h"

// The notices that every reply carries besides its answer: badges, news, and whether the game may go on. Each
// reply replaces all earlier notices, so each holds all of them. Values are whole numbers as text. A notice
// with the value 0 would still light its badge, so it is left out.
class Notices {
 public:
  // `announcements` is a file, or empty, with the notices of the people who run the server: lines of
  // "KEY<tab>value<tab>text". It is read again on each call, so that a maintenance can begin without a
  // restart.
  explicit Notices(std::filesystem::path announcements);

  // `player` is 0 before login. `masterVersion` is the version of the game's master tables, 0 when it has
  // none yet.
  Json of(World& world, std::int64_t player, std::int64_t masterVersion) const;

  // The code that refuses all calls while one of these notices demands it, otherwise `Code::ok`.
  static Code stopOf(const Json& notices);

 private:
  std::filesystem::path announcements_;
};
