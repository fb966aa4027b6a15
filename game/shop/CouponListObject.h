#pragma once
#include "engine/text/Text.h"
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"
#include "game/rewards/EventDetailObject.h"
#include "game/shop/CouponIcon.h"
#include "game/ui/icons/ServerPicture.h"

// The selected coupon: a large picture and two lines about its use.
class SelectedCouponObject : public Component {
 public:
  Ref<ServerPicture> _CouponImage;
  Ref<Text> _Text1, _Text2;
  FIELDS(_CouponImage, _Text1, _Text2)

  void ViewInit(const CouponIcon& icon);
  void Remove();
};

// The player's coupons in two sections: those still valid, and those used or expired. The selected coupon is
// shown large and can be opened or deleted. The dialogs are in CouponDialogs.cpp.
class CouponListObject : public Component {
 public:
  using Coupon = CouponIcon::Coupon;

  Ref<Text> _HeaderText;
  Ref<SelectedCouponObject> _SelectedCoupon;  // swiping over it selects another coupon
  Ref<Text> _CouponCodeText;
  Ref<Object> _CouponCodeObject, _EmptyObject;
  Ref<Button> _CouponUseButton, _AttentionButton, _CouponDeleteButton;
  Ref<Text> _UseButtonText1, _UseButtonText2;
  Ref<ScrollRect> _CouponStrip;
  Ref<Object> _SelectFrame;
  Ref<Button> _Footer_CouponListButton, _Footer_ExpirationCouponListButton;
  engine::Color _RedColor, _NomalColor;  // colours of the selected section's button and of the other one
  Template _CouponIconPrefab, _NotesPrefab;
  bool _ExternalInflag = false;  // on the map, the return button leads to the map
  FIELDS(_HeaderText, _SelectedCoupon, _CouponCodeText, _CouponCodeObject, _EmptyObject, _CouponUseButton,
         _AttentionButton, _CouponDeleteButton, _UseButtonText1, _UseButtonText2, _CouponStrip, _SelectFrame,
         _Footer_CouponListButton, _Footer_ExpirationCouponListButton, _RedColor, _NomalColor,
         _CouponIconPrefab, _NotesPrefab, _ExternalInflag)

  // Load the coupons of a campaign (0: all campaigns), or those of a portal.
  void SetInit(int campaignID);
  void SetInit(std::int64_t portalID);
  void SetTransitionType(EventDetailObject::TransitionType type) { transitionType_ = type; }
  // Shows the coupons and fades in.
  void CreateCouponList(const std::vector<Coupon>& coupons);

 protected:
  void started() override;
  void frame() override;

 private:
  using Loading = std::shared_ptr<Orvane::Net::Api::ApiCall<Orvane::Net::Api::CouponListResponse>>;
  Loading request() const;
  Step<> LoadCouponAPI();
  Step<> reload();
  void BackButtonPress();
  std::vector<Ref<CouponIcon>> section() const;
  void SetViewMode(bool possession);
  void SelectCoupon(Ref<CouponIcon> icon);
  void remove(Ref<CouponIcon> icon);
  void setUseButton(bool usable, const std::string& first, const std::string& second);
  void swipe();
  void endEffects();

  // CouponDialogs.cpp
  void CreateAttention();
  Step<> UseCoupon();
  Step<> CALL_UseCoupon(Ref<CouponIcon> icon);
  Step<> CouponDelete();
  CanvasGroup& group() const { return object().get<CanvasGroup>(); }

  EventDetailObject::TransitionType transitionType_ = EventDetailObject::TransitionType::None;
  int campaignID_ = 0;
  std::int64_t portalID_ = 0;                    // 0: the coupons of a campaign are shown
  std::vector<Ref<CouponIcon>> couponIconList_;  // the icons of both sections
  Ref<CouponIcon> selected_;
  bool possessionMode_ = true;
  std::optional<Vec2> touchStart_;  // where a finger touched the card
};
