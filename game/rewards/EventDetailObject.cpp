/*
 * Shows one campaign in a layout chosen by its id. SetInit() finds the record, creates the layout
 * under _CenterPoint and fills its picture, texts and, where present, its buttons. The buttons
 * copy the return target at that moment, so SetNextTransition() has to come before SetInit(). They
 * hand it on to the coupon and badge screens, while BackButtonPress() uses it for this screen's
 * own return button.
 */
#include "game/rewards/EventDetailObject.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/device/QRReaderMenu.h"
#include "game/shop/CouponListObject.h"
#include "game/shop/GorlenBadge_Exchange.h"
#include "game/ui/icons/ServerPicture.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIPageFooter.h"
#include "game/ui/texts/Wording.h"

using namespace Orvane;
using TransitionType = EventDetailObject::TransitionType;

namespace {

// The part that all campaign layouts share.
class EventDetail_ImageViewType : public Component {
 public:
  Ref<ServerPicture> _ViewImage;
  Ref<Text> _Description, _DateText;
  FIELDS(_ViewImage, _Description, _DateText)

  void SetInit(const MasterCampaignInfo& info) {
    _ViewImage->show(info.headerImg);
    _Description->text = withLineBreaks(info.description);
    _DateText->text = untilText(Util::fromJapan(info.endDate));
  }
};

// The button that links the account with the loyalty-point service; shown until the account is linked.
class EventDetail_Tpoint : public Component {
 public:
  Ref<Button> _CoordinationButton;
  FIELDS(_CoordinationButton)

  const LoyaltyLink& GetAPIResponce() const { return link_; }

 private:
  void started() override {
    _CoordinationButton->onClick.add(*this, [this] { run(OpenTpointCoordination()); });
    run(CheckTpointCoordination());
  }

  Step<> CheckTpointCoordination() {
    // Hidden until the reply is here, so it can't be tapped while link_ is out of date.
    _CoordinationButton->object().setActive(false);
    link_ = co_await checkLoyaltyLink();
    // Stays hidden after a failed check too, as there is then no page to open.
    _CoordinationButton->object().setActive(link_.success && !link_.relation);
  }

  Step<> OpenTpointCoordination() {
    playSE(tapSound);
    // The lock lives as long as this coroutine, so it covers the visit and the check that follows.
    const CanvasGroup::Lock lock = object().findInParents<CanvasGroup>()->lock("the link page");
    const bool cameBack = co_await visitLoyaltyPage(link_.url, link_.useOpenUrl);
    // The player may have linked the account on the page, so the state is requested anew.
    if (cameBack) co_await CheckTpointCoordination();
  }

  LoyaltyLink link_;
};

// The buttons that lead to the coupons and to the exchange of badges. Both screens return to the campaign.
class EventDetail_ButtonListType : public Component {
 public:
  void SetInit(const MasterCampaignInfo& info, TransitionType transitionType) {
    // Both values are kept for the screens opened later, which need the campaign and the way back.
    campaign_ = info.campaignId;
    transitionType_ = transitionType;
  }
  void operations(Operations& list) override {
    OPERATION(CouponButtonPress)
    OPERATION(BadgeExchangeButtonPress)
  }

 private:
  void CouponButtonPress() {
    playSE(tapSound);
    // The id and the target are captured by value, so the callback doesn't depend on this screen
    // still existing.
    game().setUITransition(MENUTYPE::CAMPAIGNCOUPON,
                           [id = campaign_, back = transitionType_](Object& screen) {
                             screen.get<CouponListObject>().SetTransitionType(back);
                             screen.get<CouponListObject>().SetInit(id);
                           });
  }

