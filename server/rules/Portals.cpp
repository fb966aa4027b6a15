#include <cmath>
#include <cstdio>

#include "server/map/Portals.h"
#include "server/rules/BossFights.h"
#include "server/rules/Campaigns.h"
#include "server/rules/Grants.h"
#include "server/rules/Places.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t mostPortals = 200, cooldown = 30 * 60, sharedFor = 24 * 3600,
                       visitCooldown = 24 * 3600;
constexpr std::int64_t checkInExp = 5, visitExp = 2, mostVisitors = 30;
constexpr double farthest = 3;  // kilometres
constexpr int checkIn = 1, visitor = 2;

// "@latitude,longitude,kilometres"
std::vector<Place> placesAround(Call& call) {
  double latitude = 0, longitude = 0, range = 0;
  if (std::sscanf(call.parts.at(0).c_str(), "@%lf,%lf,%lf", &latitude, &longitude, &range) != 3 ||
      !(std::abs(latitude) < 85 && std::abs(longitude) <= 180 && range >= 0 && range <= farthest)) {
    throw Refusal(Code::refused, "this is no area of the map");
  }
  const auto most = static_cast<std::size_t>(call.number("count", 1, mostPortals));
  std::vector<Place> places;
  for (const auto& portal : Landscape::portalsAround(latitude, longitude, range * 1000)) {
    if (places.size() == most) break;
    places.push_back(placeOf(call, portal.id));
  }
  return places;
}

Json statsOf(Call& call, const std::vector<Place>& places) {
  Json stats = Json::array();
  for (const Place& place : places) stats.push_back(portalStatOf(call, place));
  return stats;
}

void enter(Call& call, std::int64_t portal) {
  const std::int64_t open = call.store.number(
      0, "SELECT cooldown_to FROM visits WHERE player = ? AND portal = ?", call.player, portal);
  if (open > call.now) throw Refusal(Code::checkInTooEarly, "the player was here a moment ago");
  call.store.run(
      "INSERT INTO visits(player, portal, last_at, cooldown_to) VALUES(?1, ?2, ?3, ?3 + ?4)"
      " ON CONFLICT(player, portal) DO UPDATE SET last_at = ?3, cooldown_to = ?3 + ?4, times = times + 1",
      call.player, portal, call.now, cooldown);
  count(call, "check_in");
  atLeast(call, "portal_kinds",
          call.store.number(0, "SELECT count(*) FROM visits WHERE player = ?", call.player));
}

// Through a portal that a friend has shared.
void visit(Call& call, std::int64_t share) {
  if (call.store.run("UPDATE shares SET visited_at = ?1, cooldown_to = ?1 + ?2 WHERE id = ?3 AND other = ?4"
                     " AND cooldown_to <= ?1 AND time + ?5 > ?1",
                     call.now, visitCooldown, share, call.player, sharedFor) == 0) {
    throw Refusal(Code::checkInTooEarly, "this share cannot be visited");
  }
}

Json shareOf(Call& call, const Query& row, std::int64_t profil) {
  const Place place = placeOf(call, row.number(1));
  return {{"info",
           {{"share_id", row.number(0)},
            {"portal_id", row.number(1)},
            {"user_id", row.number(2)},
            {"to_user_id", row.number(3)},
            {"share_time", row.number(4)},
            {"visit_time", row.number(5)},
            {"cool_down_time", row.number(6)},
            {"is_new", row.number(5) == 0},
            {"valid", row.number(4) + sharedFor > call.now}}},
          {"portal", portalInfoOf(place)},
          {"profil", profilOf(call.store, profil)}};
}

}  // namespace

Json listPortals(Call& call) {
  const auto places = placesAround(call);
  Json infos = Json::array();
  for (const Place& place : places) infos.push_back(portalInfoOf(place));
  return {{"portal_infos", infos},
          {"portal_stats", statsOf(call, places)},
          {"nearest_portal", infos.empty() ? Json() : infos.at(0)}};
}

Json listPortalStats(Call& call) { return {{"portal_stats", statsOf(call, placesAround(call))}}; }

