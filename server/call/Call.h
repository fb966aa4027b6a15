#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "server/Json.h"
#include "server/call/Changes.h"
#include "server/call/Codes.h"
#include "server/world/World.h"

// One call of the game as the rules see it, without HTTP. Its parameters are checked when a rule reads them:
// a missing value, a wrong type or a value out of bounds ends the call with a refusal.
class Call {
 public:
  World& world;
  Store& store;
  std::int64_t now;
  std::int64_t player = 0;  // the player of the session; 0 before login
  std::string identity;     // the same each time the game repeats the call
  std::string moment;       // when the game made the call, by its own clock; sorts the calls of one game
  std::string origin;       // the address under which the game reached this server
  std::string address;      // IP address of the caller
  std::vector<std::string> parts;  // the path parts that matched the endpoint's wildcards, in order
  Json param;
  Changes changes;

  // For slow work, such as hashing a password, that must not hold the world's lock. The first call of
  // slowly() undoes everything and leaves the rule by an exception. Then `run` is called outside the lock (it
  // must not throw), the rule starts again, and this time slowly() returns the result.
  struct SlowWork {
    std::function<std::string()> run;
  };
  std::optional<std::string> slowResult;
  std::string slowly(std::function<std::string()> work) const {
    if (!slowResult) throw SlowWork{std::move(work)};
    return *slowResult;
  }

  std::int64_t idInPath(std::size_t index = 0) const;

  std::int64_t number(const char* name, std::int64_t least, std::int64_t most) const;
  bool flag(const char* name) const;
  // A missing or null text reads as empty.
  std::string text(const char* name, std::size_t longest) const;
  const Json& object(const char* name) const;
  const Json& list(const char* name, std::size_t longest) const;
};

// The same checks for the members of a record inside the parameter.
std::int64_t numberOf(const Json& record, const char* name, std::int64_t least, std::int64_t most);
bool flagOf(const Json& record, const char* name);
std::string textOf(const Json& record, const char* name, std::size_t longest);

// The length of a text in 16-bit units, as the game counts it.
std::size_t unitsOf(const std::string& text);
// The text without control characters, joiners, direction marks and fillers. They are invisible, so they could
// make a name look empty or like somebody else's, or hide a forbidden word.
std::string visiblePartOf(std::string_view text);
