/*
 * Lets a player show a known portal to friends and lets those friends visit it from afar.
 * sharePortal() checks the request, and shareWithFriends() writes one row for each friend through
 * showPortalTo(). visitShare() later stamps that row with the visit and its cooldown, and the two
 * lists read the rows back. Two tables hold the state: `shares` belongs to the receiving friend,
 * while `shared_until` in `visits` keeps the sharer from sharing again too early.
 */
#include "server/rules/Shares.h"

#include "server/map/Portals.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Places.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

// A visited share is kept for `knownFor` after it was shared, an unvisited one for the shorter or
// longer `sharedFor`. `cooldown` is the wait between two visits.
constexpr std::int64_t knownFor = 30 * day, cooldown = day;

}  // namespace

// There is only one row for each player and portal, so that a portal gives one visit a day however often it
// is shown.
void showPortalTo(Call& call, std::int64_t portal, std::int64_t player, std::int64_t other) {
  // Sharing again replaces the sharer and the time but leaves `visited_at` and `cooldown_to`
  // alone, so a second friend cannot shorten a running cooldown.
  call.store.run(
      "INSERT INTO shares(portal, player, other, time, ends_at) VALUES(?1, ?2, ?3, ?4, ?4 + ?5)"
      " ON CONFLICT(other, portal) DO UPDATE SET player = ?2, time = ?4,"
      " ends_at = ?4 + iif(visited_at > 0, ?6, ?5)",
      portal, player, other, call.now, sharedFor, knownFor);
}

// A portal without a row in `visits` gives 0 and so counts as not shared.
bool isShared(Call& call, std::int64_t portal) {
  return call.store.number(0, "SELECT shared_until FROM visits WHERE player = ? AND portal = ?", call.player,
                           portal) > call.now;
}

// When there were no friends to show the portal to, it may be shared again. Portals named in a table stand
// next to every player, so they are not shared.
int shareWithFriends(Call& call, std::int64_t portal) {
  if (!Landscape::findPortal(portal)) return 0;
  int friends = 0;
  // The counter rises for every friend, including neighbours, who get no row: with three friends
  // of whom one is a neighbour, two rows are written and 3 is returned.
  for (Query row(call.store, "SELECT other FROM friends WHERE player = ?", call.player); row.next();
       ++friends)
    if (!isNeighbour(call.world, row.number(0))) showPortalTo(call, portal, call.player, row.number(0));
  if (friends > 0) {
    call.store.run("UPDATE visits SET shared_until = ? WHERE player = ? AND portal = ?", call.now + sharedFor,
                   call.player, portal);
  }
  return friends;
}

// The WHERE clause makes all the checks and the update in one statement: the share must belong to
// the player, be off cooldown and not have ended. If no row changes, one of these failed. The
// max() keeps the row at least until its cooldown is over: a visit 29.5 days after sharing moves
// the end from day 30 to day 30.5.
void visitShare(Call& call, std::int64_t share) {
  if (call.store.run(
          "UPDATE shares SET visited_at = ?1, cooldown_to = ?1 + ?2, ends_at = max(time + ?3, ?1 + ?2)"
          " WHERE id = ?4 AND other = ?5 AND cooldown_to <= ?1 AND ends_at > ?1",
          call.now, cooldown, knownFor, share, call.player) == 0)
    throw Refusal(Code::checkInTooEarly, "this share cannot be visited");
}

Json sharePortal(Call& call) {
  const std::int64_t portal = placeOf(call, call.idInPath()).id;
  if (isShared(call, portal)) throw Refusal(Code::shareTwice, "this portal is shared already");
  // The row in `visits` is also where shareWithFriends() stores `shared_until`; without it the
  // UPDATE there would change nothing and the portal could be shared again at once.
  if (call.store.number(0, "SELECT 1 FROM visits WHERE player = ? AND portal = ?", call.player, portal) == 0)
    throw Refusal(Code::refused, "only a portal that the player knows can be shared");
  return {{"share_count", shareWithFriends(call, portal)}};
}

Json listShares(Call& call) {
  Json shares = Json::array();
  // Filters by the time of sharing and not by `ends_at`, so a visited share leaves this list after
  // `sharedFor` although listVisits() may still show it. The id settles the order of shares made
  // at the same time.
  for (Query row(call.store,
                 "SELECT id, portal, player, time, visited_at, cooldown_to FROM shares"
                 " WHERE other = ? AND time > ? ORDER BY time DESC, id DESC LIMIT 100",
                 call.player, call.now - sharedFor);
       row.next();) {
    shares.push_back({{"info",
                       {{"share_id", row.number(0)},
                        {"portal_id", row.number(1)},
                        {"user_id", row.number(2)},
                        {"to_user_id", call.player},
                        {"share_time", row.number(3)},
                        {"visit_time", row.number(4)},
                        {"cool_down_time", row.number(5)},
                        {"is_new", row.number(4) == 0},
                        {"valid", true}}},
                      {"portal", portalInfoOf(placeOf(call, row.number(1)))},
                      {"profil", profilSeenBy(call, row.number(2))}});
  }
  return {{"portal_shares", shares}};
}

// Kind 0 lists the portals where the player checked in, kind 1 those visited through a share, with the
// sharing friend.
Json listVisits(Call& call) {
  // Both queries return the same five columns and take the same two parameters, so one loop serves
  // both. For check-ins there is no share, hence the id -1, and the profile is the player's own.
  const Sql query =
      call.idInPath() == 0
          ? Sql("SELECT -1, portal, player, last_at, cooldown_to FROM visits"
                " WHERE player = ?1 AND last_at <= ?2 ORDER BY last_at DESC LIMIT 100")
          : Sql("SELECT id, portal, player, visited_at, cooldown_to FROM shares"
                " WHERE other = ?1 AND visited_at > 0 AND ends_at > ?2 ORDER BY visited_at DESC LIMIT 100");
  Json visits = Json::array();
  for (Query row(call.store, query, call.player, call.now); row.next();) {
    visits.push_back({{"info",
                       {{"share_id", row.number(0)},
                        {"portal_id", row.number(1)},
                        {"user_id", row.number(2)},
                        {"visit_date", dayOf(row.number(3))},
                        {"visit_time", row.number(3)},
                        {"cool_down_time", row.number(4)}}},
                      {"portal", portalInfoOf(placeOf(call, row.number(1)))},
                      {"profil", profilSeenBy(call, row.number(2))}});
  }
  return {{"portal_visitedes", visits}};
}