Json showPortal(Call& call) {
  const Place place = placeOf(call, call.idInPath());
  Json users = Json::array();
  for (Query row(call.store, "SELECT player FROM visits WHERE portal = ? ORDER BY last_at DESC LIMIT ?",
                 place.id, mostVisitors);
       row.next();) {
    users.push_back(profilOf(call.store, row.number(0)));
  }
  const BossFight fight = fightAt(call, place.id);
  return {{"detail",
           {{"info", portalInfoOf(place)},
            {"stat", portalStatOf(call, place)},
            {"bginfo", Json::array()},
            {"checkin_users", users},
            {"announce", ""}}},
          {"boss_info", fight.id ? bossInfoOf(call, fight) : Json()},
          {"retry_cost", fight.id ? retryCostOf(call, fight) : 0},
          {"boss_list", lineUpOf(call, place)}};
}

Json checkInAtPortal(Call& call) {
  const std::int64_t id = call.idInPath(0), kind = call.idInPath(1);
  if (kind == checkIn) {
    enter(call, placeOf(call, id).id);
  } else if (kind == visitor) {
    visit(call, id);
  } else {
    throw Refusal(Code::refused, "nobody enters a portal like this");
  }
  Json reply = trainAccess(call, kind == checkIn ? checkInExp : visitExp);
  Json rewards = kind == checkIn ? giveCampaignGifts(call, placeOf(call, id)) : Json::array();
  for (const Json& drop : giveDrops(call, kind == checkIn ? "check_in" : "visit")) rewards.push_back(drop);
  reply["rewards"] = rewards;
  reply["share_count"] = 0;
  reply["updated"] = updatesOf(call);
  return reply;
}

Json sharePortal(Call& call) {
  const Place place = placeOf(call, call.idInPath());
  if (call.store.number(0, "SELECT shared_until FROM visits WHERE player = ? AND portal = ?", call.player,
                        place.id) > call.now) {
    throw Refusal(Code::shareTwice, "this portal is shared already");
  }
  if (call.store.run("UPDATE visits SET shared_until = ? WHERE player = ? AND portal = ?",
                     call.now + sharedFor, call.player, place.id) == 0) {
    throw Refusal(Code::refused, "only a portal that the player knows can be shared");
  }
  const int friends = call.store.run(
      "INSERT INTO shares(portal, player, other, time) SELECT ?, player, other, ? FROM friends WHERE player "
      "= ?",
      place.id, call.now, call.player);
  return {{"share_count", friends}};
}

Json listShares(Call& call) {
  Json shares = Json::array();
  for (Query row(call.store, "SELECT * FROM shares WHERE other = ? AND time > ? ORDER BY id DESC LIMIT 100",
                 call.player, call.now - sharedFor);
       row.next();) {
    shares.push_back(shareOf(call, row, row.number(2)));
  }
  return {{"portal_shares", shares}};
}

// Kind 0: where the player was. Kind 1: who came through the player's shares.
Json listVisits(Call& call) {
  Json visits = Json::array();
  const auto add = [&](std::int64_t share, std::int64_t portal, std::int64_t user, std::int64_t time,
                       std::int64_t end) {
    visits.push_back({{"info",
                       {{"share_id", share},
                        {"portal_id", portal},
                        {"user_id", user},
                        {"visit_date", dayOf(time)},
                        {"visit_time", time},
                        {"cool_down_time", end}}},
                      {"portal", portalInfoOf(placeOf(call, portal))},
                      {"profil", profilOf(call.store, user)}});
  };
  if (call.idInPath() == 0) {
    for (Query row(call.store,
                   "SELECT portal, last_at, cooldown_to FROM visits WHERE player = ? ORDER BY last_at DESC "
                   "LIMIT 100",
                   call.player);
         row.next();) {
      add(-1, row.number(0), call.player, row.number(1), row.number(2));
    }
  } else {
    for (Query row(
             call.store,
             "SELECT * FROM shares WHERE player = ? AND visited_at > 0 ORDER BY visited_at DESC LIMIT 100",
             call.player);
         row.next();) {
      add(row.number(0), row.number(1), row.number(3), row.number(5), row.number(6));
    }
  }
  return {{"portal_visitedes", visits}};
}
