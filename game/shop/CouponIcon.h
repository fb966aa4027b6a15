#pragma once
#include "game/base/Engine.h"
#include "game/net/api/CouponCalls.h"

// A coupon in the strip of the coupon list: its small picture.
class CouponIcon : public Component {
 public:
  using Coupon = Orvane::Net::Api::CouponData::CouponInfo;

  Ref<Object> _couponImage, _openMark;
  FIELDS(_couponImage, _openMark)

  // The same coupon keeps its picture.
  void InfoUpdate(const Coupon& info);
  const Coupon& info() const { return _Info; }

 private:
  Coupon _Info;
};
