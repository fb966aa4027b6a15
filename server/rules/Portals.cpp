/*
 * Answers the calls about the map and its portals: listing an area, showing one portal, and
 * entering a portal by check-in or as a visitor of a share. An Area reads its bounds from the path
 * and yields Places, from which the infos and stats are made. A check-in passes through enter,
 * which enforces the waiting time and records the visit before anything is given. standingOf
 * derives a title from the recorded visits and victories, and that title in turn shortens the next
 * waiting time and raises what a repeated check-in counts.
 */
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
#include "server/rules/Shares.h"

namespace {

// The waiting time is in seconds: 30 * 60 = 1800.
constexpr std::int64_t mostPortals = 200, cooldown = 30 * 60;
constexpr std::int64_t checkInExp = 5, visitExp = 2, mostVisitors = 30;
constexpr std::int64_t pointsOfCheckIn = 15, pointsOfVictory = 50;  // contribution points
constexpr double farthest = 3;                                      // in kilometres
constexpr int checkIn = 1, visitor = 2;
constexpr std::int64_t lastLastingTitle = 20;  // titles above this one are earned anew each week

// An area of the map from the path, "@latitude,longitude,kilometres".
struct Area {
  double latitude = 0, longitude = 0, range = 0;

  // All three numbers have to be read. The limits are written as a negated condition so that
  // "nan", which sscanf accepts, is refused too: every comparison with it is false.
  explicit Area(const Call& call) {
    if (std::sscanf(call.parts.at(0).c_str(), "@%lf,%lf,%lf", &latitude, &longitude, &range) != 3 ||
        !(std::abs(latitude) <= 90 && std::abs(longitude) <= 360 && range >= 0 && range <= farthest))
      throw Refusal(Code::refused, "this is no area of the map");
  }
  std::vector<Place> places(Call& call) const {
    const auto most = static_cast<std::size_t>(call.number("count", 1, mostPortals));
    std::vector<Place> found;
    // The range is in kilometres and is passed on in metres: 1.5 becomes 1500.
    for (const auto& portal : Landscape::portalsAround(latitude, longitude, range * 1000, most))
      found.push_back(placeOf(call, portal));
    return found;
  }
};

// The result can be longer than the list of places, since the portals of the table are added even
// to an empty area. listPortals adds them to the stats but not to "portal_infos".
Json statsOf(Call& call, const std::vector<Place>& places) {
  Json stats = Json::array();
  for (const Place& place : places) stats.push_back(portalStatOf(call, place));
  // The portals named in a table always stand next to the player, so they belong to every area.
  for (const Table::Row& row : call.world.masters.table("special_portal"))
    stats.push_back(portalStatOf(call, placeOf(call, row.number("portalId"))));
  return stats;
}

// The visitors of a portal; the latest stands last.
Json visitorsOf(Call& call, std::int64_t portal) {
  std::vector<Visit> visits = neighboursAt(call, portal);
  // Neighbours' contributions are worked out here from their number of visits: 4 visits give 4 *
  // 15 = 60 points.
  for (Visit& visit : visits) visit.contribution = visit.times * pointsOfCheckIn;
  // Takes the latest 30 stored visits; neighbours come on top of that limit. The contribution
  // comes from standingOf and so includes victories as well as check-ins.
  for (Query row(call.store,
                 "SELECT player, last_at, times FROM visits WHERE portal = ? ORDER BY last_at DESC LIMIT ?",
                 portal, mostVisitors);
       row.next();) {
    visits.push_back(
        {row.number(0), row.number(1), row.number(2), standingOf(call, row.number(0), portal).contribution});
  }
  // Sorts from the oldest visit to the latest. Being stable, it leaves neighbours ahead of stored
  // visitors with the same time, as they were added first.
  std::ranges::stable_sort(visits, {}, &Visit::time);
  Json users = Json::array();
  for (const Visit& visit : visits) {
    users.push_back(profilSeenBy(call, visit.player));
    users.back()["contribution"] = visit.contribution;
  }
  return users;
}

void enter(Call& call, std::int64_t portal) {
  // A visit that lies ahead is older than it says: the clock has been put back since.
  const std::int64_t open =
      call.store.number(0, "SELECT cooldown_to FROM visits WHERE player = ? AND portal = ? AND last_at <= ?",
                        call.player, portal, call.now);
  // A waiting time that ends exactly now no longer refuses the player.
  if (open > call.now) throw Refusal(Code::checkInTooEarly, "the player was here a moment ago");
  // Read before the visit is stored, so a title that this very check-in earns first takes effect
  // at the next one.
  const Standing own = standingOf(call, call.player, portal);
  // A first visit counts once for the week; later ones count 1 plus the title's extra check-ins.
  // With 5 minutes saved and 1 extra, the wait is 1800 - 300 = 1500 seconds and the counts rise by
  // 2. The expressions in SET see the old row, so "week = ?6" still compares the stored week
  // although the week is assigned in the same statement: 7 check-ins from an earlier week become 0
  // + 2.
  call.store.run(
      "INSERT INTO visits(player, portal, last_at, cooldown_to, week, week_times)"
      " VALUES(?1, ?2, ?3, ?3 + ?4, ?6, 1)"
      " ON CONFLICT(player, portal) DO UPDATE SET last_at = ?3, cooldown_to = ?3 + ?4, times = times + ?5,"
      " week = ?6, week_times = iif(week = ?6, week_times, 0) + ?5",
      call.player, portal, call.now, cooldown - 60 * own.minutesSaved, 1 + own.extraCheckIns,
      weekOf(call.now));
  count(call, "check_in");
  // There is one row for each pair of player and portal, so this counts different portals. It has
  // to follow the insertion to include the present one.
  atLeast(call, "portal_kinds",
          call.store.number(0, "SELECT count(*) FROM visits WHERE player = ?", call.player));
}

// Players who never saved options have null there, which counts as switched on, in line with the
// default in loadOptions.
bool sharesByItself(Call& call) {
  return call.store.number(
             1, "SELECT ifnull(json_extract(options, '$.share_auto'), 1) FROM players WHERE id = ?",
             call.player) != 0;
}

}  // namespace

