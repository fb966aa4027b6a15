#pragma once
#include "game/data/GameData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct CouponData {
  // A coupon that the player holds. Times are Unix seconds.
  struct CouponInfo {
    std::int64_t user_coupon_id = 0, user_id = 0;
    int campaign_id = 0;
    ITEMTYPE item_category = ITEMTYPE::NONE;
    std::string item_id;
    std::int64_t limit_at = 0, used_at = 0, effect_at = 0, start_date = 0, end_date = 0;
    int effect_sec = 0;  // seconds left since the coupon was opened
    bool recycle_flag = false, use = false, deleted = false;
    FIELDS(user_coupon_id, user_id, campaign_id, item_category, item_id, limit_at, used_at, effect_at,
           start_date, end_date, effect_sec, recycle_flag, use, deleted)

    // Null when the master tables lack it.
    const MasterItemCouponInfo* itemCouponInfo() const {
      return gameData().master.dicItemCouponInfo->get(item_id);
    }
    bool isHeld() const { return use || effect_sec != 0; }  // neither used up nor expired
  };
};

enum class CouponListType : int { ALL, ENABLE, DISABLE };

struct CouponListResponse : OrvApiBase::APIResponseBase {
  std::vector<CouponData::CouponInfo> user_coupon_list;
  FIELDS_AS("user_coupons", user_coupon_list)
};

struct CouponResponse : OrvApiBase::APIResponseBase {
  CouponData::CouponInfo user_coupon_info;
  FIELDS_AS("user_coupon", user_coupon_info)
};

// `campaign_id` 0 means all campaigns.
class GetUserCouponList : public ApiCall<CouponListResponse> {
 public:
  GetUserCouponList(ApiCallback done, int campaign_id, CouponListType list_type)
      : ApiCall(OrvApiInfo::v101_getUserCouponList, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(campaign_id);
    addURIParameter("list");
    SetRequestParameter(Json().set("list_type", static_cast<int>(list_type)));
  }
};

class GetPortalUserCouponList : public ApiCall<CouponListResponse> {
 public:
  GetPortalUserCouponList(ApiCallback done, std::int64_t portal_id, CouponListType list_type)
      : ApiCall(OrvApiInfo::v101_getPortalUserCouponList, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(portal_id);
    addURIParameter("list_portal");
    SetRequestParameter(Json().set("list_type", static_cast<int>(list_type)));
  }
};

// One of the player's coupons. The game does not use it at present.
class GetUserCouponInfo : public ApiCall<CouponResponse> {
 public:
  GetUserCouponInfo(ApiCallback done, std::int64_t user_coupon_id)
      : ApiCall(OrvApiInfo::v101_getUserCouponInfo, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(user_coupon_id);
  }
};

// Opens a coupon, which starts its time limit.
class UseCoupon : public ApiCall<CouponResponse> {
 public:
  UseCoupon(ApiCallback done, std::int64_t user_coupon_id)
      : ApiCall(OrvApiInfo::v101_useCoupon, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(user_coupon_id);
  }
};

class DeleteCoupon : public ApiCall<CouponResponse> {
 public:
  DeleteCoupon(ApiCallback done, std::int64_t user_coupon_id)
      : ApiCall(OrvApiInfo::v101_deleteCoupon, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(user_coupon_id);
  }
};

}  // namespace Orvane::Net::Api