  // A link made in the device's browser is unknown here, so the next screen checks it again.
  void BadgeExchangeButtonPress() {
    playSE(tapSound);
    // Expects the link component on the same object as these buttons. The answer is copied for the
    // same reason as the id.
    const LoyaltyLink link = object().get<EventDetail_Tpoint>().GetAPIResponce();
    game().setUITransition(MENUTYPE::BADGEEXCHANGE,
                           [id = campaign_, back = transitionType_, link](Object& screen) {
                             auto& exchange = screen.get<GorlenBadge_Exchange>();
                             exchange.SetTransitionType(back);
                             if (link.success && !link.useOpenUrl) exchange.SetAPIResponce(link);
                             exchange.SetInit(id);
                           });
  }

  int campaign_ = 0;
  TransitionType transitionType_ = TransitionType::None;
};

}  // namespace

COMPONENT(EventDetail_ImageViewType)
COMPONENT(EventDetail_Tpoint)
COMPONENT(EventDetail_ButtonListType)
COMPONENT(EventDetailObject)

void EventDetailObject::open(int campaignId, TransitionType back) {
  // The target goes first because SetInit() copies it into the buttons.
  game().setUITransition(MENUTYPE::CAMPAIGNDETAIL, [campaignId, back](Object& screen) {
    screen.get<EventDetailObject>().SetNextTransition(back);
    screen.get<EventDetailObject>().SetInit(campaignId);
  });
}

// Called by banners and web pages, which can't include this class.
void EventDetailObject::operations(Operations& list) {
  // SetInit has two overloads, so it is added separately with its argument type spelled out.
  OPERATION(SetNextTransition)
  OPERATION(QRButtonPress)
  engine::detail::addOperation<EventDetailObject, int>(list, "SetInit", this, &EventDetailObject::SetInit);
}

// Opens the QR reader over this screen, which is locked meanwhile. destroyed() closes the reader with the
// screen.
Step<> EventDetailObject::readQRCode() {
  playSE(tapSound);
  const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("the reader of QR codes");
  reader_ = QRReaderMenu::Create();
  // Suspends with the lock held until reader_ is empty, which ends the coroutine and frees the
  // screen.
  co_await until([this] { return !reader_; });
}

void EventDetailObject::destroyed() {
  if (reader_) reader_->destroy();
}

void EventDetailObject::started() {
  UIPageFooter::Create(object())->SetReturnEvent([this] { BackButtonPress(); });
}

void EventDetailObject::SetInit(int campaignId) {
  // Callers that know only an id come from outside the campaign list, which calls the other
  // overload. BackButtonPress() relies on this difference.
  isExternal_ = true;
  const auto running = MasterCampaignInfo::getCurrentCampaign();
  // An id can have several records. The one running now is preferred; otherwise the first in the
  // table is taken.
  if (const auto* window = running.get(campaignId)) return SetInit(**window);
  const auto* windows = game().master.dicCampaignInfo->get(campaignId);
  if (windows && !windows->empty()) SetInit(windows->front());
}

void EventDetailObject::SetInit(const MasterCampaignInfo& info) {
  // Every id other than these two gets the plain layout.
  const Template& layout = info.campaignId == ZIV        ? ViewPref_ZIV
                           : info.campaignId == DEVUVAZE ? ViewPref_Devuvaze
                                                         : ViewPref_RAZEDIRADI;
  // Each call adds a layout and removes none, so a screen is set up once.
  Object& page = layout.instantiate(_CenterPoint.get());
  page.findInChildren<EventDetail_ImageViewType>(true)->SetInit(info);
  // The plain layout has no such buttons, hence the test.
  if (auto* buttons = page.find<EventDetail_ButtonListType>()) buttons->SetInit(info, transitionType_);
}

void EventDetailObject::BackButtonPress() const {
  if (transitionType_ == TransitionType::BoxGacha) return game().setUITransition(MENUTYPE::PORTALGACHA);
  // Without a target the list of campaigns is next, unless the screen was opened by id while on
  // the map. Then, as for targets such as Banner or Portal, the main scene follows.
  if (transitionType_ == TransitionType::None && !(isOnMap() && isExternal_))
    return game().setUITransition(MENUTYPE::CAMPAIGN);
  game().setUITransitionMainScene();
}
