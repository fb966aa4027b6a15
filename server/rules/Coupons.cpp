#include <algorithm>

#include "server/rules/Grants.h"
#include "server/rules/Places.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

// A value of "list_type": a list without the coupons that can still be used. The other values list all
// coupons that are not deleted: the game asks for one of them and sorts used and expired coupons itself.
constexpr std::int64_t onlySpent = 2;

Json recordIn(Call& call, const Query& row) {
  const Table::Row kind = call.world.masters.table("item_coupon").row("itemId", row.text(1));
  const std::int64_t usedAt = row.number(2), end = timeOf(kind.text("endDate"), INT32_MAX);
  const std::int64_t effectEnd = usedAt > 0 ? usedAt + kind.number("effectTime") : 0;
  return {{"user_coupon_id", row.number(0)},
          {"user_id", call.player},
          {"campaign_id", kind.number("campaignId")},
          {"item_category", ItemCategory::coupon},
          {"item_id", row.text(1)},
          {"limit_at", end},
          {"used_at", usedAt},
          {"effect_at", effectEnd},
          {"start_date", timeOf(kind.text("startDate"), 0)},
          {"end_date", end},
          {"effect_sec", std::max<std::int64_t>(effectEnd - call.now, 0)},
          {"recycle_flag", false},
          {"use", usedAt == 0 && call.now <= end},
          {"deleted", row.flag(3)}};
}

Json couponOf(Call& call, std::int64_t id, Code otherwise) {
  Query row(call.store,
            "SELECT id, item, used_at, deleted FROM coupons WHERE id = ? AND player = ? AND NOT deleted", id,
            call.player);
  if (!row.next()) throw Refusal(otherwise, "the player has no such coupon");
  return recordIn(call, row);
}

// Lists coupons, the newest first. Campaign 0 and portal 0 mean all. Coupons that came from no portal are
// valid at every portal.
Json listOf(Call& call, std::int64_t campaign, std::int64_t portal) {
  const std::int64_t kind = call.number("list_type", 0, 2);
  const Table& kinds = call.world.masters.table("item_coupon");
  Json coupons = Json::array();
  for (Query row(call.store,
                 "SELECT id, item, used_at, deleted FROM coupons WHERE player = ?1 AND NOT deleted"
                 " AND (?2 = 0 OR portal IN (0, ?2)) ORDER BY id DESC",
                 call.player, portal);
       row.next();) {
    if (!kinds.findRow("itemId", row.text(1))) continue;  // an update has taken it out of the table
    const Json coupon = recordIn(call, row);
    const bool isHeld = coupon.at("use") == true || coupon.at("effect_sec") != 0;
    if ((campaign == 0 || coupon.at("campaign_id") == campaign) && !(kind == onlySpent && isHeld))
      coupons.push_back(coupon);
  }
  return {{"user_coupons", coupons}};
}

}  // namespace

// The page of a campaign without coupons shows all coupons, because its own list would always be empty.
Json listCoupons(Call& call) {
  for (const Table::Row& kind : call.world.masters.table("item_coupon"))
    if (kind.number("campaignId") == call.idInPath()) return listOf(call, call.idInPath(), 0);
  return listOf(call, 0, 0);
}

Json listPortalCoupons(Call& call) { return listOf(call, 0, placeOf(call, call.idInPath()).id); }

Json showCoupon(Call& call) {
  return {{"user_coupon", couponOf(call, call.idInPath(), Code::couponNotFound)}};
}

Json useCoupon(Call& call) {
  const std::int64_t id = call.idInPath();
  const Json coupon = couponOf(call, id, Code::couponUseNotFound);
  if (coupon.at("used_at") != 0) throw Refusal(Code::couponUsed, "this coupon was used before");
  if (coupon.at("use") == false) throw Refusal(Code::couponExpired, "this coupon is no longer valid");
  call.store.run("UPDATE coupons SET used_at = ? WHERE id = ?", call.now, id);
  count(call, "coupon");
  return {{"user_coupon", couponOf(call, id, Code::refused)}};
}

Json deleteCoupon(Call& call) {
  Json coupon = couponOf(call, call.idInPath(), Code::couponNotFound);
  call.store.run("UPDATE coupons SET deleted = 1 WHERE id = ?", call.idInPath());
  coupon["deleted"] = true;
  return {{"user_coupon", coupon}};
}