Standing standingOf(Call& call, std::int64_t player, std::int64_t portal) {
  // Deeds are counted twice, over all time and for the current week. 3 check-ins and 2 victories
  // make 3 * 15 + 2 * 50 = 145 points.
  struct Deeds {
    std::int64_t checkIns = 0, victories = 0;
    std::int64_t contribution() const { return checkIns * pointsOfCheckIn + victories * pointsOfVictory; }
  } ever, thisWeek;
  // Weekly counts stored under another week are read as 0, so nothing has to reset them when a
  // week begins.
  const std::int64_t week = weekOf(call.now);
  if (Query row(call.store,
                "SELECT times, iif(week = ?3, week_times, 0) FROM visits WHERE player = ?1 AND portal = ?2",
                player, portal, week);
      row.next())
    ever.checkIns = row.number(0), thisWeek.checkIns = row.number(1);
  // A player can have several rows of victories at one portal, so they are added up.
  for (Query row(
           call.store,
           "SELECT times, iif(week = ?3, week_times, 0) FROM victories WHERE player = ?1 AND portal = ?2",
           player, portal, week);
       row.next();)
    ever.victories += row.number(0), thisWeek.victories += row.number(1);

  Standing standing{.checkIns = ever.checkIns, .contribution = ever.contribution()};
  // The last row whose two conditions are both met wins, so the order of the table matters. Its
  // advantages replace those of earlier rows and don't add up. The loop goes on after a row that
  // fails, because a later one may be judged by other counts.
  for (const Table::Row& row : call.world.masters.table("portal_official")) {
    const Deeds& judged = row.number("titleID") > lastLastingTitle ? thisWeek : ever;
    if (judged.checkIns < row.number("totalCheckIn") || judged.contribution() < row.number("contribution"))
      continue;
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
  // The nearest portal is searched without the range, so it may lie outside the area and is given
  // even if the area holds none.
  return {{"portal_infos", std::move(infos)},
          {"portal_stats", statsOf(call, places)},
          {"nearest_portal",
           portalInfoOf(placeOf(call, Landscape::nearestPortal(area.latitude, area.longitude)))}};
}

Json listPortalStats(Call& call) { return {{"portal_stats", statsOf(call, Area(call).places(call))}}; }

Json showPortal(Call& call) {
  const Place place = placeOf(call, call.idInPath());
  // An id of 0 means that there is no fight; then "boss_info" is null and "retry_cost" is 0.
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
          {"retry_cost", fight.id ? entryCostOf(call, fight) : 0},
          {"boss_list", lineUpOf(call, place)}};
}

Json checkInAtPortal(Call& call) {
  const std::int64_t id = call.idInPath(0), kind = call.idInPath(1);
  Json reply = {{"share_count", 0}};
  if (kind == checkIn) {
    // The order matters: an unknown portal is refused before a visit is written, and a player who
    // comes too early is refused before gifts and drops are given.
    const Place place = placeOf(call, id);
    enter(call, id);
    reply["rewards"] = giveCampaignGifts(call, place);
    for (const Json& drop : giveDrops(call, "check_in")) reply["rewards"].push_back(drop);
    if (sharesByItself(call) && !isShared(call, id)) reply["share_count"] = shareWithFriends(call, id);
  } else if (kind == visitor) {
    visitShare(call, id);
    reply["rewards"] = giveDrops(call, "visit");
  } else {
    throw Refusal(Code::refused, "nobody enters a portal like this");
  }
  // Other kinds were refused above, so this is either a check-in with 5 points of experience or a
  // visit with 2.
  reply.update(trainAccess(call, kind == checkIn ? checkInExp : visitExp));
  reply["updated"] = updatesOf(call);
  return reply;
}
