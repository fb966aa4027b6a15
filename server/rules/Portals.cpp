#include <algorithm>
#include <cmath>
#include <cstdio>

#include "server/map/Portals.h"
#include "server/rules/BossFights.h"
#include "server/rules/Campaigns.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Places.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t mostPortals = 200, cooldown = 30 * 60, sharedFor = 24 * 3600,
                       visitCooldown = 24 * 3600;
constexpr std::int64_t checkInExp = 5, visitExp = 2, mostVisitors = 30;
constexpr std::int64_t pointsOfCheckIn = 15, pointsOfVictory = 50;  // contribution to a portal
constexpr double farthest = 3;                                      // kilometres
constexpr int checkIn = 1, visitor = 2;

// "@latitude,longitude,kilometres"
struct Area {
  double latitude = 0, longitude = 0, range = 0;

  explicit Area(const Call& call) {
    if (std::sscanf(call.parts.at(0).c_str(), "@%lf,%lf,%lf", &latitude, &longitude, &range) != 3 ||
        !(std::abs(latitude) <= 90 && std::abs(longitude) <= 360 && range >= 0 && range <= farthest)) {
      throw Refusal(Code::refused, "this is no area of the map");
    }
  }
  std::vector<Place> places(Call& call) const {
    const auto most = static_cast<std::size_t>(call.number("count", 1, mostPortals));
    std::vector<Place> found;
    for (const auto& portal : Landscape::portalsAround(latitude, longitude, range * 1000, most))
      found.push_back(placeOf(call, portal));
    return found;
  }
};

Json statsOf(Call& call, const std::vector<Place>& places) {
  Json stats = Json::array();
  for (const Place& place : places) stats.push_back(portalStatOf(call, place));
  // The portals that a table names stand wherever the player does.
  for (const Table::Row& row : call.world.masters.table("special_portal"))
    stats.push_back(portalStatOf(call, placeOf(call, row.number("portalId"))));
  return stats;
}

// Who came last stands last.
Json visitorsOf(Call& call, std::int64_t portal) {
  std::vector<Visit> visits = neighboursAt(call, portal);
  for (Visit& visit : visits) visit.contribution = visit.times * pointsOfCheckIn;
  for (Query row(call.store,
                 "SELECT player, last_at, times FROM visits WHERE portal = ? ORDER BY last_at DESC LIMIT ?",
                 portal, mostVisitors);
       row.next();) {
    visits.push_back(
        {row.number(0), row.number(1), row.number(2), standingOf(call, row.number(0), portal).contribution});
  }
  std::ranges::stable_sort(visits, {}, &Visit::time);
  Json users = Json::array();
  for (const Visit& visit : visits) {
    users.push_back(profilSeenBy(call, visit.player));
    users.back()["contribution"] = visit.contribution;
  }
  return users;
}

void enter(Call& call, std::int64_t portal) {
  const std::int64_t open = call.store.number(
      0, "SELECT cooldown_to FROM visits WHERE player = ? AND portal = ?", call.player, portal);
  if (open > call.now) throw Refusal(Code::checkInTooEarly, "the player was here a moment ago");
  const Standing own = standingOf(call, call.player, portal);
  call.store.run(
      "INSERT INTO visits(player, portal, last_at, cooldown_to) VALUES(?1, ?2, ?3, ?3 + ?4)"
      " ON CONFLICT(player, portal) DO UPDATE SET last_at = ?3, cooldown_to = ?3 + ?4, times = times + ?5",
      call.player, portal, call.now, cooldown - 60 * own.minutesSaved, 1 + own.extraCheckIns);
  count(call, "check_in");
  atLeast(call, "portal_kinds",
          call.store.number(0, "SELECT count(*) FROM visits WHERE player = ?", call.player));
}

// Through a portal that a friend has shared. Who has been there once knows the way, and may come every day.
void visit(Call& call, std::int64_t share) {
  if (call.store.run("UPDATE shares SET visited_at = ?1, cooldown_to = ?1 + ?2 WHERE id = ?3 AND other = ?4"
                     " AND cooldown_to <= ?1 AND (time + ?5 > ?1 OR visited_at > 0)",
                     call.now, visitCooldown, share, call.player, sharedFor) == 0) {
    throw Refusal(Code::checkInTooEarly, "this share cannot be visited");
  }
}

bool isShared(Call& call, std::int64_t portal) {
  return call.store.number(0, "SELECT shared_until FROM visits WHERE player = ? AND portal = ?", call.player,
                           portal) > call.now;
}

// With how many friends. A portal that nobody was told of can be shared again. One that a table names stands
// beside each player, so there is no way to show.
int shareWithFriends(Call& call, std::int64_t portal) {
  if (!Landscape::findPortal(portal)) return 0;
  const int friends = call.store.run(
      "INSERT INTO shares(portal, player, other, time) SELECT ?, player, other, ? FROM friends"
      " WHERE player = ?",
      portal, call.now, call.player);
  if (friends > 0) {
    call.store.run("UPDATE visits SET shared_until = ? WHERE player = ? AND portal = ?", call.now + sharedFor,
                   call.player, portal);
  }
  return friends;
}

