#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::size_t longestLog = 4000;
constexpr int keptOfStrangers = 1000;

// Stores a log entry. Of the entries sent without a login only the newest are kept, because otherwise anybody
// could fill the disk with them.
Json keep(Call& call, const char* kind) {
  call.store.run("INSERT INTO logs(time, player, kind, message, info1, info2) VALUES(?, ?, ?, ?, ?, ?)",
                 call.now, call.player, kind, call.text("message", longestLog),
                 call.text("info1", longestLog), call.text("info2", longestLog));
  if (call.player == 0) {
    call.store.run(
        "DELETE FROM logs WHERE player = 0 AND rowid <="
        " (SELECT rowid FROM logs WHERE player = 0 ORDER BY rowid DESC LIMIT 1 OFFSET ?)",
        keptOfStrangers);
  }
  return emptyObject();
}

}  // namespace

Json logAction(Call& call) { return keep(call, "action"); }

Json logSystem(Call& call) { return keep(call, "system"); }

Json logMoving(Call& call) {
  call.store.run("INSERT INTO logs(time, player, kind, message) VALUES(?, ?, 'moving', ?)", call.now,
                 call.player, call.parts.at(0));
  return {{"user_id", call.player}};
}
