/*
 * Turns a portal into a Place and a Place into the JSON that the game reads. A portal given by its
 * id is looked up in the generated landscape first and then in the table "special_portal"; an id
 * found in neither refuses the call. portalInfoOf needs nothing but the Place, whereas
 * portalStatOf asks the store about visits and fights at the time of the call. trainAccess stands
 * apart from this: it adds experience to the player's portal access level, stores the result and
 * reports the change.
 */
#include "server/rules/Places.h"

#include "server/map/Portals.h"
#include "server/rules/BossFights.h"
#include "server/rules/Campaigns.h"
#include "server/rules/Records.h"

namespace {

constexpr int regions = 5;

// Adds the functions that the table lists for the portal's theme and level.
void addFunctions(Call& call, Place& place) {
  // The object is put together as text. "info" is inserted as it stands, so the table has to hold
  // valid JSON there, and names that need no escaping. Without a matching row the result is "{}".
  std::string members;
  for (const Table::Row& row : call.world.portalFunctions) {
    const std::int64_t theme = row.number("theme");  // 0 stands for all themes
    // A function applies from its level upwards: a row of level 3 is skipped at a portal of level
    // 2 and counts at levels 3 and 4.
    if ((theme != 0 && theme != place.theme) || place.level < row.number("level")) continue;
    place.functions |= row.number("flag");
    members += (members.empty() ? "\"" : ",\"") + row.text("name") + "\":" + row.text("info");
  }
  place.functionInfo = "{" + members + "}";
}

bool isOccupied(Call& call, std::int64_t portal) {
  return victoriesAt(call, portal, BossFight::guardian) != 0;
}

}  // namespace

Place placeOf(Call& call, const Landscape::Portal& portal) {
  const Gazetteer& words = call.world.gazetteer;
  const Gazetteer::Prefecture& prefecture = words.prefectureAt(portal.latitude, portal.longitude);
  const std::string theme = std::to_string(portal.theme);
  // The remainder spreads the quarters over the regions 1 to 5: quarter 7 gives 1 + 7 % 5 = 3.
  // Address, notice and functions still have their defaults here and are filled in below.
  Place place{.id = portal.id,
              .name = words.word("beginning", portal.beginning) + words.word("ending" + theme, portal.ending),
              .latitude = portal.latitude,
              .longitude = portal.longitude,
              .theme = portal.theme,
              .level = portal.level,
              .element = portal.element,
              .region = 1 + portal.quarter % regions,
              .prefectureId = prefecture.id,
              .prefecture = prefecture.name,
              .city = words.word("city", portal.city),
              .occupied = isOccupied(call, portal.id)};
  // With prefecture id 0 the address starts with the city, although place.prefecture still holds
  // the name.
  place.address = (prefecture.id != 0 ? prefecture.name : "") + place.city +
                  words.word("quarter", portal.quarter) + std::to_string(portal.block) + "丁目" +
                  std::to_string(portal.lot);
  // Portals with an odd lot keep an empty notice. The number that picks the beginning of the name
  // also picks the notice, so a portal's notice stays the same from call to call.
  if (portal.lot % 2 == 0) place.notice = words.word("notice" + theme, portal.beginning);
  addFunctions(call, place);
  return place;
}

Place placeOf(Call& call, std::int64_t portal) {
  // The landscape is asked first, so a generated portal hides a table row with the same id.
  if (const auto found = Landscape::findPortal(portal)) return placeOf(call, *found);
  const auto row = call.world.masters.table("special_portal").findRow("portalId", std::to_string(portal));
  if (!row) throw Refusal(Code::portalNotFound, "there is no such portal");
  // Members that aren't named here keep their defaults: region 1, no address, no notice, no
  // functions, and not occupied.
  return {.id = portal,
          .name = row->text("name"),
          .latitude = row->real("latitude"),
          .longitude = row->real("longitude"),
          .theme = static_cast<int>(row->number("themeId")),
          .level = static_cast<int>(row->number("portalLevel")),
          .element = static_cast<int>(row->number("portalElement"))};
}

// "tel" stays empty, because an invented telephone number could belong to somebody.
Json portalInfoOf(const Place& place) {
  // "city_id" carries the region, a number from 1 to 5, and doesn't identify the city in "city".
  return {{"portal_id", place.id},
          {"theme_id", place.theme},
          {"kind_id", 0},
          {"brand_id", 0},
          {"name", place.name},
          {"address", place.address},
          {"prefecture_id", place.prefectureId},
          {"prefecture", place.prefecture},
          {"city_id", place.region},
          {"city", place.city},
          {"tel", ""},
          {"latitude", place.latitude},
          {"longitude", place.longitude},
          {"portal_level", place.level},
          {"portal_element", place.element},
          {"portal_functions", place.functions},
          {"portal_function_info_json", place.functionInfo},
          {"portal_icon_id", 0},
          {"occupied", place.occupied}};
}

Json portalStatOf(Call& call, const Place& place) {
  const std::int64_t portal = place.id;
  // A visit that lies ahead is older than it says: the clock has been put back since.
  Query own(call.store,
            "SELECT iif(last_at > ?, 0, cooldown_to), shared_until FROM visits"
            " WHERE player = ? AND portal = ?",
            call.now, call.player, portal);
  // The fight is searched by portal alone, not by player. One that ends exactly now still counts
  // as open.
  Query fight(call.store, "SELECT id FROM fights WHERE portal = ? AND finished_at = 0 AND end_at >= ?",
              portal, call.now);
  // Columns may be read only after next() has found a row, so the values below are guarded by
  // these two flags.
  const bool isKnown = own.next(), hasBoss = fight.next();
  return {{"portal_id", portal},
          {"sharing", isKnown && own.number(1) > call.now},
          {"cooldown_to", isKnown ? own.number(0) : 0},
          {"visit_cooldown_to", 0},
          {"boss_id", hasBoss ? fight.number(0) : 0},
          {"challenged_count", 0},
          {"portal_boss_level", victoriesAt(call, portal, BossFight::boss) + 1},
          {"special_icon_id", 0},
          {"campaign_list", campaignsAt(call, place)}};
}

Json trainAccess(Call& call, std::int64_t exp) {
  std::int64_t level = 0, had = 0;
  {
    // The inner block ends the query before the UPDATE of the same row.
    Query row(call.store, "SELECT portal_access_level, portal_access_level_exp FROM players WHERE id = ?",
              call.player);
    row.next();
    level = row.number(0), had = row.number(1);
  }
  const std::int64_t levelBefore = level, expBefore = had;
  const Table& levels = call.world.masters.table("portal_access_level");
  const auto needOf = [&](std::int64_t at) {
    return levels.row("PortalAccessLv", std::to_string(at)).number("PortalAccessLvExp");
  };
  // The number of rows serves as the highest level, so the table has to number its levels from 1
  // without gaps.
  const auto last = static_cast<std::int64_t>(levels.size());
  // One gain can raise several levels. If level 1 needs 10 and level 2 needs 20, a player at level
  // 1 with 8 who gets 25 has 33, then 23 at level 2, then 3 at level 3. The level is compared with
  // the last one first, so no need is looked up for the last level.
  had += exp;
  while (level < last && had >= needOf(level)) had -= needOf(level++);
  // Experience beyond the last level is dropped.
  if (level >= last) had = 0;
  call.store.run("UPDATE players SET portal_access_level = ?, portal_access_level_exp = ? WHERE id = ?",
                 level, had, call.player);
  call.changes.player = true;
  return {{"portal_access_level_exp", beforeAfter(exp, expBefore, had)},
          {"portal_access_level", beforeAfter(level - levelBefore, levelBefore, level)}};
}
