/*
 * Links players to a loyalty service and exchanges their badges for its points. A player without a
 * link gets the address of a page with a signed ticket in it; when the ticket comes back intact
 * and in time, the link is stored, and only then are exchanges accepted. An exchange stores just
 * its points and the time of the request. How far it has come is worked out from the clock
 * whenever the history is read, so nothing has to advance it.
 */
#include "server/rules/Loyalty.h"

#include <openssl/crypto.h>

#include <cinttypes>
#include <cstdio>

#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"
#include "server/world/Secrets.h"

// Players exchange badges for points of a loyalty service. This server plays that service too.

namespace {

const Item badges{ItemCategory::other, "7"};
// In this order: badges, seconds, and exchanges listed in the history.
constexpr std::int64_t fewestExchanged = 300, ticketKept = 3600, mostLogs = 100;

// The states of an exchange. Each begins `after` seconds after the request.
struct State {
  // `name` is the value that the reply reports for the state, `time` the key under which its
  // moment stands.
  const char *name, *time;
  std::int64_t after;
};
// Must stay sorted by `after`, because `historyOf` takes the last state reached as the current
// one.
constexpr State states[] = {{"REQUESTED", "requested_time", 0},
                            {"REGISTORED", "registored_time", 3600},
                            {"PROCESSING", "processed_time", 86400},
                            {"EXCHANGED", "completed_time", 5 * 86400}};

// The signature covers the player and the expiry, so changing either makes the ticket invalid.
std::string ticketOf(const World& world, std::int64_t player, std::int64_t until) {
  const std::string claim = std::to_string(player) + '-' + std::to_string(until);
  return claim + '-' + signatureOf("loyalty " + claim, world.secret);
}

bool isLinked(Call& call) {
  return call.store.number(0, "SELECT 1 FROM loyalty_links WHERE player = ?", call.player) != 0;
}

// The summary counts only the exchanges listed, at most the newest 100.
Json historyOf(Call& call) {
  Json logs = Json::array(), summary = emptyObject();
  for (Query row(call.store, "SELECT points, time FROM exchanges WHERE player = ? ORDER BY id DESC LIMIT ?",
                 call.player, mostLogs);
       row.next();) {
    Json log = {{"points", row.number(0)}};
    const char* reached = states[0].name;
    for (const State& state : states) {
      const std::int64_t time = row.number(1) + state.after;
      // 0 marks a state that still lies ahead. Two hours after the request, the first two states
      // have times, the other two have 0, and the current state is "REGISTORED".
      log[state.time] = time <= call.now ? time : 0;
      if (time <= call.now) reached = state.name;
    }
    log["process_tmp"] = reached;
    logs.push_back(log);
    summary[reached] = summary.value(reached, 0) + 1;
  }
  return {{"exchange_logs", logs}, {"summary", summary}};
}

}  // namespace

bool linkLoyaltyAccount(World& world, const std::string& ticket) {
  std::int64_t player = 0, until = 0;
  // The width of 12 digits keeps the numbers within 64 bits, whatever the text holds.
  if (std::sscanf(ticket.c_str(), "%12" SCNd64 "-%12" SCNd64, &player, &until) != 2) return false;
  const std::lock_guard guard(world.lock);
  // The whole ticket is built anew and compared, so leading zeros or text after the signature make
  // it fail too.
  const std::string real = ticketOf(world, player, until);
  // The sizes are compared first because `CRYPTO_memcmp` reads the same number of bytes from both.
  // Its duration does not reveal how many of them match.
  if (real.size() != ticket.size() || CRYPTO_memcmp(real.data(), ticket.data(), real.size()) != 0 ||
      until < world.clock.now())
    return false;
  // Using a ticket again before it expires changes nothing and still returns true.
  world.store.run("INSERT OR IGNORE INTO loyalty_links(player) VALUES(?)", player);
  return true;
}

Json showLoyalty(Call& call) {
  const bool linked = isLinked(call);
  Json reply = linked ? historyOf(call) : emptyObject();
  if (!linked) {
    reply["url"] =
        call.origin + "/web/loyalty/" + ticketOf(call.world, call.player, call.now + ticketKept) + "/ask";
  }
  reply["badges"] = countOf(call, badges);
  reply["relation"] = linked;
  reply["useOpenUrl"] = false;
  return reply;
}

// Exchanges badges for points; 0 points means all badges.
Json exchangeBadges(Call& call) {
  if (!isLinked(call)) throw Refusal(Code::refused, "the account is not linked");
  std::int64_t points = call.number("points", 0, INT32_MAX);
  if (points == 0) points = countOf(call, badges);
  // Also covers the request for all badges: a player with 250 who asks for 0 points is refused,
  // and nothing is taken.
  if (points < fewestExchanged || !takeItem(call, badges, points))
    throw Refusal(Code::itemNotOwned, "the player has too few badges");
  call.store.run("INSERT INTO exchanges(player, points, time) VALUES(?, ?, ?)", call.player, points,
                 call.now);
  count(call, "exchange");
  // Read after the insertion, so the new exchange is already in the list.
  Json reply = historyOf(call);
  reply["updated_info"] = updatesOf(call);
  return reply;
}
