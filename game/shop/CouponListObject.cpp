/*
 * Runs the coupon screen: it loads the coupons of a campaign or portal, makes an icon for each and
 * shows them in two sections, held coupons and the used or expired ones. One icon at a time is
 * selected, and SelectCoupon() derives the card, the code and the buttons from its info. Whatever
 * changes the list or a coupon's state ends in SetViewMode(), which filters the icons and selects
 * the first of the section. Each frame, swipes move the selection and opened coupons whose time is
 * over change section.
 */
#include "game/shop/CouponListObject.h"
#include <algorithm>
#include "engine/input/Input.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/portal/lobby/UIPortalInfomationLobby.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/texts/Wording.h"

using namespace Orvane;
using namespace Net::Api;
using TransitionType = EventDetailObject::TransitionType;

COMPONENT(SelectedCouponObject)
COMPONENT(CouponListObject)

MENU_LOADER(COUPON, [](FooterMenu& footer, const MenuInfo& info, const FooterMenu::Action&) {
  footer.buildScreen(info, [](Object& screen) {
    // The literal 0 is an int and so picks the campaign overload; portalID_ is left alone.
    screen.get<CouponListObject>().SetInit(0);
    screen.get<CouponListObject>().SetTransitionType(TransitionType::MyPage);
  });
})

MENU_LOADER(PORTALCOUPON, [](FooterMenu& footer, const MenuInfo& info, const FooterMenu::Action&) {
  const auto lobby = UIPortalInfomationLobby::portalResponse();
  // The portal's id comes from the lobby's response, so without one there is nothing to load and
  // the main scene opens instead.
  if (!lobby) return footer.returnToMainScene();
  footer.buildScreen(info, [portal = lobby->detail->info.portal_id](Object& screen) {
    screen.get<CouponListObject>().SetInit(portal);
    screen.get<CouponListObject>().SetTransitionType(TransitionType::Portal);
  });
})

namespace {

constexpr float minSwipeDistX = 25, UseButtonTextPosY = 18;

std::string GetEndTime(std::int64_t endTime) { return untilText(Util::UTtoDT(endTime)); }

}  // namespace

// --- opening and leaving

void CouponListObject::SetInit(int campaignID) {
  campaignID_ = campaignID;
  run(LoadCouponAPI());
}

void CouponListObject::SetInit(std::int64_t portalID) {
  portalID_ = portalID;
  run(LoadCouponAPI());
}

// A portal id other than 0 decides for the portal's list; otherwise the campaign id is sent, which
// is 0 when opened from the my page menu.
CouponListObject::Loading CouponListObject::request() const {
  if (portalID_ != 0) return send<GetPortalUserCouponList>(nullptr, portalID_, CouponListType::ENABLE);
  return send<GetUserCouponList>(nullptr, campaignID_, CouponListType::ENABLE);
}

Step<> CouponListObject::LoadCouponAPI() {
  const Loading call = request();
  co_await replyTo(call);
  if (call->GetResponse().success) {
    CreateCouponList(call->GetResponse().user_coupon_list);
  } else {
    co_await failureShown(&call->GetResponse());
    // With no list to show, the screen is left by the same way as with the back button.
    BackButtonPress();
  }
}

// Brings the shown coupons up to date, after a call that the server may have carried out although it failed.
Step<> CouponListObject::reload() {
  const Loading call = request();
  co_await replyTo(call);
  if (!call->GetResponse().success) co_return;
  const std::vector<Coupon>& now = call->GetResponse().user_coupon_list;
  // Loops over a copy, because remove() erases from couponIconList_.
  for (const Ref<CouponIcon>& icon : std::vector(couponIconList_)) {
    const auto coupon = std::ranges::find(now, icon->info().user_coupon_id, &Coupon::user_coupon_id);
    // Coupons missing from the reply lose their icons. New ones in the reply get no icon here,
    // since only CreateCouponList() makes them.
    coupon != now.end() ? icon->InfoUpdate(*coupon) : remove(icon);
  }
  // Saved first, because SetViewMode() selects the first coupon of the section.
  const Ref<CouponIcon> before = selected_;
  SetViewMode(possessionMode_);
  // If the coupon has left the shown section, for instance by being used up, the first one stays
  // selected.
  if (!before || before->info().isHeld() != possessionMode_) co_return;
  SelectCoupon(before);
  _CouponStrip->show(before->object());
}

