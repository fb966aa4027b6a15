#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::size_t longestLog = 4000;

Json keep(Call& call, const char* kind) {
  call.store.run("INSERT INTO logs(time, player, kind, message, info1, info2) VALUES(?, ?, ?, ?, ?, ?)",
                 call.now, call.player, kind, call.text("message", longestLog),
                 call.text("info1", longestLog), call.text("info2", longestLog));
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
