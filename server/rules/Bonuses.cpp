#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

// The type of the beginners' login bonus, which a player gets only once. The other types start again after
// their last day.
constexpr std::int64_t forBeginners = 2;

// The reward for a day of a login bonus; days count from 1.
const Table::Row rewardOf(Call& call, const std::string& bonus, std::int64_t day) {
  for (const Table::Row& row : call.world.masters.table("login_bonus_group"))
    if (row.text("ID") == bonus && row.number("count") == day)
      return call.world.masters.table("login_bonus_item").row("ID", row.text("groupID"));
  throw std::runtime_error("login bonus " + bonus + " has no day " + std::to_string(day));
}

}  // namespace

// Gives the next day of every running login bonus, once a day. The rewards arrive as presents.
Json loginBonus(Call& call) {
  const std::int64_t today = dayOf(call.now);
  Json bonuses = Json::array();
  for (const Table::Row& bonus : call.world.masters.table("login_bonus")) {
    if (call.now < timeOf(bonus.text("fromDate"), 0) || call.now > timeOf(bonus.text("toDate"), INT64_MAX))
      continue;
    const std::int64_t id = bonus.number("ID"), days = bonus.number("rewardCount");
    std::int64_t count = 0;
    {
      Query row(call.store, "SELECT count, day FROM login_bonuses WHERE player = ? AND bonus = ?",
                call.player, id);
      if (row.next()) {
        if (row.number(1) == today) continue;
        count = row.number(0);
      }
    }
    if (count >= days) {
      if (bonus.number("type") == forBeginners) continue;
      count = 0;
    }
    ++count;
    if (!bonus.text("counter").empty()) ::count(call, bonus.text("counter").c_str());
    call.store.run("INSERT OR REPLACE INTO login_bonuses(player, bonus, count, day) VALUES(?, ?, ?, ?)",
                   call.player, id, count, today);

    const Table::Row reward = rewardOf(call, bonus.text("ID"), count);
    const Item item{reward.number("itemCategory"), reward.text("itemID")};
    const std::int64_t value = reward.number("value");
    sendPresent(call, item, value, bonus.text("name") + " " + std::to_string(count) + "日目");
    const bool isMonster = item.category == ItemCategory::monster;
    bonuses.push_back(
        {{"loginbonus_id", id},
         {"bonus_count", count},
         {"received_items_tmp", isMonster ? Json::array() : Json::array({itemOf(item, value)})},
         {"received_monsters",
          isMonster ? Json::array({{{"monster_type", item.id}, {"via_present", true}}}) : Json::array()}});
  }
  return {{"LoginBonus", bonuses}};
}
