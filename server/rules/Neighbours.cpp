#include "server/rules/Neighbours.h"

#include <algorithm>

#include "server/map/Landscape.h"
#include "server/map/Portals.h"
#include "server/rules/BossFights.h"
#include "server/rules/Progress.h"
#include "server/rules/Shares.h"

namespace {

// In seconds.
constexpr std::int64_t lookEvery = 20, answerAfter = 30, shareEvery = 8 * 3600, troubleEvery = 45 * 60,
                       firstTroubleAfter = 5 * 60;
// After this number of check-ins, another neighbour sends a friend request.
constexpr std::int64_t checkInsForRequest = 4;

// A random-looking number below `limit` that depends only on the two other numbers.
std::int64_t pick(std::int64_t one, std::int64_t other, std::int64_t limit) {
  return static_cast<std::int64_t>(Landscape::chance(one, other, static_cast<int>(one / 327680 % 9973)) *
                                   static_cast<double>(limit));
}

// Stores a counter of the player that has nothing to do with trophies.
void note(Call& call, const char* what, std::int64_t value) {
  call.store.run("INSERT OR REPLACE INTO counters(player, name, value) VALUES(?, ?, ?)", call.player, what,
                 value);
}

// Whether less than `span` has passed since then. What lies ahead is older than it says: the clock has been put back
// since.
bool isRecent(const Call& call, std::int64_t moment, std::int64_t span) {
  return moment <= call.now && moment + span > call.now;
}

// When this neighbour last showed the player a portal; -1 when the two are not friends.
std::int64_t lastShown(Call& call, std::int64_t neighbour) {
  return call.store.number(-1, "SELECT shown_at FROM friends WHERE player = ? AND other = ?", call.player,
                           neighbour);
}

void answerRequest(Call& call, const Neighbour& neighbour) {
  if (call.store.run("DELETE FROM requests WHERE player = ?1 AND other = ?2 AND (time <= ?3 OR time > ?4)"
                     " AND (SELECT count(*) FROM friends WHERE player = ?1) <"
                     " (SELECT friends_max FROM players WHERE id = ?1)",
                     call.player, neighbour.id, call.now - answerAfter, call.now) == 0)
    return;
  const bool askedToo =
      call.store.run("DELETE FROM requests WHERE player = ? AND other = ?", neighbour.id, call.player) != 0;
  // Now and then a neighbour refuses, but never while the player has no friends at all.
  if (!askedToo && reachedOf(call, "friend") > 0 &&
      pick(call.player + call.now / 86400, neighbour.id, 5) == 0)
    return;
  call.store.run(
      "INSERT OR IGNORE INTO friends(player, other, since, seen) VALUES(?1, ?2, ?3, 0), (?2, ?1, ?3, 1)",
      call.player, neighbour.id, call.now);
  atLeast(call, "friend", call.store.number(0, "SELECT count(*) FROM friends WHERE player = ?", call.player));
}

// Sends the next neighbour's friend request. Each neighbour asks only once, even when he was refused.
void askForFriendship(Call& call, std::int64_t checkIns) {
  const auto& all = call.world.neighbours;
  const std::int64_t asked = reachedOf(call, "neighbours_asked");
  if (asked >= std::ssize(all) || checkIns <= asked * checkInsForRequest) return;
  note(call, "neighbours_asked", asked + 1);
  const std::int64_t neighbour = all.at(static_cast<std::size_t>(call.player + asked) % all.size()).id;
  if (lastShown(call, neighbour) >= 0) return;
  call.store.run(
      "INSERT OR IGNORE INTO requests(player, other, time) SELECT ?1, ?2, ?3"
      " WHERE NOT EXISTS(SELECT 1 FROM blocks WHERE player = ?2 AND other = ?1)",
      neighbour, call.player, call.now);
}

// A new friend shows the player a portal of his home town at once, and then another one every few hours.
void showHomeTown(Call& call, const Neighbour& neighbour) {
  const std::int64_t last = lastShown(call, neighbour.id);
  if (last < 0 || (last > 0 && (isRecent(call, last, shareEvery) || !neighbour.isAwake(call.now)))) return;
  const auto town = Landscape::portalsAround(neighbour.latitude, neighbour.longitude, 3000, 60);
  if (town.empty()) return;
  const auto choice = static_cast<std::size_t>(call.now / shareEvery * 7 + neighbour.id) % town.size();
  showPortalTo(call, town[choice].id, neighbour.id, call.player);
  call.store.run("UPDATE friends SET shown_at = ? WHERE player = ? AND other = ?", call.now, call.player,
                 neighbour.id);
}

// Lets a neighbour start a boss fight and call the player for help. The portal is near the player's last one
// and not above his access level. It is never the last one itself, where the player may want to summon a
// boss.
void callForHelp(Call& call) {
  const std::int64_t due = reachedOf(call, "neighbours_trouble");
  if (isRecent(call, due - troubleEvery, troubleEvery)) return;
  note(call, "neighbours_trouble", call.now + (due == 0 ? firstTroubleAfter : troubleEvery));
  const auto finders = neighboursAwake(call, call.now);
  const auto last = Landscape::findPortal(call.store.number(
      0, "SELECT portal FROM visits WHERE player = ? ORDER BY portal > 999999999 DESC, last_at DESC LIMIT 1",
      call.player));
  if (due == 0 || finders.empty() || !last) return;
  const std::int64_t level =
      call.store.number(1, "SELECT portal_access_level FROM players WHERE id = ?", call.player);
  for (const auto& portal : Landscape::portalsAround(last->latitude, last->longitude, 1000, 30)) {
    if (portal.id == last->id || portal.level > level || fightAt(call, portal.id).id != 0) continue;
    const Place place = placeOf(call, portal);
    const BossFight fight = beginFight(call, place, lineUpOf(call, place).at(0), finders.front());
    const std::int64_t damage = fight.maxHp * (15 + pick(fight.id, call.now, 30)) / 100;
    call.store.run("UPDATE fights SET remain_hp = max_hp - ?, help_called = 1 WHERE id = ?", damage,
                   fight.id);
    call.store.run("INSERT INTO fighters(fight, player, joined_at, present, damage) VALUES(?, ?, ?, 1, ?)",
                   fight.id, fight.finder, call.now, damage);
    call.store.run("INSERT INTO fighters(fight, player, called) VALUES(?, ?, 1)", fight.id, call.player);
    return;
  }
}

}  // namespace

