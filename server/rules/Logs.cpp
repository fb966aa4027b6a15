#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::size_t longestLog = 4000;
constexpr std::int64_t mostOfStrangers = 1000;

Json keep(Call& call, const char* kind) {
  call.store.run("INSERT INTO logs(time, player, kind, message, info1, info2) VALUES(?, ?, ?, ?, ?, ?)",
                 call.now, call.player, kind, call.text("message", longestLog),
                 call.text("info1", longestLog), call.text("info2", longestLog));
  // Who has not logged in can't fill the disk.
  if (call.player == 0)
    call.store.run(
        "DELETE FROM logs WHERE rowid IN"
        " (SELECT rowid FROM logs WHERE player = 0 ORDER BY time DESC, rowid DESC LIMIT -1 OFFSET ?)",
        mostOfStrangers);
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
