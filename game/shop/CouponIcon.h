#pragma once
#include "game/base/Engine.h"
#include "game/net/api/CouponCalls.h"

// A small picture of a coupon, in the strip of the coupon list.
class CouponIcon : public Component {
 public:
  using Coupon = Orvane::Net::Api::CouponData::CouponInfo;

  Ref<Object> _couponImage, _openMark;
  FIELDS(_couponImage, _openMark)

  // Shows a coupon. The picture is kept when the coupon is the same.
  void InfoUpdate(const Coupon& info);
  const Coupon& info() const { return info_; }

 private:
  Coupon info_;
};
