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

// One call of the game as the rules see it, apart from HTTP. What it asks for is checked on reading:
// a value that is missing, of the wrong type or out of bounds ends the call with a refusal.
class Call {
 public:
  World& world;
  Store& store;
  std::int64_t now;
  std::int64_t player = 0;  // whose session it is; 0 before login
  std::string identity;     // the same when the game repeats the call
  std::string moment;       // when the game made it, by its own clock; later calls of a game are greater
  std::string origin;       // the address under which the game reached this server
  std::string address;      // of the caller
  std::vector<std::string> parts;  // what stands in the path in place of the wildcards, in order
  Json param;
  Changes changes;

  // Work that nobody else shall wait for. The first time this undoes the call; the work is done outside the
  // world's lock, and must not throw; then the call begins again and gets the result here.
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
  // Absent and null texts are empty.
  std::string text(const char* name, std::size_t longest) const;
  const Json& object(const char* name) const;
  const Json& list(const char* name, std::size_t longest) const;
};

// The same checks for records inside a parameter.
std::int64_t numberOf(const Json& record, const char* name, std::int64_t least, std::int64_t most);
bool flagOf(const Json& record, const char* name);
std::string textOf(const Json& record, const char* name, std::size_t longest);

// The length of a text as the game counts it, in units of 16 bits.
std::size_t unitsOf(const std::string& text);
// Controls, joiners, direction marks and fillers show nothing: with them a name looks empty, or like another's,
// and a forbidden word passes.
bool holdsInvisibleCharacters(std::string_view text);
