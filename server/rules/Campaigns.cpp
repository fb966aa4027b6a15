#include "server/rules/Campaigns.h"

#include <string_view>

#include "server/rules/Grants.h"
#include "server/rules/Progress.h"

namespace {

constexpr std::int64_t couponCampaign = 2;
constexpr std::int64_t couponMenu = 256;  // the flag of portals that give out this campaign's coupons

// Whether today is the wanted day of the week. An empty text means every day.
bool isWeekday(const std::string& wanted, std::int64_t now) {
  constexpr std::string_view days[] = {"木", "金", "土", "日", "月", "火", "水"};  // 1970 began on a Thursday
  return wanted.empty() || wanted.starts_with(days[dayOf(now) % 7]);
}

bool isWithinDates(const Table::Row& row, std::int64_t now) {
  return now >= timeOf(row.text("startDate"), 0) && now < timeOf(row.text("endDate"), INT64_MAX);
}

bool isOpen(const Table::Row& window, std::int64_t now) {
  return isWithinDates(window, now) && isWeekday(window.text("dayOfWeek"), now);
}

bool handsOutCoupons(Call& call, const Place& place) {
  return (place.functions & couponMenu) != 0 && campaignRuns(call, couponCampaign);
}

// Gives a coupon: at most one a day, and none of a kind that the player still has unused.
void giveCoupon(Call& call, const Place& place, Json& rewards) {
  const std::int64_t last =
      call.store.number(0, "SELECT max(got_at) FROM coupons WHERE player = ? AND portal != 0", call.player);
  if (dayOf(last) == dayOf(call.now)) return;
  for (const Table::Row& kind : call.world.masters.table("item_coupon")) {
    const std::string& item = kind.text("itemId");
    if (kind.number("atPortals") == 0 || !isWithinDates(kind, call.now) ||
        call.store.number(
            0, "SELECT 1 FROM coupons WHERE player = ? AND item = ? AND used_at = 0 AND NOT deleted",
            call.player, item) != 0)
      continue;
    call.store.run("INSERT INTO coupons(player, item, portal, got_at) VALUES(?, ?, ?, ?)", call.player, item,
                   place.id, call.now);
    rewards.push_back(rewardOf({ItemCategory::coupon, item}, 1));
    return;
  }
}

}  // namespace

bool campaignRuns(Call& call, std::int64_t campaign) {
  for (const Table::Row& window : call.world.masters.table("campaign"))
    if (window.number("campaignId") == campaign && isOpen(window, call.now)) return true;
  return false;
}

Json campaignsAt(Call& call, const Place& place) {
  return handsOutCoupons(call, place) ? Json::array({couponCampaign}) : Json::array();
}

// The rewards of campaign N are the rows of the table "drops" with the place "campaignN".
Json giveCampaignGifts(Call& call, const Place& place) {
  Json rewards = Json::array();
  for (const Table::Row& window : call.world.masters.table("campaign")) {
    if (!isOpen(window, call.now)) continue;
    for (const Json& reward : giveDrops(call, ("campaign" + window.text("campaignId")).c_str()))
      rewards.push_back(reward);
  }
  if (handsOutCoupons(call, place)) giveCoupon(call, place, rewards);
  return rewards;
}