void CouponListObject::started() {
  UIPageFooter::Create(object())->SetReturnEvent([this] { BackButtonPress(); });
  for (const bool held : {true, false}) {
    Button& button = held ? *_Footer_CouponListButton : *_Footer_ExpirationCouponListButton;
    button.object().toLast();  // in front of the footer
    button.onClick.add(*this, [this, held] {
      playSE(tapSound);
      SetViewMode(held);
    });
  }
  _CouponUseButton->onClick.add(*this, [this] { run(UseCoupon()); });
  _AttentionButton->onClick.add(*this, [this] { CreateAttention(); });
  _CouponDeleteButton->onClick.add(*this, [this] { run(CouponDelete()); });
}

// The checks run from special to general: on the map, the external flag wins over the portal.
// Whatever none of them catches, such as a portal visit off the map, returns to the event's
// details.
void CouponListObject::BackButtonPress() {
  if (isOnMap() && _ExternalInflag) return game().setUITransition(MENUTYPE::MAP);
  if (!isOnMap() && transitionType_ == TransitionType::MyPage)
    return game().setUITransition(MENUTYPE::MYPAGE);
  if (isOnMap() && transitionType_ == TransitionType::Portal)
    return game().setUITransition(MENUTYPE::PORTALINFO);
  EventDetailObject::open(campaignID_, transitionType_);
}

// --- the two sections

void CouponListObject::CreateCouponList(const std::vector<Coupon>& coupons) {
  for (const Coupon& coupon : coupons) {
    const Ref<CouponIcon> icon = _CouponIconPrefab.instantiate<CouponIcon>(_CouponStrip->content.get());
    icon->InfoUpdate(coupon);
    icon->object().get<Button>().onClick.add(*this, [this, icon] {
      playSE(tapSound);
      SelectCoupon(icon);
    });
    couponIconList_.push_back(icon);
  }
  // The screen opens on the held coupons, and fades in only now that the list is filled.
  SetViewMode(true);
  object().get<UIController>().startFadeIn();
}

// Keeps the order of couponIconList_, which swiping relies on for next and previous.
std::vector<Ref<CouponIcon>> CouponListObject::section() const {
  std::vector<Ref<CouponIcon>> shown = couponIconList_;
  std::erase_if(shown, [this](Ref<CouponIcon> icon) { return icon->info().isHeld() != possessionMode_; });
  return shown;
}

// Also serves as a refresh with the current mode. It always resets the selection to the first
// icon, or to none in an empty section, and scrolls the strip back to the start.
void CouponListObject::SetViewMode(bool possession) {
  possessionMode_ = possession;
  _HeaderText->text = possession ? "持っているクーポン" : "使用済み・期限切れ";
  _Footer_CouponListButton->object().get<Image>().color = possession ? _RedColor : _NomalColor;
  _Footer_ExpirationCouponListButton->object().get<Image>().color = possession ? _NomalColor : _RedColor;
  for (const Ref<CouponIcon>& icon : couponIconList_)
    icon->object().setActive(icon->info().isHeld() == possession);
  const std::vector<Ref<CouponIcon>> shown = section();
  SelectCoupon(shown.empty() ? nullptr : shown.front());
  _CouponStrip->setHorizontalPosition(0);
}

void CouponListObject::remove(Ref<CouponIcon> icon) {
  // Erased before the mode is set again, so that section() can't select the icon that is about to
  // be destroyed.
  std::erase(couponIconList_, icon);
  if (selected_ == icon) SetViewMode(possessionMode_);  // also takes the selection frame off the icon
  icon->object().destroy();
}

// --- the selected coupon

// Shows the small picture until the large one has loaded.
void SelectedCouponObject::ViewInit(const CouponIcon& icon) {
  const MasterItemCouponInfo* kind = icon.info().itemCouponInfo();
  _CouponImage->object().setActive(true);
  _CouponImage->show(kind ? kind->largeImage : "", icon._couponImage->get<Image>().sprite);
  // The two added line breaks guarantee that both searches below find one. The text "a\nb" gives
  // "a" and "b", "a" alone gives "a" and an empty second line, and a third line is dropped.
  const std::string words = (kind ? withLineBreaks(kind->descriptionUse) : "") + "\n\n";
  const std::size_t second = words.find('\n') + 1;
  _Text1->text = words.substr(0, second - 1);
  _Text2->text = words.substr(second, words.find('\n', second) - second);
}