bool isNeighbour(const World& world, std::int64_t player) {
  return std::ranges::count(world.neighbours, player, &Neighbour::id) != 0;
}

std::vector<std::int64_t> neighboursAwake(const Call& call, std::int64_t occasion) {
  std::vector<std::int64_t> awake;
  for (const Neighbour& one : call.world.neighbours)
    if (one.isAwake(call.now)) awake.push_back(one.id);
  std::ranges::stable_sort(awake, {}, [occasion](std::int64_t id) { return pick(occasion, id, 1000); });
  return awake;
}

// A regular comes once a day, each at his own hour.
std::vector<Visit> neighboursAt(const Call& call, std::int64_t portal) {
  std::vector<Visit> visits;
  for (const Neighbour& one : call.world.neighbours) {
    if (pick(portal, one.id, 10) >= 4 &&
        pick(portal, 0, std::ssize(call.world.neighbours)) != &one - call.world.neighbours.data())
      continue;
    const std::int64_t hour = (one.rises + pick(portal, one.id + 100, 12)) * 3600;
    const std::int64_t today = dayOf(call.now) * 86400 - 9 * 3600 + hour % 86400;
    const std::int64_t time = today <= call.now ? today : today - 86400;
    visits.push_back({one.id, time, 1 + pick(portal, one.id + 200, one.level / 2)});
  }
  return visits;
}

void meetNeighbours(Call& call) {
  if (call.world.neighbours.empty() || isRecent(call, reachedOf(call, "neighbours_met"), lookEvery)) return;
  note(call, "neighbours_met", call.now);
  for (const Neighbour& one : call.world.neighbours) {
    answerRequest(call, one);
    showHomeTown(call, one);
    if (one.isAwake(call.now))
      call.store.run("UPDATE players SET last_access = ? WHERE id = ?", call.now - one.id % 10 * 180, one.id);
  }
  const std::int64_t checkIns = reachedOf(call, "check_in");
  if (checkIns == 0) return;
  askForFriendship(call, checkIns);
  callForHelp(call);
}
