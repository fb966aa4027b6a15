#include "server/world/Sweep.h"

#include <spdlog/spdlog.h>

#include <iterator>

namespace {

constexpr std::int64_t afterFailure = 600, logsKept = 30 * day, sessionsKept = 30 * day;

// Deletes one fight at a time: a fight has about a hundred log rows.
bool sweepFight(Store& store, std::int64_t now) {
  const std::int64_t fight =
      store.number(0, "SELECT id FROM fights WHERE end_at < ? ORDER BY end_at LIMIT 1", now - fightsShown);
  if (fight == 0) return false;
  store.run("DELETE FROM fight_logs WHERE fight = ?", fight);
  store.run("DELETE FROM fighters WHERE fight = ?", fight);
  store.run("DELETE FROM fights WHERE id = ?", fight);
  return true;
}

// Each rule deletes a portion and returns whether there may be more.
constexpr bool (*rules[])(Store&, std::int64_t now) = {
    sweepFight,
    [](Store& store, std::int64_t now) {
      return store.run("DELETE FROM shares WHERE id IN (SELECT id FROM shares WHERE ends_at <= ? LIMIT 100)",
                       now) > 0;
    },
    // Sessions that were not used for a month. Two at a time, because each has up to a hundred replies.
    [](Store& store, std::int64_t now) {
      return store.run(
                 "DELETE FROM sessions WHERE token IN (SELECT token FROM sessions WHERE used_at < ? LIMIT 2)",
                 now - sessionsKept) > 0;
    },
    // Presents are deleted a day after they ran out, because a list that shows them may still be open.
    [](Store& store, std::int64_t now) {
      return store.run(
                 "DELETE FROM presents WHERE id IN (SELECT id FROM presents WHERE expire_at < ? LIMIT 100)",
                 now - day) > 0;
    },
    [](Store& store, std::int64_t now) {
      return store.run("DELETE FROM logs WHERE rowid IN (SELECT rowid FROM logs WHERE time < ? LIMIT 100)",
                       now - logsKept) > 0;
    },
};

// Whether the clock has gone on by more than a month since the last sweep. Either nobody has played for so long, or it is
// wrong and will be put back. It is put right in several steps sometimes, so each one that puts it back is a doubt, too.
// The doubt lasts a day, also when the server is started anew meanwhile.
bool isDoubtful(Store& store, std::int64_t now) {
  constexpr const char* name = "swept at";
  const std::string text = store.setting(name);
  const std::int64_t last = text.empty() ? now : std::stoll(text);
  if (last > now && last <= now + day) return true;
  const bool isDoubt = last > now || now - last > 31 * day;
  store.setSetting(name, std::to_string(isDoubt ? now + day : now));
  return isDoubt;
}

}  // namespace

void Sweep::goOn(Store& store, std::int64_t now) {
  if (now < dueAt_ && dueAt_ <= now + day) return;  // later than that is from before the clock was put back
  try {
    Transaction transaction(store);
    if (next_ == 0 && isDoubtful(store, now))
      next_ = std::size(rules);  // the next sweep will do
    else if (!rules[next_](store, now))
      ++next_;
    transaction.commit();
  } catch (const std::exception& fault) {  // a failed sweep is no reason to fail the call that triggered it
    spdlog::error("cannot sweep the world: {}", fault.what());
    dueAt_ = now + afterFailure;
  }
  if (next_ < std::size(rules)) return;
  next_ = 0;
  dueAt_ = now + day;
}
