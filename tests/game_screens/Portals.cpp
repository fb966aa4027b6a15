/*
 * Registers the samples for portal screens. Most of them first call enterPortal(), which builds
 * one full portal reply and hands it to UIPortalInfomationLobby through a static setter; the
 * window is created after that. The lists of shares, fights and participants are opened by helpers
 * or dialogs, while the news, the check-in view and the level-up production are instantiated here
 * and passed to closedByItsOwner().
 */
#include "game/battle_view/productions/ProductionAccessLevelUP.h"
#include "game/portal/lists/PlayerRows.h"
#include "game/portal/lobby/CheckinView.h"
#include "game/portal/lobby/PortalInfoAnimation.h"
#include "game/portal/lobby/PortalInfoController.h"
#include "game/portal/lobby/UIPortalInfomationLobby.h"
#include "tests/PortalSamples.h"
#include "tests/game_screens/Screens.h"

// The screens at portals.
namespace {

using namespace PortalSamples;

// Returns the reply as well as storing it, so that PortalParticipants can pass its check-in users
// on to a dialog.
GetPortalDetail2Response enterPortal(bool fights = false) {
  GetPortalDetail2Response reply;
  reply.success = true;
  auto& detail = reply.detail.emplace();
  detail.info = portal(), detail.announce = "お知らせ", detail.standing = {9999, 99999, 19};
  // The cooldown ends 900 seconds, a quarter of an hour, after the sample opens.
  detail.stat.cooldown_to = Util::UnixNow() + 900;
  for (int i = 0; i < 12; ++i) detail.checkin_users.push_back(player(i));
  // Makes bosses 1 to 5 with the numbers 12000001 to 12000005. Boss 4 alone gets the second boss
  // type and boss 5 alone the flag after it. In the last field `fights` counts as 0 or 1, so it is
  // true for bosses 1 and 2 without fights, and for 1, 2 and 3 with them.
  for (int i = 1; i <= 5; ++i)
    reply.boss_list.push_back({i, std::to_string(12000000 + i),
                               static_cast<PortalBattleData::BossType>(i == 4), i == 5, i < 3 + fights});
  if (fights) reply.boss_info = fight(1, false).boss_info, reply.retry_cost = 9800;
  game().user->money = 99999999, game().user->portalAccessLevel = 99;
  // The reply has to be complete here, and the callers create their windows after this call.
  UIPortalInfomationLobby::setPortalDetailResponse(reply,
                                                   fights ? CheckinType::Visitor : CheckinType::CheckIn);
  return reply;
}

Object& openAsset(const char* name) {
  return Template(std::string("bundle:ui/ui/") + name)
      .instantiate(LayerSet::getParentCanvasPoint("UIFPoint"));
}

void openPage(const char* path) {
  enterPortal();
  PortalInfoController::CreateMenu(path);
}

std::vector<RewardData::RewardItem> rewards() {
  std::vector<RewardData::RewardItem> items;
  for (const char* id : {"5", "1", "203", "303", "413", "503", "601"})
    items.emplace_back().reward = {shareRecord(game().master.getItemInfo(id)), "", 99};
  return items;
}

}  // namespace

SCREEN(PortalLobby, PORTALINFO) {
  enterPortal();
  openAsset("PortalInfomationLobby");
}
SCREEN(PortalLobbyWithFight) {
  enterPortal(true);
  openAsset("PortalInfomationLobby");
}
SCREEN(PortalMenu, PORTALMENU) { PortalInfoController::CreateMenu("Prefabs/UI/MenuList/MenuListPortal"); }
SCREEN(PortalInformation) { openPage("Prefabs/UI/PortalDetail/PortalInfomation"); }
SCREEN(PortalAccessList) { openPage("Prefabs/UI/PortalDetail/PortalAccessList"); }
SCREEN(PortalNews) {
  PortalInfoAnimation& news = PortalInfoAnimation::Create();
  news.setAnimation("portal_level", "portal_position");
  closedByItsOwner(news.object());
}
SCREEN(PortalNewsOfATitle) {
  PortalInfoAnimation& news = PortalInfoAnimation::Create();
  news.setAnimation("", "portal_position");
  closedByItsOwner(news.object());
}
SCREEN(PortalTitles) { openPage("Prefabs/UI/PortalDetail/PortalPositionConditions"); }
SCREEN(PortalRanking) { openPage("Prefabs/UI/PortalContribution/PortalRanking"); }
SCREEN(PortalParticipants) { ParticipantDialog::open(enterPortal().detail->checkin_users); }
SCREEN(PortalShares, PORTALSHAREMENU) { openShares(4); }
SCREEN(PortalShareHistory) { openShares(4).ListView::OnViewChange(false); }
SCREEN(ReliefList, RELIEFMENU) { openFights("Prefabs/UI/Relief/UIReliefList", 4); }
SCREEN(PortalBossHistory, PORTALBOSSLIST) {
  game().user->userInfo.userID = player(0).user_id;
  // The qualified name calls ListView's own OnViewChange, even if the class of the opened list
  // overrides or hides it.
  openFights("Prefabs/UI/PortalDetail/PortalBossList", 4).ListView::OnViewChange(false);
}
SCREEN(PortalBossBonus) {
  GetPortalBattleRewardsResponse reply;
  // Both reward lists are copies of the same seven items.
  reply.reward_finder = reply.reward_drop = rewards();
  PortalBossBonus::Create(reply);
}
SCREEN(CheckIn) {
  PortalCheckinResponse reply;
  reply.rewards = rewards(), reply.share_count = 30;
  reply.portal_access_level = {0, 99, 99};
  CheckinView& view = openAsset("CheckinView").get<CheckinView>();
  view.setResponse(reply, CheckinType::CheckIn);
  view.setPortalName("きんもくせいふれあい広場");
  view.SetSharePortalName(portal().name);
  // Shows the canvas at full opacity; the checks in ScreensTest skip whatever is drawn with alpha
  // 0.
  view.m_backCanvas->alpha = 1;
  closedByItsOwner(view.object());
}
SCREEN(AccessLevelUp) {
  Object& production = openAsset("AccessLelelUp");
  production.get<ProductionAccessLevelUP>().init(25);
  closedByItsOwner(production);
}
