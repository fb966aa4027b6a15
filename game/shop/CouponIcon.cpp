/*
 * Draws a coupon at half opacity when it is no longer held, and marks it as open if held with use
 * unset.
 */
#include "game/shop/CouponIcon.h"
#include "game/ui/icons/ServerPicture.h"

COMPONENT(CouponIcon)

void CouponIcon::InfoUpdate(const Coupon& info) {
  info_ = info;
  const Orvane::MasterItemCouponInfo* kind = info.itemCouponInfo();
  _couponImage->get<ServerPicture>().show(kind ? kind->smallImage : "");
  _couponImage->get<Image>().color.a = info.isHeld() ? 1 : 0.5f;
  _openMark->setActive(info.isHeld() && !info.use);
}