bool sharesByItself(Call& call) {
  return call.store.number(
             1, "SELECT ifnull(json_extract(options, '$.share_auto'), 1) FROM players WHERE id = ?",
             call.player) != 0;
}

}  // namespace

Standing standingOf(Call& call, std::int64_t player, std::int64_t portal) {
  Standing standing;
  standing.checkIns =
      call.store.number(0, "SELECT times FROM visits WHERE player = ? AND portal = ?", player, portal);
  const std::int64_t victories =
      call.store.number(0,
                        "SELECT count(*) FROM fights CROSS JOIN fighters ON fight = fights.id"
                        " WHERE portal = ? AND remain_hp = 0 AND player = ? AND damage > 0",
                        portal, player);
  standing.contribution = standing.checkIns * pointsOfCheckIn + victories * pointsOfVictory;
  for (const Table::Row& row : call.world.masters.table("portal_official")) {
    if (standing.checkIns < row.number("totalCheckIn") || standing.contribution < row.number("contribution"))
      break;
    standing.title = row.number("titleID");
    standing.minutesSaved = row.number("cooldownReduce");
    standing.extraCheckIns = row.number("searchBonus");
    standing.luck = row.real("dropBonus");
  }
  return standing;
}

Json listPortals(Call& call) {
  const Area area(call);
  const auto places = area.places(call);
  Json infos = Json::array();
  for (const Place& place : places) infos.push_back(portalInfoOf(place));
  return {{"portal_infos", std::move(infos)},
          {"portal_stats", statsOf(call, places)},
          {"nearest_portal",
           portalInfoOf(placeOf(call, Landscape::nearestPortal(area.latitude, area.longitude)))}};
}

Json listPortalStats(Call& call) { return {{"portal_stats", statsOf(call, Area(call).places(call))}}; }

Json showPortal(Call& call) {
  const Place place = placeOf(call, call.idInPath());
  const BossFight fight = fightAt(call, place.id);
  const Standing own = standingOf(call, call.player, place.id);
  return {{"detail",
           {{"info", portalInfoOf(place)},
            {"stat", portalStatOf(call, place)},
            {"bginfo", Json::array()},
            {"checkin_users", visitorsOf(call, place.id)},
            {"announce", place.notice},
            {"standing",
             {{"check_ins", own.checkIns}, {"contribution", own.contribution}, {"title_id", own.title}}}}},
          {"boss_info", fight.id ? bossInfoOf(call, fight) : Json()},
          {"retry_cost", fight.id ? retryCostOf(call, fight) : 0},
          {"boss_list", lineUpOf(call, place)}};
}

Json checkInAtPortal(Call& call) {
  const std::int64_t id = call.idInPath(0), kind = call.idInPath(1);
  Json reply = {{"share_count", 0}};
  if (kind == checkIn) {
    const Place place = placeOf(call, id);
    enter(call, id);
    reply["rewards"] = giveCampaignGifts(call, place);
    for (const Json& drop : giveDrops(call, "check_in")) reply["rewards"].push_back(drop);
    if (sharesByItself(call) && !isShared(call, id)) reply["share_count"] = shareWithFriends(call, id);
  } else if (kind == visitor) {
    visit(call, id);
    reply["rewards"] = giveDrops(call, "visit");
  } else {
    throw Refusal(Code::refused, "nobody enters a portal like this");
  }
  reply.update(trainAccess(call, kind == checkIn ? checkInExp : visitExp));
  reply["updated"] = updatesOf(call);
  return reply;
}

Json sharePortal(Call& call) {
  const std::int64_t portal = placeOf(call, call.idInPath()).id;
  if (isShared(call, portal)) throw Refusal(Code::shareTwice, "this portal is shared already");
  if (call.store.number(0, "SELECT 1 FROM visits WHERE player = ? AND portal = ?", call.player, portal) == 0)
    throw Refusal(Code::refused, "only a portal that the player knows can be shared");
  return {{"share_count", shareWithFriends(call, portal)}};
}

Json listShares(Call& call) {
  Json shares = Json::array();
  for (Query row(call.store,
                 "SELECT id, portal, player, time, visited_at, cooldown_to FROM shares"
                 " WHERE other = ? AND time > ? ORDER BY id DESC LIMIT 100",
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

// Kind 0: where the player checked in. Kind 1: where the player came through a share, and whose it was.
Json listVisits(Call& call) {
  const char* const query = call.idInPath() == 0
                                ? "SELECT -1, portal, player, last_at, cooldown_to FROM visits"
                                  " WHERE player = ? ORDER BY last_at DESC LIMIT 100"
                                : "SELECT id, portal, player, visited_at, cooldown_to FROM shares"
                                  " WHERE other = ? AND visited_at > 0 ORDER BY visited_at DESC LIMIT 100";
  Json visits = Json::array();
  for (Query row(call.store, query, call.player); row.next();) {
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