void SelectedCouponObject::Remove() {
  _CouponImage->object().setActive(false);
  _Text1->text = _Text2->text = "";
}

// The single place where the card and its buttons are set. Passing null shows the empty state,
// with a blank coupon standing in so that the conditions need no null checks.
void CouponListObject::SelectCoupon(Ref<CouponIcon> icon) {
  static const Coupon none;
  const Coupon& coupon = icon ? icon->info() : none;
  // In this data, use means that the coupon can still be opened; held without it means opened and
  // still running.
  const bool opened = coupon.isHeld() && !coupon.use;

  selected_ = icon;
  icon ? _SelectedCoupon->ViewInit(*icon) : _SelectedCoupon->Remove();
  _SelectFrame->setParent(icon ? &icon->object() : &object());
  _SelectFrame->setActive(static_cast<bool>(icon));
  _EmptyObject->setActive(!icon);
  _CouponCodeText->text = coupon.itemCouponInfo() ? coupon.itemCouponInfo()->couponCode : "";
  _CouponCodeObject->setActive(opened && !_CouponCodeText->text.empty());
  _AttentionButton->object().setActive(coupon.isHeld());
  // A running coupon can't be deleted, while unopened, used and expired ones can.
  _CouponDeleteButton->object().setActive(icon && !opened);

  // The order matters: a running coupon is caught before used_at is looked at, so it shows its end
  // and not the words for a used one.
  if (!icon)
    setUseButton(false, "クーポンがありません", "");
  else if (coupon.use)
    setUseButton(true, "クーポンを使う", GetEndTime(coupon.limit_at));
  else if (opened)
    setUseButton(false, GetEndTime(coupon.effect_at), "");
  else if (coupon.used_at != 0)
    setUseButton(false, "使用済み", GetEndTime(coupon.used_at));
  else
    setUseButton(false, "期限切れ", GetEndTime(coupon.limit_at));
}

void CouponListObject::setUseButton(bool usable, const std::string& first, const std::string& second) {
  _CouponUseButton->interactable = usable;
  _UseButtonText1->text = first;
  _UseButtonText2->text = second;
  // A single line sits near the middle at 4; with a second line below it, the first moves up to
  // 18.
  _UseButtonText1->object().setLocalPosition({0, second.empty() ? 4 : UseButtonTextPosY});
}

void CouponListObject::frame() {
  // Forgetting the touch keeps a swipe that began before a dialog from being completed after it.
  if (group().blocked() || game().state.isForceEvent()) return touchStart_.reset();
  swipe();
  endEffects();
}

// Swiping over the card selects the next or previous coupon of the section.
void CouponListObject::swipe() {
  const Vec2 finger = input().worldPosition();
  if (input().touches().size() > 1) return touchStart_.reset();
  // Only a touch that begins on the card counts; it may end anywhere.
  if (input().down() && _SelectedCoupon->object().containsWorldPoint(finger)) touchStart_ = finger;
  if (!input().up() || !touchStart_) return;
  // The exchange clears the start, so each touch is judged once.
  const float way = finger.x - std::exchange(touchStart_, {})->x;
  const std::vector<Ref<CouponIcon>> shown = section();
  // Moving left goes forward: from x 100 to 60 is -40, so index 0 becomes 1. Moving right from
  // index 0 gives -1, which the next line rejects, as it does a way of 25 or less.
  const auto next = std::ranges::find(shown, selected_) - shown.begin() + (way < 0 ? 1 : -1);
  if (std::abs(way) <= minSwipeDistX || next < 0 || next >= std::ssize(shown)) return;
  SelectCoupon(shown[next]);
  _CouponStrip->show(selected_->object());
}

// Marks opened coupons as used when their time ends while the screen is open.
void CouponListObject::endEffects() {
  for (const Ref<CouponIcon>& icon : couponIconList_) {
    // An effect_sec of 0 means that no effect is running, or that it was already ended here.
    if (icon->info().effect_sec == 0 || icon->info().effect_at > Util::UnixNow()) continue;
    Coupon over = icon->info();
    // Setting it to 0 also keeps the coupon from being handled again in the next frame.
    over.effect_sec = 0;
    icon->InfoUpdate(over);
    // The icon may now belong to the other section. This changes visibility and selection but not
    // couponIconList_, so the loop can go on.
    SetViewMode(possessionMode_);
  }
}
