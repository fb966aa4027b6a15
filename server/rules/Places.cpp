#include "server/rules/Places.h"

#include "server/map/Portals.h"
#include "server/rules/Campaigns.h"
#include "server/rules/Training.h"

namespace {

// What the player can do there, as the table says for its kind and level.
Place withFunctions(Call& call, Place place) {
  Json info = Json::object();
  for (const Table::Row& row : call.world.portalFunctions) {
    const std::int64_t theme = row.number("theme");  // 0 stands for all
    if ((theme != 0 && theme != place.theme) || place.level < row.number("level")) continue;
    place.functions |= row.number("flag");
    info[row.text("name")] = Json::parse(row.text("info"));
  }
  place.functionInfo = info.dump();
  return place;
}

// The words of a portal's name: a beginning that any may have, and an ending that says what it is.
std::string nameOf(Call& call, const Landscape::Portal& portal) {
  const auto wordOf = [&](int theme, int choice) {
    std::vector<std::string> words;
    for (const Table::Row& row : call.world.portalNames) {
      if (row.number("theme") == theme) words.push_back(row.text("text"));
    }
    return words.at(static_cast<std::size_t>(choice) % words.size());
  };
  return wordOf(0, portal.beginning) + wordOf(portal.theme, portal.ending);
}

}  // namespace

Place placeOf(Call& call, std::int64_t portal) {
  if (const auto found = Landscape::findPortal(portal)) {
    return withFunctions(call, {.id = found->id,
                                .name = nameOf(call, *found),
                                .latitude = found->latitude,
                                .longitude = found->longitude,
                                .theme = found->theme,
                                .level = found->level,
                                .element = found->element});
  }
  const auto row = call.world.masters.table("special_portal").findRow("portalId", std::to_string(portal));
  if (!row) throw Refusal(Code::portalNotFound, "there is no such portal");
  return {.id = portal,
          .name = row->text("name"),
          .latitude = row->real("latitude"),
          .longitude = row->real("longitude"),
          .theme = static_cast<int>(row->number("themeId")),
          .level = static_cast<int>(row->number("portalLevel")),
          .element = static_cast<int>(row->number("portalElement"))};
}

Json portalInfoOf(const Place& place) {
  return {{"portal_id", place.id},
          {"theme_id", place.theme},
          {"kind_id", 0},
          {"brand_id", 0},
          {"name", place.name},
          {"address", ""},
          {"prefecture_id", 0},
          {"prefecture", ""},
          {"city_id", 0},
          {"city", ""},
          {"tel", ""},
          {"latitude", place.latitude},
          {"longitude", place.longitude},
          {"portal_level", place.level},
          {"portal_element", place.element},
          {"portal_functions", place.functions},
          {"portal_function_info_json", place.functionInfo},
          {"portal_icon_id", 0},
          {"occupied", false}};
}

Json portalStatOf(Call& call, const Place& place) {
  Json stat = {{"portal_id", place.id},  {"sharing", false},     {"cooldown_to", 0},
               {"visit_cooldown_to", 0}, {"boss_id", 0},         {"challenged_count", 0},
               {"portal_boss_level", 0}, {"special_icon_id", 0}, {"campaign_list", campaignsAt(call, place)}};
  Query own(call.store, "SELECT cooldown_to, shared_until FROM visits WHERE player = ? AND portal = ?",
            call.player, place.id);
  if (own.next()) {
    stat["cooldown_to"] = own.number(0);
    stat["sharing"] = own.number(1) > call.now;
  }
  Query fight(call.store, "SELECT id, level FROM fights WHERE portal = ? AND finished_at = 0 AND end_at >= ?",
              place.id, call.now);
  if (fight.next()) {
    stat["boss_id"] = fight.number(0);
    stat["portal_boss_level"] = fight.number(1);
  }
  return stat;
}

Json trainAccess(Call& call, std::int64_t exp) {
  std::int64_t level = 0, had = 0;
  {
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
  const auto last = static_cast<std::int64_t>(levels.size());
  had += exp;
  while (level < last && had >= needOf(level)) had -= needOf(level++);
  if (level >= last) had = 0;
  call.store.run("UPDATE players SET portal_access_level = ?, portal_access_level_exp = ? WHERE id = ?",
                 level, had, call.player);
  call.changes.player = true;
  return {{"portal_access_level_exp", beforeAfter(exp, expBefore, had)},
          {"portal_access_level", beforeAfter(level - levelBefore, levelBefore, level)}};
}
