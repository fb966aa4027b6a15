#include "server/rules/BossFighters.h"

#include <algorithm>

#include "server/rules/Neighbours.h"

namespace {

constexpr std::int64_t mostFighters = 9;
constexpr std::int64_t silence = 10;   // seconds without a call, after which a player counts as gone
constexpr std::int64_t entrance = 10;  // extra seconds after joining, while the game shows the boss's arrival

// When neighbours arrive, and how long they stay, in seconds; 0 means until the end.
struct Errand {
  std::int64_t after, stays;
};
constexpr Errand passersBy[] = {{9, 0}, {14, 70}, {75, 0}}, rescuers[] = {{2, 0}, {5, 90}, {9, 0}};

// Two neighbours need about five minutes for any boss, so that even a beginner's damage makes a difference.
constexpr std::int64_t weakestBlow = 40, strongestBlow = 90;  // in 10,000ths of the boss's hit points

enum Phrase { hello = 1, wellDone = 3, leaveItToMe = 4, almost = 5, skill = 6, thanks = 8, goodbye = 9 };

std::int64_t roll(Call& call, std::int64_t least, std::int64_t most) {
  return std::uniform_int_distribution<std::int64_t>(least, most)(call.world.dice);
}

std::int64_t countPresent(Call& call, const BossFight& fight) {
  return call.store.number(0, "SELECT count(*) FROM fighters WHERE fight = ? AND present", fight.id);
}

// --- the server's own players

template <std::size_t count>
int enlist(Call& call, const BossFight& fight, const Errand (&errands)[count]) {
  std::size_t sent = 0;
  for (const std::int64_t neighbour : neighboursAwake(call, fight.id)) {
    if (sent == count) break;
    const auto [after, stays] = errands[sent];
    sent +=
        call.store.run("INSERT OR IGNORE INTO fighters(fight, player, acts_at, leaves_at) VALUES(?, ?, ?, ?)",
                       fight.id, neighbour, call.now + after, stays ? call.now + after + stays : 0);
  }
  return static_cast<int>(sent);
}

void say(Call& call, const BossFight& fight, BossFight::Deed deed, Phrase phrase) {
  if (const auto row = call.world.masters.table("fixed_phrase").findRow("id", std::to_string(phrase)))
    logBoss(call, fight, deed, BossFight::message, 0, row->text("value"));
}

void arrive(Call& call, const BossFight& fight, BossFight::Deed deed) {
  call.store.run("UPDATE fighters SET present = 1, joined_at = ? WHERE fight = ? AND player = ?", deed.time,
                 fight.id, deed.player);
  logBoss(call, fight, deed, BossFight::join);
}

void fightOn(Call& call, BossFight& fight, BossFight::Deed deed) {
  const bool usesSkill = roll(call, 0, 15) == 0;
  if (usesSkill) say(call, fight, deed, skill);
  const std::int64_t before = fight.remainHp, nearEnd = fight.maxHp / 6;
  const std::int64_t blow = fight.maxHp * roll(call, weakestBlow, strongestBlow) / 10000;
  strikeBoss(call, fight, deed, std::max<std::int64_t>(usesSkill ? blow * 2 : blow, 1));
  if (before > nearEnd && fight.remainHp <= nearEnd && !fight.isDefeated()) say(call, fight, deed, almost);
}

// Plays the neighbours' moves that are due. Each neighbour does something every few seconds, but only while a
// player is there: when all players have left, the fight waits for them.
void playNeighbours(Call& call, BossFight& fight) {
  for (;;) {
    BossFight::Deed deed{};
    bool present = false, leaves = false;
    {
      Query next(
          call.store,
          "SELECT player, acts_at, present, leaves_at FROM fighters WHERE fight = ? AND acts_at BETWEEN 1"
          " AND ? ORDER BY acts_at LIMIT 1",
          fight.id, call.now);
      if (!next.next()) return;
      deed = {next.number(0), std::max(next.number(1), call.now - silence)};
      present = next.flag(2);
      leaves = next.number(3) != 0 && next.number(3) <= deed.time;
    }
    const bool isOver = fight.isOver(deed.time);
    call.store.run("UPDATE fighters SET acts_at = ? WHERE fight = ? AND player = ?",
                   isOver || leaves ? 0 : deed.time + roll(call, 3, 5), fight.id, deed.player);
    if (isOver) {
      if (present)
        say(call, fight, deed, !fight.isDefeated() ? goodbye : roll(call, 0, 1) ? thanks : wellDone);
    } else if (leaves) {
      if (present) say(call, fight, deed, goodbye);
      leaveFight(call, fight, deed);
    } else if (present) {
      fightOn(call, fight, deed);
    } else if (countPresent(call, fight) < mostFighters) {
      arrive(call, fight, deed);
      say(call, fight, deed, roll(call, 0, 1) ? hello : leaveItToMe);
    }
  }
}

// --- players

// Removes players who no longer send calls. They keep the time of their last call, which tells them from
// players who left on purpose.
void dropSilent(Call& call, const BossFight& fight) {
  if (fight.isOver(call.now)) return;
  while (const std::int64_t player = call.store.number(
             0, "SELECT player FROM fighters WHERE fight = ? AND present AND seen_at BETWEEN 1 AND ?",
             fight.id, call.now - silence - 1)) {
    call.store.run("UPDATE fighters SET present = 0 WHERE fight = ? AND player = ?", fight.id, player);
    logBoss(call, fight, {player, call.now}, BossFight::leave);
  }
}

// Whether there is room for one more. If necessary, a neighbour leaves.
bool findPlace(Call& call, const BossFight& fight) {
  if (countPresent(call, fight) < mostFighters) return true;
  const std::int64_t neighbour = call.store.number(
      0, "SELECT player FROM fighters WHERE fight = ? AND present AND acts_at > 0", fight.id);
  if (neighbour) leaveFight(call, fight, {neighbour, call.now});
  return neighbour != 0;
}

bool isPresent(Call& call, const BossFight& fight) {
  return call.store.number(0, "SELECT present FROM fighters WHERE fight = ? AND player = ?", fight.id,
                           call.player) != 0;
}

// Notes that the player is still there and brings the fight up to date. False when the player does not take
// part.
bool showsLife(Call& call, BossFight& fight) {
  const bool isKnown = call.store.run(
                           "UPDATE fighters SET seen_at = max(seen_at, ?) WHERE fight = ? AND player = ?"
                           " AND seen_at > 0",
                           call.now, fight.id, call.player) != 0;
  if (!isKnown) return false;
  dropSilent(call, fight);
  playNeighbours(call, fight);
  if (fight.isOver(call.now) || isPresent(call, fight)) return true;
  if (!findPlace(call, fight)) return false;
  arrive(call, fight, {call.player, call.now});
  return true;
}

// Counts a victory for all players who did damage. The server's own players have no challenges, so they are
// left out.
void noteVictory(Call& call, const BossFight& fight) {
  call.store.run(
      "INSERT INTO victories(player, portal, type, times, week, week_times)"
      " SELECT player, ?, ?, 1, ?, 1 FROM fighters WHERE fight = ? AND damage > 0 AND challenges > 0"
      " ON CONFLICT DO UPDATE SET times = times + 1, week = excluded.week,"
      " week_times = iif(week = excluded.week, week_times, 0) + 1",
      fight.portal, fight.type, weekOf(fight.finishedAt), fight.id);
}

}  // namespace

