#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "server/api/Endpoints.h"
#include "server/api/Notices.h"
#include "server/rules/Loyalty.h"
#include "server/world/World.h"

// Answers the calls of the game: finds the endpoint and the session, runs the rule, and wraps the result in
// the envelope that every reply has. May be called from many threads at once.
class Api {
 public:
  struct Request {
    std::string method, path;  // the path below the base address, without the query
    std::string body;          // JSON text {"ApiParam": …}
    std::string sequence, timestamp, token;
    std::string origin;   // "https://host:port" as the game addressed this server
    std::string address;  // IP address of the caller
    std::int64_t masterVersion = 0;
  };

  Api(World& world, Notices notices) : world_(world), notices_(std::move(notices)) {}

  // Throws when the server itself fails, for example because the disk is full. Nothing of the call is kept
  // then, and the game may send the call again.
  std::string answer(const Request& request);
  // For the loyalty page, the only web page that changes something.
  bool linkLoyalty(const std::string& ticket) { return linkLoyaltyAccount(world_, ticket); }
  std::int64_t now() const { return world_.clock.now(); }

 private:
  struct Outcome {  // NOLINT(bugprone-exception-escape): moving Json throws nothing
    Code status = Code::ok;
    Json response;
  };

  // Runs the call's rule. `player` receives the player of the session, even when the call is refused.
  Outcome carryOut(const Request& request, const std::optional<Json>& parameter, std::int64_t& player,
                   std::optional<std::string> slowResult);

  World& world_;
  Notices notices_;
};
