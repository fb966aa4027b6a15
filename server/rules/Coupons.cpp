#include <algorithm>

#include "server/rules/Grants.h"
#include "server/rules/Places.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t onlyUsable = 1, onlyOthers = 2;  // which coupons a list asks for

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

}  // namespace

Json listCoupons(Call& call) {
  const std::int64_t campaign = call.idInPath(), kind = call.number("list_type", 0, 2);
  Json coupons = Json::array();
  for (Query row(call.store,
                 "SELECT id, item, used_at, deleted FROM coupons WHERE player = ? AND NOT deleted",
                 call.player);
       row.next();) {
    const Json coupon = recordIn(call, row);
    const bool isUsable = coupon.at("use") == true || coupon.at("effect_sec") != 0;
    if (coupon.at("campaign_id") != campaign) continue;
    if ((kind == onlyUsable && !isUsable) || (kind == onlyOthers && isUsable)) continue;
    coupons.push_back(coupon);
  }
  return {{"user_coupons", coupons}};
}

// No portal has coupons of its own yet.
Json listPortalCoupons(Call& call) {
  placeOf(call, call.idInPath());
  return {{"user_coupons", Json::array()}};
}

Json showCoupon(Call& call) {
  return {{"user_coupon", couponOf(call, call.idInPath(), Code::couponNotFound)}};
}

Json useCoupon(Call& call) {
  const std::int64_t id = call.idInPath();
  const Json coupon = couponOf(call, id, Code::couponUseNotFound);
  if (coupon.at("used_at") != 0) throw Refusal(Code::couponUsed, "this coupon was used before");
  if (coupon.at("use") == false) throw Refusal(Code::couponExpired, "this coupon is no longer valid");
  call.store.run("UPDATE coupons SET used_at = ? WHERE id = ?", call.now, id);
  return {{"user_coupon", couponOf(call, id, Code::refused)}};
}

Json deleteCoupon(Call& call) {
  Json coupon = couponOf(call, call.idInPath(), Code::couponNotFound);
  call.store.run("UPDATE coupons SET deleted = 1 WHERE id = ?", call.idInPath());
  coupon["deleted"] = true;
  return {{"user_coupon", coupon}};
}
