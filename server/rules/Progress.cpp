/*
 * Keeps the numbers that measure a player's progress, turns them into earned trophies, and rolls
 * for dropped items. count() and atLeast() write named counters, which reachedOf() reads back
 * along with values taken from other tables. findNewTrophies() works from these stored values, so
 * the counters must be written before it runs. Drops are separate from this: giveDrops() wraps the
 * items from giveDroppedItems() in the entries that rewardOf() builds.
 */
#include "server/rules/Progress.h"

#include <map>

#include "server/rules/Grants.h"
#include "server/rules/Records.h"

void count(Call& call, const char* what, std::int64_t times) {
  call.store.run(
      "INSERT INTO counters(player, name, value) VALUES(?, ?, ?)"
      " ON CONFLICT(player, name) DO UPDATE SET value = value + excluded.value",
      call.player, what, times);
  call.changes.progress = true;
}

// A lower value leaves the counter as it is: after 7, reporting 5 keeps 7 and reporting 9 stores
// 9.
void atLeast(Call& call, const char* what, std::int64_t reached) {
  call.store.run(
      "INSERT INTO counters(player, name, value) VALUES(?, ?, ?)"
      " ON CONFLICT(player, name) DO UPDATE SET value = max(value, excluded.value)",
      call.player, what, reached);
  call.changes.progress = true;
}

std::int64_t reachedOf(Call& call, const std::string& what) {
  if (what == "book")
    return call.store.number(0, "SELECT count(*) FROM book WHERE player = ? AND owned = 1", call.player);
  if (what == "monster_level")
    return call.store.number(0, "SELECT max(highest_level) FROM book WHERE player = ?", call.player);
  if (what == "skill_level")
    return call.store.number(0, "SELECT max(askill_level) FROM monsters WHERE player = ?", call.player);
  if (what == "friend")
    return call.store.number(0, "SELECT count(*) FROM friends WHERE player = ?", call.player);
  if (what == "player_level")
    return call.store.number(0, "SELECT level FROM players WHERE id = ?", call.player);
  // Other names are counters, and one that was never written gives 0. A counter stored under a
  // name handled above would not be read here.
  return call.store.number(0, "SELECT value FROM counters WHERE player = ? AND name = ?", call.player, what);
}

bool isOnOffer(const Table::Row& trophy, std::int64_t now) {
  return now >= timeOf(trophy.text("FromDate"), 0) && now <= timeOf(trophy.text("ToDate"), INT64_MAX);
}

std::map<std::int64_t, std::int64_t> trophyLevelsOf(Call& call) {
  std::map<std::int64_t, std::int64_t> levels;
  for (const Table::Row& trophy : call.world.masters.table("trophy")) {
    const auto [group, isFirst] = levels.try_emplace(trophy.number("GroupID"), 0);
    std::int64_t& level = group->second;
    // Without inTurn, the first row's condition sets the level of the whole group. With it, the
    // table must list the levels in rising order: if the conditions of 1 and 3 are met but not
    // that of 2, the level stays at 1.
    if (trophy.number("inTurn") == 0) {
      if (isFirst) level = reachedOf(call, trophy.text("condition"));
    } else if (level + 1 == trophy.number("TrophyLevel") && reachedOf(call, trophy.text("condition")) > 0) {
      ++level;
    }
  }
  return levels;
}

void findNewTrophies(Call& call) {
  const auto levels = trophyLevelsOf(call);
  for (const Table::Row& trophy : call.world.masters.table("trophy")) {
    // A counter at 12 earns levels 5 and 10 but not 20. The dates are checked here and not in
    // trophyLevelsOf(), so an expired step still counts towards later ones.
    if (levels.at(trophy.number("GroupID")) < trophy.number("TrophyLevel") || !isOnOffer(trophy, call.now))
      continue;
    call.store.run("INSERT OR IGNORE INTO trophies(player, trophy) VALUES(?, ?)", call.player,
                   trophy.number("TrophyID"));
  }
}

Json rewardOf(const Item& item, std::int64_t count) {
  return {{"reward",
           {{"itemInfo", {{"itemCategory", item.category}, {"itemID", item.id}}},
            {"itemUUID", nullptr},
            {"value", count}}},
          {"reward_count", count},
          {"is_new", false},
          {"eaten", false},
          {"via_present", false},
          {"sold", false}};
}

Json giveDroppedItems(Call& call, const std::string& place, double luck) {
  Json items = Json::array();
  for (const Table::Row& drop : call.world.drops) {
    if (drop.text("place") != place) continue;
    // With 30 percent and a luck of 5, rolls below 35 succeed. Each matching row has its own roll,
    // so one call can give several items or none.
    if (std::uniform_real_distribution<double>(0, 100)(call.world.dice) >= drop.real("percent") + luck)
      continue;
    const Item item = itemWithId(call, drop.text("item"));
    giveItem(call, item, drop.number("count"));
    items.push_back(itemOf(item, drop.number("count")));
  }
  return items;
}

Json giveDrops(Call& call, const char* place, double luck) {
  Json rewards = Json::array();
  for (const Json& item : giveDroppedItems(call, place, luck))
    rewards.push_back(rewardOf({item.at("item_category"), item.at("item_id")}, item.at("value")));
  return rewards;
}
