#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::size_t longestLog = 4000;
constexpr int keptOfEach = 1000;

// Keeps only the newest entries of each player, and of all who have no login together, because otherwise anybody
// could fill the disk with them.
void dropOldest(Call& call) {
  call.store.run(
      "DELETE FROM logs WHERE player = ?1 AND rowid <="
      " (SELECT rowid FROM logs WHERE player = ?1 ORDER BY rowid DESC LIMIT 1 OFFSET ?2)",
      call.player, keptOfEach);
}

Json keep(Call& call, const char* kind) {
  call.store.run("INSERT INTO logs(time, player, kind, message, info1, info2) VALUES(?, ?, ?, ?, ?, ?)",
                 call.now, call.player, kind, call.text("message", longestLog),
                 call.text("info1", longestLog), call.text("info2", longestLog));
  dropOldest(call);
  return emptyObject();
}

}  // namespace

Json logAction(Call& call) { return keep(call, "action"); }

Json logSystem(Call& call) { return keep(call, "system"); }

Json logMoving(Call& call) {
  call.store.run("INSERT INTO logs(time, player, kind, message) VALUES(?, ?, 'moving', ?)", call.now,
                 call.player, call.parts.at(0));
  dropOldest(call);
  return {{"user_id", call.player}};
}
