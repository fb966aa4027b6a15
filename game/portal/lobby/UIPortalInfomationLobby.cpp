/*
 * Carries a portal's lobby from its data to its buttons. The caller supplies a reply or just an
 * id, and Init fetches whatever is lacking, fills the labels, fades in, runs the guide and ends
 * with InitEnd. That sets ready_, without which takeTap refuses every button, and FadeEnd clears
 * it again. Buttons that open something in front run it through lockDuring, and shown_ is the
 * reply that they and the labels work with.
 */
#include "game/portal/lobby/UIPortalInfomationLobby.h"

#include <fmt/format.h>

#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/SaveSteps.h"
#include "game/portal/boss/BossEntry.h"
#include "game/portal/lists/PlayerRows.h"
#include "game/portal/lists/UIPortalListView.h"
#include "game/portal/lists/UIShareMapLoader.h"
#include "game/portal/lobby/PortalBossPanel.h"
#include "game/portal/lobby/PortalInfoController.h"
#include "game/portal/world/MapPortal.h"
#include "game/portal/world/PortalUtils.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/NaviWindow.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/MenuLock.h"
#include "game/ui/navigation/UIController.h"

namespace Orvane {

COMPONENT(UIPortalInfomationLobby)

namespace {

using Function = Net::Api::PortalData2::PortalFunction;

Step<> untilGone(Ref<Object> object) {
  co_await until([object] { return !object; });
}

}  // namespace

void UIPortalInfomationLobby::setPortalDetailResponse(const Response& reply, CheckinType type) {
  // Stored only if it succeeded and has details, so whoever finds this pointer set may dereference
  // detail.
  portalResponse_ = reply.success && reply.detail ? std::make_shared<Response>(reply) : nullptr;
  isShare_ = type == CheckinType::Visitor;
  portalID_ = portalResponse_ ? portalResponse_->detail->info.portal_id : -1;
  // Set after a failed reply too. With the id at -1, fetchDetail then gives up at once instead of
  // waiting for a portal.
  isPortalSet_ = true;
}

void UIPortalInfomationLobby::setPortalInfo(std::shared_ptr<const MapPortal> portal) {
  // A null portal keeps the one from the last call, so the lobby can be opened again for the same
  // portal.
  if (portal) beforePortalInfo_ = std::move(portal);
  if (beforePortalInfo_) setPortalInfo(beforePortalInfo_->id);
}

void UIPortalInfomationLobby::setPortalInfo(std::int64_t portalId) {
  if (portalId < 0) return;
  // A reply for another portal is dropped, which makes Init request the new one. A reply for the
  // same portal stays and saves the request.
  if (portalID_ != portalId) portalResponse_ = nullptr;
  portalID_ = portalId;
  isPortalSet_ = true;
}

std::string UIPortalInfomationLobby::distanceText(float metres) {
  const int whole = static_cast<int>(metres);
  if (whole < 1000) return fmt::format("{}m", whole);
  return fmt::format("{}km", whole < 100000 ? (whole + 50) / 100 / 10.0 : whole / 1000);
}

// Loads the details of the portal. The caller of the lobby may set the portal up to 60 frames later.
Step<> UIPortalInfomationLobby::fetchDetail() {
  const Connecting busy;
  for (int frames = 0; frames < 60 && !isPortalSet_; ++frames) co_await nextFrame();
  // Leaves the reply empty, which Init turns into the error dialog.
  if (!isPortalSet_ || portalID_ < 0) co_return;
  const auto call = Net::Api::send<Net::Api::GetPortalDetail2>(nullptr, portalID_);
  co_await *call;
  // None means that a lobby which loads its own details does not count as shared.
  setPortalDetailResponse(call->GetResponse(), CheckinType::None);
}

Step<> UIPortalInfomationLobby::Init() {
  if (!portalResponse_) co_await fetchDetail();
  isPortalSet_ = false;  // counts for one lobby only
  // Later calls of the setters may replace portalResponse_, but this lobby keeps the reply it was
  // built from.
  shown_ = portalResponse_;
  if (!shown_) {
    Dialog()
        .head("ポータル情報エラー")
        .text("ポータル情報を取得できませんでした。")
        .close([] { game().footerMenu->returnTo(MENUTYPE::PORTALTOMAP); })
        .open();
    // The dialog outlasts the lobby, which is possible because its close callback captures nothing
    // of it.
    object().destroy();
    co_return;
  }
  initPortalInfo();
  m_bossPanel->get<PortalBossPanel>().show(*shown_);
  UIController& screen = object().get<UIController>();
  // Registered before the fade begins, so FadeEnd is in place whenever the screen is closed.
  screen.setFadeOutStartEnd([this] { FadeEnd(); });
  screen.startFadeIn();
  co_await until([&screen] { return screen.isCompFadeIn; });
  if (!game().footerMenu) co_return;
  // The guide runs before InitEnd, so the buttons stay dead until its window has closed and the
  // step is saved.
  co_await guide(shown_->detail->info.portal_level > 1 ? OrvaneCommon::USERSTEP_FirstPortalLv2
                                                       : OrvaneCommon::USERSTEP_FirstPortal);
  InitEnd();
}

void UIPortalInfomationLobby::initPortalInfo() {
  const auto& detail = *shown_->detail;
  const auto& info = detail.info;
  m_portalName->text = info.name;
  m_portalName->ellipsize();
  m_portalPhoneNumber->text = info.tel;
  m_portalAddress->text = info.address;
  m_portalAddress->ellipsize();
  m_portalLevel->text = std::to_string(info.portal_level);
  m_portalThema->text = PortalUtils::kindName(info);
  m_portalDistance->text = distanceText(PortalUtils::metresTo(info));
  PortalUtils::showIcon(*m_portalIcon, info);
  m_portalOccupationIcon->setActive(info.occupied);
  // The label's parent is switched, so that everything around the time disappears with it. A
  // shared visit never shows it.
  m_portalCoolDown->object().parent()->setActive(!isShare_ && detail.stat.cooldown_to >= Util::UnixNow());
  m_portalCoolDown->text = formatDate(Util::UTtoDT(detail.stat.cooldown_to), "HH時mm分");

  m_portalMap->setActive(isShare_);
  m_monpSummon->setActive(info.has(Function::ruzarovode_generate_item));
  m_storeInfomationButton->setActive(!detail.announce.empty());
  m_storeInfomationText->text = detail.announce;
}

// Counts down to 0 as the boss level rises. With GuardianNeedSummonNum at 5, boss level 3 gives 5
// - 3 + 1 = 3, level 5 gives 1 and level 6 gives 0. A portal level without a record also gives 0.
int UIPortalInfomationLobby::remainBossToOwner() const {
  const auto& detail = shown_->detail.value();
  const auto* level = game().master.getPortalAccessLevelInfo(detail.info.portal_level);
  return level ? level->GuardianNeedSummonNum - detail.stat.portal_boss_level + 1 : 0;
}

bool UIPortalInfomationLobby::needLoadActorProcess() const {
  return shown_->boss_info || (remainBossToOwner() <= 0 && !shown_->detail->info.occupied);
}

// Lets the guide explain the first portal of level 1, and the first of a higher level.
Step<> UIPortalInfomationLobby::guide(const char* step) {
  // Skips a step that the player has already seen, or for which there is no text.
  if (game().user->getUserStep(step) >= 1 || !game().master.isTextAsset(step)) co_return;
  const Ref<NaviWindow> window = NaviWindow::Create();
  if (!window) co_return;
  // The wait below ends only when the window is destroyed, so the window must do that itself on
  // completion.
  window->setAfterCompleteDestory();
  window->setTextAsset(step);
  co_await until([window] { return !window; });
  // Set before the request, because SaveSteps is built from this user and has to include the new
  // step.
  game().user->setUserStep(step, 1);
  const auto call = Net::Api::send<Net::Api::SaveSteps>(nullptr, *game().user);
  co_await replyTo(call);
  if (!call->GetResponse().success) AppManager::getInstance().checkError({}, {}, &call->GetResponse());
}

void UIPortalInfomationLobby::InitEnd() {
  const auto& info = shown_->detail->info;
  std::vector slots{MENUTYPE::PORTALTOMAP, MENUTYPE::PORTALINFO};
  // Either function is enough, and a portal with both still gets a single slot.
  if (info.has(Function::tpoint_box_gacha) || info.has(Function::portal_gacha))
    slots.push_back(MENUTYPE::PORTALGACHA);
  if (info.has(Function::coupon_menu)) slots.push_back(MENUTYPE::PORTALCOUPON);
  FooterMenu& footer = *game().footerMenu;
  footer.setStyle(std::move(slots), false, true);
  footer.selectItem(MENUTYPE::PORTALINFO);
  footer.setBackMenu(MENUTYPE::PORTALTOMAP);
  // Comes last, so no tap is accepted before the footer is complete.
  ready_ = true;
}

// When the player returns to the map, the card of the portal opens again.
void UIPortalInfomationLobby::FadeEnd() {
  ready_ = false;
  // The player can also leave through another menu, and then no card opens.
  if (game().footerMenu && game().footerMenu->selected() == MENUTYPE::PORTALTOMAP)
    UIPortalListView::open(shown_->detail->info.portal_id);
}

// --- buttons

bool UIPortalInfomationLobby::takeTap() {
  // Refuses taps before InitEnd, after FadeEnd and while other UI processing is going on.
  if (!ready_ || game().state.isUIProcessing) return false;
  playSE(SoundManager::TAP_OK);
  return true;
}

// Locks the lobby and its footer until `meanwhile` has ended.
Step<> UIPortalInfomationLobby::lockDuring(Step<> meanwhile) {
  // Both locks belong to the coroutine's frame, so they are released together when the awaited
  // step has ended.
  const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("lobby");
  const MenuLock menus(MENUTYPE::PORTALTOMAP);
  co_await meanwhile;
}

void UIPortalInfomationLobby::challenge() {
  if (takeTap()) run(lockDuring(fight()));
}

Step<> UIPortalInfomationLobby::fight() {
  const PortalBossPanel& panel = m_bossPanel->get<PortalBossPanel>();
  BossEntry::Outcome outcome = BossEntry::refused;
  // A boss in the reply is joined by its id. Otherwise one is summoned with the type and cost that
  // the panel holds at this moment.
  if (shown_->boss_info)
    outcome = co_await BossEntry::join(shown_->boss_info->portal_boss_id, "ボス再戦");
  else
    outcome =
        co_await BossEntry::summon(shown_->detail->info.portal_id, panel.summonType(), panel.summonCost());
  // After entry the lock must last until FadeEnd clears ready_, or the buttons would work again
  // while the lobby is still fading out. Any other outcome releases it at once.
  if (outcome == BossEntry::entered) co_await until([this] { return !ready_; });
}

void UIPortalInfomationLobby::showInformation() {
  // The tap is tested first, so a refused one creates no screen. The lock then lasts until that
  // screen has destroyed itself.
  if (takeTap()) run(lockDuring(untilGone(PortalInfoController::CreateInfomation())));
}

void UIPortalInfomationLobby::showRanking() {
  if (takeTap()) run(lockDuring(untilGone(PortalInfoController::CreateRank())));
}

void UIPortalInfomationLobby::showSummon() {
  if (takeTap()) run(lockDuring(untilGone(PortalInfoController::CreateSammon())));
}

void UIPortalInfomationLobby::showMap() {
  if (takeTap()) run(lockDuring(shareMap()));
}

Step<> UIPortalInfomationLobby::shareMap() {
  const Ref<UIShareMapLoader> map = UIShareMapLoader::Create();
  map->LoadMap(shown_->detail->info);
  co_await until([map] { return !map; });
}

// The visitors' profiles belong to the reply, so a friend request still shows when the list is opened again.
void UIPortalInfomationLobby::showVisitors() {
  if (!takeTap()) return;
  Profiles visitors;
  // Iterates by reference because the address is kept: that of a loop copy would dangle after each
  // round.
  for (auto& visitor : shown_->detail->checkin_users) visitors.emplace_back(shown_, &visitor);
  run(lockDuring(untilGone(AccessUserList::open(std::move(visitors)))));
}

// Opens or closes the portal's announcement.
void UIPortalInfomationLobby::storeInfomationButtonEvent() {
  if (!takeTap()) return;
  // Taken from the present state, so each tap reverses it. The two labels are then set as
  // opposites, and no lock is needed because nothing opens in front.
  const bool opens = !m_storeInfomationObject->activeSelf();
  m_storeInfomationObject->setActive(opens);
  m_storeInfomationOpenText->setActive(!opens);
  m_storeInfomationCloseText->setActive(opens);
}

}  // namespace Orvane
