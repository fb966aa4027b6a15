/*
 * Takes the player from a chosen portal to its lobby, with the check-in, its rewards and the share
 * question on the way. Create stores what to enter, and enter runs the steps in order, each
 * waiting for the one before. type_ steers them: None skips the check-in request, and a refused
 * check-in is turned into None. detailApi_ holds the portal's details, requested early and used by
 * both the share question and callPortalInfomation, which hands over to the lobby and destroys the
 * view.
 */
#include "game/portal/lobby/PortalCheckinView.h"

#include "game/battle_view/productions/ProductionAccessLevelUP.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/map/MapMenuController.h"
#include "game/net/api/SetPortalShare.h"
#include "game/portal/lists/UIPortalListView.h"
#include "game/portal/lobby/CheckinView.h"
#include "game/portal/lobby/PortalInfoController.h"
#include "game/portal/lobby/UIPortalInfomationLobby.h"
#include "game/portal/world/PortalManager.h"
#include "game/portal/world/PortalStatManager.h"
#include "game/shop/CouponGetView.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

using namespace Net::Api;

COMPONENT(PortalCheckinView)

namespace {

constexpr double pauseSeconds = 0.2;  // pause before each production
constexpr const char* shareHead = "ポータルシェア";

// Collects the rewards that CheckinView leaves out, so that each coupon is shown once, in the
// coupon view.
std::vector<std::string> couponsOf(const PortalCheckinResponse& reply) {
  std::vector<std::string> ids;
  for (const auto& item : reply.rewards)
    if (item.reward.itemInfo && item.reward.itemInfo->itemCategory == ITEMTYPE::COUPON)
      ids.push_back(item.reward.itemInfo->itemID);
  return ids;
}

}  // namespace

PortalCheckinView& PortalCheckinView::Create(std::int64_t portal_id, CheckinType type,
                                             std::int64_t share_id) {
  auto& view = Template("Prefabs/UI/Checkin/PortalCheckinView")
                   .instantiate<PortalCheckinView>(game().layerSet->m_UIHFPoint.get());
  // enter reads these three fields, so they have to be set before it starts.
  view.portalId_ = portal_id, view.type_ = type, view.shareId_ = share_id;
  PortalInfoController::AlreadyRankCheck = false;
  // For CheckIn the portal list stays open for now; showRewards or callPortalInfomation closes it.
  if (type != CheckinType::CheckIn) {
    game().footerMenu->setActiveBG(true);
    UIPortalListView::closeView();
  }
  // Stays in force during the whole sequence, until callPortalInfomation sets DEFAULT again.
  game().state.setMapState(StateManager::MAPSTATE::EVENT);
  return view;
}

// With type None, checkin stays null, so both the rewards and the error handling are skipped. The
// details are requested only after the check-in has been answered, not alongside it.
Step<> PortalCheckinView::enter() {
  std::shared_ptr<PortalCheckin> checkin;
  if (type_ != CheckinType::None) {
    // A visitor is identified by the share, any other check-in by the portal.
    checkin = send<PortalCheckin>(nullptr, type_ == CheckinType::Visitor ? shareId_ : portalId_, type_);
    const Connecting busy(false);
    co_await *checkin;
  }
  // This request runs while the productions play.
  detailApi_ = send<GetPortalDetail2>(nullptr, portalId_);
  if (checkin && checkin->GetResponse().success) {
    // The new values must be in place before the header is refreshed.
    checkin->GetResponse().updated.apply();
    game().updateUIHeader();
    co_await showRewards(checkin);
  } else if (checkin) {
    // A dialog that leads back to the title is open.
    if (game().state.isDialog ||
        AppManager::getInstance().checkFatalError(static_cast<int>(checkin->GetResponse().errorcode), false))
      co_return;
    // A refused check-in still leads to the lobby, but as a plain look: no share question follows,
    // and the lobby receives None. A refused visitor keeps the type.
    if (type_ == CheckinType::CheckIn) type_ = CheckinType::None;
  }
  // The productions usually give the request time to finish, so the busy sign appears only if it
  // has not.
  if (detailApi_->isProcessing()) {
    const Connecting busy(false);
    co_await *detailApi_;
  }
  if (type_ == CheckinType::CheckIn && !game().userOptionInfo.shareAuto) co_await createPortalShareDialog();
  co_await callPortalInfomation();
}

