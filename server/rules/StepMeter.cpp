/*
 * Stores the steps that the game reports for each day and pays rewards for the marks they pass. A
 * row of walks keeps two counts: steps, the highest report so far, and rewarded, the steps already
 * paid for. A call first stores the new reports, then goes through all stored days and, if the
 * game asks for rewards, pays for the gap between the two counts.
 */
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <map>

#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t mostSteps = 100000, mostPoints = 100, week = 7;

// A day as the game writes it, in eight digits: year, month, day.
std::string nameOf(std::int64_t day) {
  // The day is the number of days since 1970-01-01, so day 0 gives 19700101.
  const std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(day))};
  char text[32];
  std::snprintf(text, sizeof text, "%04d%02u%02u", static_cast<int>(date.year()),
                static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()));
  return text;
}

std::int64_t stepsIn(const Json& counts) {
  std::int64_t steps = 0;
  for (const Json& count : counts) {
    if (!count.is_number_integer() || count < 0) throw Refusal(Code::refused, "these are no steps");
    // Capped twice, so that neither a single count nor the sum exceeds mostSteps: 70000 and 50000
    // make 100000.
    steps = std::min(steps + std::min(count.get<std::int64_t>(), mostSteps), mostSteps);
  }
  return steps;
}

// Gives the rewards of the marks between two step counts of one day.
Json rewardDay(Call& call, std::int64_t day, std::int64_t from, std::int64_t to) {
  std::int64_t points = 0;
  Json items = emptyObject();
  for (const Table::Row& mark : call.world.masters.table("step_meter")) {
    const std::int64_t at = mark.number("walkValue");
    // The lower end is left out, as its mark was paid before, and the upper end is included. From
    // 1000 to 3000, a mark at 1000 gives nothing and one at 3000 pays.
    if (at <= from || at > to) continue;
    points += mark.number("monpoPoint");
    for (const Table::Row& reward : call.world.masters.table("step_meter_reward")) {
      if (reward.text("groupID") != mark.text("rewardGroupID")) continue;
      const Item item{reward.number("itemCategory"), reward.text("itemID")};
      giveItem(call, item, reward.number("num"));
      items[std::to_string(at)].push_back(itemOf(item, reward.number("num")));
    }
  }
  // The balance stops at mostPoints, but the reply names the full sum: 95 points and 10 more give
  // a balance of 100 and a monp of 10.
  call.store.run("UPDATE players SET monster_points = min(monster_points + ?, ?) WHERE id = ?", points,
                 mostPoints, call.player);
  return {{"date", nameOf(day)}, {"monp", points}, {"walk_counts", to}, {"items_tmp", items}};
}

}  // namespace

// The game reports the steps of the last days repeatedly. The count of a day only ever grows. Rewards are
// given when the player opens the step meter.
Json reportSteps(Call& call) {
  const std::int64_t today = dayOf(call.now);
  const Json& counts = call.object("walk_counts");
  // Only today and the six days before it are looked up, so a report for an older or a future day
  // is ignored.
  for (std::int64_t day = today - week + 1; day <= today; ++day) {
    const auto found = counts.find(nameOf(day));
    if (found == counts.end() || !found->is_array()) continue;
    call.store.run(
        "INSERT INTO walks(player, day, steps) VALUES(?, ?, ?)"
        " ON CONFLICT(player, day) DO UPDATE SET steps = max(steps, excluded.steps)",
        call.player, day, stepsIn(*found));
  }

  Json logs = emptyObject(), rewards = emptyObject();
  std::int64_t total = 0, totalBefore = 0, now = 0, before = 0;
  const std::int64_t points = monsterPointsOf(call);
  // The rows are read to the end first, because the loop over them writes to the same table.
  std::vector<std::array<std::int64_t, 3>> days;
  for (Query row(call.store, "SELECT day, steps, rewarded FROM walks WHERE player = ? ORDER BY day",
                 call.player);
       row.next();)
    days.push_back({row.number(0), row.number(1), row.number(2)});
  for (const auto& [day, steps, rewarded] : days) {
    total += steps;
    totalBefore += rewarded;
    if (day > today - week) logs[nameOf(day)] = steps;
    if (day == today) now = steps, before = rewarded;
    // Without the flag, rewarded stays behind and the day is paid in a later call, even when it is
    // too old for the logs by then.
    if (steps == rewarded || !call.flag("receive_rewards")) continue;
    rewards[nameOf(day)] = rewardDay(call, day, rewarded, steps);
    call.store.run("UPDATE walks SET rewarded = steps WHERE player = ? AND day = ?", call.player, day);
  }
  atLeast(call, "walk", total);
  return {{"today", nameOf(today)},
          {"today_walk_counts", now},
          {"total_walk_counts", total},
          {"today_walk_counts_before", before},
          {"total_walk_counts_before", totalBefore},
          {"walk_count_logs", logs},
          {"monp_before", points},
          {"monp_after", monsterPointsOf(call)},
          {"rewards", rewards},
          {"user_info", userInfoOf(call.store, call.player)},
          {"currency", currencyOf(call.store, call.player)},
          {"items", itemsOf(call.store, call.player)}};
}
