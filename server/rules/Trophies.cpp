/*
 * Lists the trophies of a player by group and hands out their rewards. A row in trophies stands
 * for an achieved trophy; its flags seen and received tell whether it still counts as new and
 * whether its reward was given. A status call may look for new trophies, then gives rewards if
 * asked, and reads the final state last, so the order of its steps matters.
 */
#include <algorithm>
#include <map>

#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

// What one call has given, gathered for the reply. count is the number of trophies, while summary
// adds up pieces by category: rewards of 5 and 10 in one category make a count of 2 and a sum of
// 15.
struct Rewards {
  std::int64_t count = 0;
  Json items = Json::array(), monsters = Json::array();
  std::map<std::int64_t, std::int64_t> summary;
};

void giveReward(Call& call, const Table::Row& trophy, Rewards& rewards) {
  const Table::Row reward = call.world.masters.table("trophy_reward").row("RewardID", trophy.text("DropID"));
  const Item item{reward.number("ItemCategory"), reward.text("ItemID")};
  const std::int64_t number = reward.number("Num");
  // A passive skill works by the trophy itself, so nothing has to be given.
  if (item.category != ItemCategory::passiveSkill) sendPresent(call, item, number, "トロフィーのごほうび");
  // A passive skill is also listed here and marked as received below, so its trophy doesn't come
  // up again.
  if (item.category == ItemCategory::monster)
    rewards.monsters.push_back({{"monster_type", item.id}, {"via_present", true}});
  else
    rewards.items.push_back(itemOf(item, number));
  rewards.summary[item.category] += number;
  ++rewards.count;
  call.store.run("UPDATE trophies SET received = 1 WHERE player = ? AND trophy = ?", call.player,
                 trophy.number("TrophyID"));
}

// The state of each trophy group. A group is one achievement, with its levels in the order of the table.
Json groupsOf(Call& call, const Json& have) {
  const auto levels = trophyLevelsOf(call);
  Json groups = emptyObject();
  for (const Table::Row& trophy : call.world.masters.table("trophy")) {
    const bool isAchieved = std::find(have.begin(), have.end(), Json(trophy.text("TrophyID"))) != have.end();
    // An achieved trophy stays in the list after its offer has ended.
    if (!isAchieved && !isOnOffer(trophy, call.now)) continue;
    Json& group = groups[trophy.text("GroupID")];
    if (group.is_null()) {
      group = {{"trophy_group_id", trophy.number("GroupID")},
               {"achieved_trophy_ids_tmp", Json::array()},
               {"notachieved_trophy_ids_tmp", Json::array()},
               {"now_level", std::min<std::int64_t>(levels.at(trophy.number("GroupID")), INT32_MAX)},
               {"level_max", 0},
               {"now_trophy_id", 0},
               {"now_need_level", 0},
               {"next_trophy_id", 0},
               {"next_need_level", 0}};
    }
    const std::int64_t id = trophy.number("TrophyID"), level = trophy.number("TrophyLevel");
    group[isAchieved ? "achieved_trophy_ids_tmp" : "notachieved_trophy_ids_tmp"].push_back(
        trophy.text("TrophyID"));
    // Later rows overwrite earlier ones, so the result depends on the order of the table. With
    // levels 10, 50 and 100, the first two achieved and a counter of 60, now_need_level is 50,
    // next_need_level and level_max are 100 and now_level is 60.
    group["level_max"] = level;
    if (isAchieved) {
      // A counter such as the number of friends may fall again, but the trophy stays.
      group["now_level"] = std::max(group["now_level"].get<std::int64_t>(), level);
      group["now_trophy_id"] = id;
      group["now_need_level"] = level;
    } else if (group["next_trophy_id"] == 0) {
      group["next_trophy_id"] = id;
      group["next_need_level"] = level;
    }
  }
  return groups;
}

// The query takes the player as its parameter and yields the id in its first column. Ids become
// texts, as they are compared with texts of the table. All rows are read before this returns, so
// callers may change the table while they go through the list.
Json idsOf(Call& call, Sql query) {
  Json ids = Json::array();
  for (Query row(call.store, query, call.player); row.next();) ids.push_back(std::to_string(row.number(0)));
  return ids;
}

}  // namespace

Json trophyStatus(Call& call) {
  if (call.flag("update_status")) findNewTrophies(call);
  // Read before seen is set below, or a call that receives rewards would report nothing as new.
  const Json isNew = idsOf(call, "SELECT trophy FROM trophies WHERE player = ? AND seen = 0");
  Rewards rewards;
  if (call.flag("receive_rewards")) {
    const std::int64_t only = call.number("trophy_id", 0, INT64_MAX);
    for (const Json& id : idsOf(call, "SELECT trophy FROM trophies WHERE player = ? AND received = 0")) {
      // A trophy_id of 0 stands for all rewards that wait.
      if (only != 0 && id != std::to_string(only)) continue;
      giveReward(call, call.world.masters.table("trophy").row("TrophyID", id.get<std::string>()), rewards);
    }
    call.store.run("UPDATE trophies SET seen = 1 WHERE player = ?", call.player);
  }
  const Json have = idsOf(call, "SELECT trophy FROM trophies WHERE player = ?");
  Json summary = Json::array();
  for (const auto& [category, number] : rewards.summary)
    summary.push_back({{"summary_category_id", category}, {"item_count", number}});
  return {{"trophy_group_list", groupsOf(call, have)},
          {"have_trophy", have},
          {"unreceived_trophy", idsOf(call, "SELECT trophy FROM trophies WHERE player = ? AND received = 0")},
          {"new_trophy", isNew},
          {"received_counts", rewards.count},
          {"received_rewards", rewards.items},
          {"received_monsters", rewards.monsters},
          {"received_summary", summary}};
}

Json checkTrophies(Call& call) {
  call.number("trophy_category", 0, INT32_MAX);
  // Only seen changes, so rewards that wait can still be received through trophyStatus.
  call.store.run("UPDATE trophies SET seen = 1 WHERE player = ?", call.player);
  return emptyObject();
}