// Shows the productions one after the other. Each destroys itself when the player closes it; one that can't
// be loaded is skipped.
Step<> PortalCheckinView::showRewards(std::shared_ptr<PortalCheckin> checkin) {
  // The reply lives inside the call. The shared pointer is taken by value so that both survive the
  // waits below.
  const PortalCheckinResponse& reply = checkin->GetResponse();
  UIPortalListView::closeView();
  game().mapMenu->hideMapMenu();
  Image& dim = *m_dim;
  // Not awaited: the background darkens during the pause that load makes before the first
  // production.
  tween(object(), 0, 0.88f, pauseSeconds, [&dim](float alpha) { dim.color.a = alpha; });
  Ref<Object> shown = co_await load("ui/ui", "CheckinView");
  if (shown) {
    CheckinView& view = shown->get<CheckinView>();
    view.setResponse(reply, type_);
    // The portal may be absent from the list, in which case the view keeps the names it has.
    if (const auto portal = PortalManager::instance->GetPortalList().GetPortalInfoByPortalId(portalId_);
        portal && type_ == CheckinType::CheckIn) {
      view.setPortalName(portal->name);
      view.SetSharePortalName(portal->name);
    }
    // The reference becomes empty when the view destroys itself. After a failed load it is empty
    // from the start, so the wait ends at once.
    co_await until([shown] { return !shown; });
  }
  // The level production plays only for a real rise: 4 to 5 shows it, 4 to 4 does not.
  if (reply.portal_access_level.before < reply.portal_access_level.after) {
    shown = co_await load("ui/ui", "AccessLelelUp");
    if (shown) shown->get<ProductionAccessLevelUP>().init(reply.portal_access_level.after);
    co_await until([shown] { return !shown; });
  }
  if (const auto coupons = couponsOf(reply); !coupons.empty()) {
    shown = co_await load("ui/coupon", "CouponGetView");
    if (shown) shown->get<CouponGetView>().setCouponData(coupons);
    co_await until([shown] { return !shown; });
  }
}

Step<Ref<Object>> PortalCheckinView::load(const char* bundle, const char* asset) {
  co_await seconds(pauseSeconds);
  // The parts form a path such as "bundle:ui/ui/CheckinView". The pause above is made even if
  // nothing is found there.
  const Template production(std::string("bundle:") + bundle + "/" + asset);
  co_return production.exists() ? &production.instantiate(game().layerSet->m_UIFPoint.get()) : nullptr;
}

// Asks whether to share the portal, for players who have switched off automatic sharing.
Step<> PortalCheckinView::createPortalShareDialog() {
  const auto& detail = detailApi_->GetResponse().detail;
  // No question without details, for a portal that is already shared, or for a special portal.
  if (!detail || detail->stat.sharing || MasterSpecialPortalInfo::is_valid(portalId_)) co_return;
  const Ref<UIDialog> question =
      Dialog()
          .dark()
          .head(shareHead)
          .text("<color=#ffc000>" + detail->info.name + "</color>\nの情報をフレンドにシェアしますか？")
          .yes({})
          .no()
          .open();
  const bool agreed = co_await answerTo(question);
  if (agreed) co_await callShareAPI();
}

Step<> PortalCheckinView::callShareAPI() {
  const auto call = send<SetPortalShare>(nullptr, portalId_);
  {
    const Connecting busy(false);
    co_await *call;
  }
  const auto& reply = call->GetResponse();
  // After a fatal error the result dialog is left out. enter still goes on, and its last step
  // waits while a dialog is open.
  if (AppManager::getInstance().checkFatalError(static_cast<int>(reply.errorcode), false)) co_return;
  const std::string shared =
      "<color=#ffc000>" + std::to_string(reply.share_count) + "人</color>のともだちにシェアしました。";
  const Ref<UIDialog> answer = Dialog()
                                   .dark()
                                   .head(shareHead)
                                   .text(reply.success ? shared : "シェアできませんでした。")
                                   .close()
                                   .open();
  // Holds back the lobby until the player has closed the answer.
  co_await until([answer] { return !answer; });
}

Step<> PortalCheckinView::callPortalInfomation() {
  // Opening the lobby while the footer menu slides or a dialog is open would put two transitions
  // on top of each other.
  co_await until([] { return !game().footerMenu->isSliding() && !game().state.isDialog; });
  const GetPortalDetail2Response& reply = detailApi_->GetResponse();
  // Only a complete reply updates the statistics, but the lobby receives the reply in either case.
  if (reply.success && reply.detail) PortalStatManager::instance->update(*reply.detail);
  PortalManager::instance->SetCurrentPortal(portalId_);
  // The lobby gets its data through static setters, so they have to run before the transition that
  // opens it.
  UIPortalInfomationLobby::setPortalDetailResponse(reply, type_);
  UIPortalInfomationLobby::setShareFlag(shareId_ != noShare);
  game().footerMenu->setTransition(MENUTYPE::PORTALINFO, {}, true);
  game().mapMenu->hideMapMenu();
  game().state.setMapState(StateManager::MAPSTATE::DEFAULT);
  UIPortalListView::closeView();
  // Must stay last, since the steps above still use this object's fields.
  object().destroy();
}

}  // namespace Orvane