void joinFight(Call& call, const BossFight& fight) {
  dropSilent(call, fight);
  const bool comes = !isPresent(call, fight);
  if (comes && !findPlace(call, fight)) throw Refusal(Code::checkRoomFull, "too many are fighting already");
  const bool isFirst =
      call.store.number(0, "SELECT count(*) FROM fighters WHERE fight = ? AND challenges > 0", fight.id) == 0;
  call.store.run(
      "INSERT INTO fighters(fight, player, joined_at, seen_at, entered, present, challenges)"
      " VALUES(?1, ?2, ?3, ?4, ?5, 1, 1)"
      " ON CONFLICT DO UPDATE SET joined_at = ?3, seen_at = ?4, entered = ?5, present = 1,"
      " challenges = iif(?6, paid + 2, 1)",
      fight.id, call.player, call.now, call.now + entrance, call.moment, hasFought(call, fight));
  if (comes && !(isFirst && fight.finder == call.player))
    logBoss(call, fight, {call.player, call.now}, BossFight::join);
  if (!isFirst) return;
  if (isNeighbour(call.world, fight.finder))
    call.store.run("UPDATE fighters SET acts_at = ? WHERE fight = ? AND player = ?", call.now + 3, fight.id,
                   fight.finder);
  enlist(call, fight, passersBy);
}

BossFight attendFight(Call& call, std::int64_t id, Code otherwise) {
  BossFight fight = fightOf(call, id, otherwise);
  if (!showsLife(call, fight)) throw Refusal(otherwise, "the player is not in this fight");
  return fight;
}

BossFight watchFight(Call& call, std::int64_t id, Code otherwise) {
  BossFight fight = fightOf(call, id, otherwise);
  showsLife(call, fight);
  return fight;
}

void leaveFight(Call& call, const BossFight& fight, BossFight::Deed deed) {
  if (call.store.number(0, "SELECT present FROM fighters WHERE fight = ? AND player = ?", fight.id,
                        deed.player))
    logBoss(call, fight, deed, BossFight::leave);
  call.store.run("UPDATE fighters SET present = 0, seen_at = 0, acts_at = 0 WHERE fight = ? AND player = ?",
                 fight.id, deed.player);
}

bool isOfAnEarlierStay(Call& call, const BossFight& fight) {
  return call.store.number(0, "SELECT entered > ? FROM fighters WHERE fight = ? AND player = ?", call.moment,
                           fight.id, call.player) != 0;
}

void strikeBoss(Call& call, BossFight& fight, BossFight::Deed deed, std::int64_t damage) {
  damage = std::min(damage, fight.remainHp);
  logBoss(call, fight, deed, BossFight::normalAttack, damage);
  fight.remainHp -= damage;
  if (fight.isDefeated()) {
    fight.finishedAt = deed.time;
    logBoss(call, fight, deed, BossFight::finishBlow);
  }
  call.store.run("UPDATE fighters SET damage = damage + ? WHERE fight = ? AND player = ?", damage, fight.id,
                 deed.player);
  if (fight.isDefeated()) noteVictory(call, fight);
  call.store.run("UPDATE fights SET remain_hp = ?, finished_at = ? WHERE id = ?", fight.remainHp,
                 fight.finishedAt, fight.id);
}

int callNeighbours(Call& call, const BossFight& fight) { return enlist(call, fight, rescuers); }
