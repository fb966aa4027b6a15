#pragma once
#include "engine/text/Text.h"
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"
#include "game/rewards/EventDetailObject.h"
#include "game/shop/CouponIcon.h"
#include "game/ui/icons/ServerPicture.h"

// The chosen coupon, large: its picture and two lines on what it is for.
class SelectedCouponObject : public Component {
 public:
  Ref<ServerPicture> _CouponImage;
  Ref<Text> _Text1, _Text2;
  FIELDS(_CouponImage, _Text1, _Text2)

  void ViewInit(const CouponIcon& icon);
  void Remove();
};

// The player's coupons in two sections, those held and those that are used or expired: one is shown large, and
// can be opened or deleted. Its dialogs stand in CouponDialogs.cpp.
class CouponListObject : public Component {
 public:
  using Coupon = CouponIcon::Coupon;

  Ref<Text> _HeaderText;
  Ref<SelectedCouponObject> _SelectedCoupon;  // strokes over it lead to the next
  Ref<Text> _CouponCodeText;
  Ref<Object> _CouponCodeObject, _EmptyObject;
  Ref<Button> _CouponUseButton, _AttentionButton, _CouponDeleteButton;
  Ref<Text> _UseButtonText1, _UseButtonText2;
  Ref<ScrollRect> _CouponStrip;
  Ref<Object> _SelectFrame;
  Ref<Button> _Footer_CouponListButton, _Footer_ExpirationCouponListButton;
  engine::Color _RedColor, _NomalColor;  // of the shown section's button, and of the other
  Template _CouponIconPrefab, _NotesPrefab;
  FIELDS(_HeaderText, _SelectedCoupon, _CouponCodeText, _CouponCodeObject, _EmptyObject, _CouponUseButton,
         _AttentionButton, _CouponDeleteButton, _UseButtonText1, _UseButtonText2, _CouponStrip, _SelectFrame,
         _Footer_CouponListButton, _Footer_ExpirationCouponListButton, _RedColor, _NomalColor,
         _CouponIconPrefab, _NotesPrefab)

  // Loads the coupons of a campaign (0: of all), or those that hold at a portal.
  void SetInit(int campaignID);
  void SetInit(std::int64_t portalID);
  void SetTransitionType(EventDetailObject::TransitionType type) { transitionType = type; }
  // Shows them and fades in.
  void CreateCouponList(const std::vector<Coupon>& coupons);

 protected:
  void started() override;
  void frame() override;

 private:
  Step<> LoadCouponAPI(std::shared_ptr<Orvane::Net::Api::ApiCall<Orvane::Net::Api::CouponListResponse>> call);
  void BackButtonPress();
  std::vector<Ref<CouponIcon>> section() const;
  void SetViewMode(bool possession);
  void SelectCoupon(Ref<CouponIcon> icon);
  void setUseButton(bool usable, const std::string& first, const std::string& second);
  void swipe();
  void endEffects();

  // CouponDialogs.cpp
  void CreateAttention();
  Step<> UseCoupon();
  Step<> CALL_UseCoupon(Ref<CouponIcon> icon);
  Step<> CouponDelete();
  CanvasGroup& group() const { return object().get<CanvasGroup>(); }

  EventDetailObject::TransitionType transitionType = EventDetailObject::TransitionType::None;
  int _CampaignID = 0;
  std::vector<Ref<CouponIcon>> _CouponIconList;  // of both sections
  Ref<CouponIcon> selected_;
  bool _PossessionMode = true;
  std::optional<Vec2> startPos;  // of a finger that went down on the card
};
