/*
 * Plays through a check-in at a portal and the lobby behind it, with a scripted player and a test
 * server. Tests prepare the server's tables, approach a portal and check in, then compare the
 * screen with the game's user data and the server's answers. Some write their rows only after the
 * approach, so that the server knows something the map has not yet been told. Lists reuses the
 * same helpers to scroll through lists of several lengths.
 */
#include <random>

#include "game/base/Util.h"
#include "game/map/SideMenu.h"
#include "game/net/api/GetPortalList2.h"
#include "game/net/api/SaveOption.h"
#include "game/portal/lists/PlayerRows.h"
#include "game/portal/lists/RowList.h"
#include "game/portal/lobby/UIPortalInfomationLobby.h"
#include "game/ui/icons/RewardItemIcon.h"
#include "tests/BadLine.h"
#include "tests/PortalTest.h"

namespace {

using namespace Orvane;

class Lobby : public PortalTest {
 protected:
  void tapAndWait(std::string_view path) {
    player.tapPath(path);
    player.wait(20);
  }
  // The Next button can exist before it is active, so the wait has two steps: first for the
  // object, then for its being switched on.
  void rewardsShown() {
    const Object& next = appears("CheckinView(Clone)/Next", 900);
    player.waitFor("the rewards", [&] { return next.active(); });
  }
  void back() {
    player.pressBack();
    player.wait(20);
  }
  // A friendship is two rows, one for each direction. The player is bound to ?1, so the
  // neighbour's id becomes ?2.
  void befriend(int neighbour) {
    PreparedWorld(server).sql(
        "INSERT INTO friends(player, other, since, seen) VALUES(?1, ?2, 0, 1), (?2, ?1, 0, 1)", neighbour);
  }
  // Drags to the end of the list in front, and returns the number of its rows.
  std::size_t pageThrough() {
    const RowList& list = *world().findType<RowList>();
    // The loop ends when a drag no longer moves the content, since exchange stores the present y
    // and yields the one from before the drag. The break is the quicker way out: once the
    // content's lower edge has come up to the list's, no further drag is needed.
    for (float before = -1;
         std::exchange(before, list.content->worldBounds().y) != list.content->worldBounds().y;) {
      player.drag({-90, -300}, {-90, 260}, 4);
      player.wait(45);
      if (list.content->worldBounds().y > list.object().worldBounds().y - 1) break;
    }
    return list.content->children().size();
  }
};

TEST_F(Lobby, ACheckInGivesRewardsAndALevelAndLeadsThroughAllPages) {
  // With 17 points of experience, this single check-in is enough to reach the next level, on which
  // the AccessLelelUp view below depends.
  PreparedWorld(server).set("portal_access_level_exp", 17);
  befriend(90002);
  goToMap();
  const auto portal = nearPortal([](const MapPortal& one) { return one.m_portalLevel == 1; });
  approach(*portal);
  const int coins = game().user->money;
  player.tapPath("Cards/Chosen/Buttons/Button1");
  const double tapped = world().time();
  player.tapAt({0, -400});  // a hasty second tap
  rewardsShown();
  const Object& view = *world().find("CheckinView(Clone)");
  const auto icons = static_cast<double>(view.allInChildren<RewardItemIcon>().size());
  // The pause, the opening, and two gauges.
  const double own = 0.2 + (0.6 + 0.11 * icons) + 2 * (0.3 + 0.1666);
  // The animations' own time grows with the icons: for 3 of them it is 0.2 + 0.93 + 0.9332 =
  // 2.0632. Everything else, the server's answer included, must add less than 0.3.
  EXPECT_LT(world().time() - tapped - own, 0.3);
  EXPECT_EQ(game().user->money, coins + 100);
  EXPECT_EQ(game().user->userItemInfo.find("5")->value, 1);
  EXPECT_TRUE(world().find("Share/Label"));
  EXPECT_EQ(world().find("Share/Text")->get<Text>().text, portal->name);
  EXPECT_EQ(world().find("Level/Remaining")->get<Text>().text, "33");
  shot("portals/checkin");
  player.pressBack();
  appears("AccessLelelUp(Clone)");
  player.wait(40);
  EXPECT_TRUE(shows("ポータルレベル2のボス"));
  shot("portals/level-up");
  inLobby();
  EXPECT_EQ(stepOnServer("FstPortal"), 1);
  EXPECT_EQ(world().find(lobby)->get<UIPortalInfomationLobby>().remainBossToOwner(), 3);
  EXPECT_TRUE(shows("大ボスまで あと3体"));
  EXPECT_FALSE(world().find(lobby)->get<UIPortalInfomationLobby>().needLoadActorProcess());
  shot("portals/lobby");

  tapAndWait("Stage/Offer/Challenge");
  EXPECT_TRUE(shows("クリスタルが足りません"));
  back();
  tapAndWait("Place/Top");
  shot("portals/information");
  EXPECT_TRUE(shows("15pt"));
  tapAndWait("PortalInfomation(Clone)/Place/About");
  EXPECT_TRUE(shows("あなたのアクセスレベル"));
  shot("portals/level");
  back();
  tapAndWait("PortalInfomation(Clone)/Titles");
  tapAndWait("Tabs/HighTab");
  EXPECT_TRUE(shows("レアアイテムドロップ率＋3.3％、探索回数＋1、\n探索時の待ち時間2分短縮"));
  shot("portals/titles");
  back();
  tapAndWait("PortalInfomation(Clone)/Visitors");
  shot("portals/access-list");
  // The first back leaves the access list and the second the portal's information page, because
  // Buttons/Ranking is tapped in the lobby beneath.
  back();
  back();
  player.tapPath("Buttons/Ranking");
  EXPECT_FALSE(footer().isBackMenu()) << "the back key would leave the page behind on the map";
  player.wait(20);
  EXPECT_TRUE(world().find("ContributionRankingItem(Clone)")->child("Medal").active())
      << "the best comes first";
  shot("portals/ranking");
  back();

  tapAndWait("Buttons/Visitors");
  shot("portals/visitors");
  // A tap is skipped while a request is running or 申請中 is on the screen, so the loop does not send
  // requests to all visitors in a row.
  for (const FriendOffer* offer : world().find("AccessUserList(Clone)")->allInChildren<FriendOffer>())
    if (offer->m_friendOffer->active() && !game().state.isConnect && !shows("申請中"))
      player.tapAt(ScriptedPlayer::reach(*offer->m_friendOffer));
  player.wait(20);
  EXPECT_TRUE(shows("申請しました。"));
  back();
  back();
  tapAndWait("Buttons/Visitors");
  EXPECT_TRUE(shows("申請中"));
  back();

  leaveLobby();
  player.wait(10);
  EXPECT_TRUE(cards().isOnView());
  EXPECT_EQ(portal->view()->motionID(), MOTION::PORTAL_COOLDOWN);
  shot("portals/cooling-down");
  checkIn();  // opens the lobby without another reward
  EXPECT_EQ(game().user->money, coins + 100);
  leaveLobby();
  // One frame of 1801 seconds outlasts the cooldown of 30 minutes, which is 1800 seconds, so the
  // next check-in is rewarded again.
  app.frame(1801);
  const int exp = game().user->portalAccessLevelExp;
  approach(*portal);
  checkIn();
  EXPECT_EQ(game().user->portalAccessLevelExp, exp + 5);
}

// Whatever goes wrong behind a button of the lobby, the player can go on there and leave.
TEST_F(Lobby, AButtonThatFailsLocksNothing) {
  goToPortals();
  approach(*nearPortal());
  checkIn();
  // The open lobby may hold locks of its own, so the failed showMap is measured against those that
  // stood before it.
  const std::string before = App::locks();
  resources().forget("Prefabs/Map/ShareMap", ".xml");
  expectedErrors = {"ShareMap"};
  world().find(lobby)->call("showMap");
  player.wait(5);
  EXPECT_EQ(App::locks(), before);
  tapAndWait("Buttons/Visitors");
  EXPECT_TRUE(world().find("AccessUserList(Clone)"));
  back();
  EXPECT_TRUE(footer().isBackMenu());
  player.tapPath("Bar/Slot1");
  player.wait(10);
  onMap();
}

TEST_F(Lobby, ATitleGivesWhatItPromises) {
  goToPortals();
  const auto portal = nearPortal();
  PreparedWorld(server).sql(
      "INSERT INTO visits(player, portal, last_at, cooldown_to, times) VALUES(?1, ?2, 0, 0, 80)", portal->id);
  approach(*portal);
  const std::int64_t before = Util::UnixNow();
  checkIn();
  const auto& detail = *UIPortalInfomationLobby::portalResponse()->detail;
  const MasterPortalOfficialInfo& title = *game().master.getPortalOfficialInfo(detail.standing.title_id);
  // Without this, a title that has no bonuses would let the two checks below pass without proving
  // anything.
  ASSERT_TRUE(title.searchBonus > 0 && title.cooldownReduce > 0);
  // The bonus counts as extra check-ins: 80 from before, 1 now and searchBonus on top, so a bonus
  // of 1 gives 82.
  EXPECT_EQ(detail.standing.check_ins, 81 + title.searchBonus);
  // The cooldown is 30 minutes less the title's reduction: 2 minutes off leave 60 * 28 = 1680
  // seconds. The tolerance of 10 covers the time between reading the clock and the server's
  // handling of the check-in.
  EXPECT_NEAR(static_cast<double>(detail.stat.cooldown_to - before), 60 * (30 - title.cooldownReduce), 10);
  for (const auto& [id, any] : *game().master.dicPortalOfficialInfo)
    EXPECT_EQ(any.battleBonus, 0) << "no battle knows of titles";
}

TEST_F(Lobby, WithoutTheAutomaticShareThePlayerIsAsked) {
  befriend(90001);
  goToPortals();
  game().userOptionInfo.shareAuto = false;
  const auto saved = Net::Api::send<Net::Api::SaveOption>(nullptr);
  approach(*nearPortal());
  player.tapPath("Cards/Chosen/Buttons/Button1");
  // Each poll also goes on through the views in between, because the question comes only after
  // them.
  const auto asked = [] {
    goOn();
    return shows("フレンドにシェアしますか");
  };
  player.waitFor("the question", asked, 900);
  player.wait(20);
  shot("portals/share-question");
  tapAndWait("UIButtonOK");
  player.wait(20);
  // The text is compared with its markup, so the closing colour tag stands between the number and
  // the words. The one friend comes from befriend.
  EXPECT_TRUE(shows("1人</color>のともだちにシェアしました。"));
  back();
  inLobby();
  leaveLobby();
  app.frame(1801);
  approach(*nearPortal());
  checkIn();  // leads to the lobby without the question, because the portal is shared already
}

TEST_F(Lobby, AProductionThatIsMissingIsLeftOut) {
  goToPortals();
  for (const char* missing : {"CrystalBonusProduction", "CheckinBonusProduction"}) {
    resources().forget(std::string("bundle:ui/checkin/") + missing, ".xml");
    // Deleting the visits takes the cooldown away on the server, so that the second turn can check
    // in like the first.
    PreparedWorld(server).sql("DELETE FROM visits WHERE player = ?1");
    approach(*nearPortal());
    checkIn();
    leaveLobby();
    player.wait(150);
  }
}

// The list must stay open until the player knows the result of the request.
TEST_F(Lobby, AFriendRequestHoldsItsListWhileTheLineIsDown) {
  goToPortals();
  approach(*nearPortal());
  checkIn();
  BadLine line;
  tapAndWait("Buttons/Visitors");
  // A Ref turns false when its object is destroyed, which tells below whether the list is still
  // open.
  const Ref<Object> list = world().find("AccessUserList(Clone)");
  const auto offers = list->allInChildren<FriendOffer>();
  const auto stranger =
      std::ranges::find_if(offers, [](const FriendOffer* offer) { return offer->m_friendOffer->active(); });
  ASSERT_NE(stranger, offers.end());
  line.fail("");
  player.tapAt(ScriptedPlayer::reach(*(*stranger)->m_friendOffer));
  player.wait(30);
  // The request has no answer yet, so this back must leave the list standing.
  back();
  EXPECT_TRUE(list);
  line.mend();
  player.waitFor("the answer", [] { return shows("申請しました。"); });
  player.wait(20);
  back();
  // The list is tested first because stranger leads to a plain pointer to one of its components.
  EXPECT_TRUE(list && (*stranger)->m_offerNow->active());
  back();
  EXPECT_FALSE(list);
}

TEST_F(Lobby, ACouponIsPresentedBeforeTheLobby) {
  PreparedWorld(server).sql("DELETE FROM coupons WHERE player = ?1");
  goToPortals();
  approach(*nearPortal([](const MapPortal& one) { return one.in_event_flag; }));
  player.tapPath("Cards/Chosen/Buttons/Button1");
  // The comma runs goOn on each poll, while the search for the coupon alone decides whether the
  // wait ends.
  player.waitFor("the coupon", [] { return goOn(), world().find("CouponGetView(Clone)") != nullptr; });
  player.wait(100);
  shot("portals/coupon");
  inLobby();
}

TEST_F(Lobby, ARefusedCheckInStillOpensTheLobbyAndALostPortalLeadsBackToTheMap) {
  goToPortals();
  const auto portal = nearPortal();
  approach(*portal);
  // The visit is written after the approach, so the map still offers the check-in that the server
  // refuses. Read as Unix time, 4e9 lies in the year 2096.
  PreparedWorld(server).sql("INSERT INTO visits(player, portal, last_at, cooldown_to) VALUES(?1, ?2, 0, 4e9)",
                            portal->id);
  checkIn();
  EXPECT_EQ(game().user->portalAccessLevelExp, 0);
  leaveLobby();
  player.wait(10);
  // The server has no portal to give for this id. The button is tapped directly because checkIn
  // expects to end in the lobby.
  portal->id = 7;
  player.tapPath("Cards/Chosen/Buttons/Button1");
  player.waitFor("the error", [] { return shows("ポータル情報を取得できませんでした。"); });
  player.wait(20);
  back();
  onMap();
}

TEST_F(Lobby, AFriendsShareLeadsFromHomeToAFarPortal) {
  befriend(90001);
  PreparedWorld(server).sql("DELETE FROM counters WHERE player = ?1");
  game().user->setUserStep("FstPortal", 2);
  beKnown({"FstPortalLv2", "FstFakePortalAppear"});
  goHome();
  footer().setTransition(MENUTYPE::PORTALSHAREMENU);
  appears("PortalShareElement(Clone)");
  player.wait(20);
  EXPECT_TRUE(shows("ともだち"));
  shot("portals/shares");
  player.tapPath("PortalShareElement(Clone)/Enter");
  rewardsShown();
  shot("portals/visit");
  inLobby();
  // Visiting through a share brings 2 points of experience, not the 5 of a repeated check-in on
  // the spot.
  EXPECT_EQ(game().user->portalAccessLevelExp, 2);
  shot("portals/far-lobby");
  tapAndWait("Buttons/Map");
  const RawImage& picture = world().find("ShareMap(Clone)/Window/View/map")->get<RawImage>();
  player.waitFor(
      "the share map", [&] { return picture.texture != nullptr; }, 3000);
  player.wait(10);
  EXPECT_FALSE(picture.object().children().empty());
  shot("portals/share-map");
  for (const ActorDetector* marker : picture.object().allInChildren<ActorDetector>()) {
    // The tap goes 40 units above the marker's origin, given in the marker's own coordinates and
    // turned into the world's by toWorld.
    player.tapAt(marker->object().toWorld()({0, 40}));
    EXPECT_EQ(world().find("ShareMap(Clone)/Window/Card/Name")->get<Text>().text, marker->actor()->name);
  }
  back();
  leaveLobby();

  world().findType<SideMenu>()->show();
  player.wait(20);
  world().findType<SideMenu>()->historyPortal();
  appears("Right/Viewport/Content/PortalShareElement(Clone)");
  player.wait(20);
  shot("portals/history");
  EXPECT_FALSE(shows("ごほうび")) << "once a day";
  player.tapPath("Right/Viewport/Content/PortalShareElement(Clone)/Enter");
  inLobby();
  EXPECT_EQ(game().user->portalAccessLevelExp, 2);
}

// Opened as a menu, the lobby only gets the portal's id and loads everything else itself.
TEST_F(Lobby, AsksForItsPortalItself) {
  goToPortals();
  const auto portal = nearPortal();
  UIPortalInfomationLobby::setPortalInfo(portal);
  footer().setTransition(MENUTYPE::PORTAL);
  inLobby();
  EXPECT_TRUE(shows(portal->name));
  leaveLobby();
  UIPortalInfomationLobby::setPortalInfo(7);
  footer().setTransition(MENUTYPE::PORTAL);
  player.waitFor("the error", [] { return shows("ポータル情報を取得できませんでした。"); });
  player.wait(20);
  back();
  onMap();
  // The lobby is opened after the failure without being told a portal. It has to wait without an
  // error until setPortalInfo names one.
  footer().setTransition(MENUTYPE::PORTAL);
  appears(lobby);
  player.wait(30);
  EXPECT_FALSE(shows("ポータル情報を取得できませんでした。")) << "it may be told a little later";
  UIPortalInfomationLobby::setPortalInfo(portal);
  inLobby();
  EXPECT_TRUE(shows(portal->name));
}

// Whatever is tapped, the back key must lead to a working map.
TEST_F(Lobby, RandomFingersLeaveNothingBehind) {
  befriend(90001);
  goToPortals();
  const auto portal = nearPortal([](const MapPortal& one) { return one.m_portalLevel == 1; });
  approach(*portal);
  checkIn();
  // The seed is fixed so that a failure can be repeated with the same moves.
  std::mt19937 dice(7);
  const auto among = [&dice](int from, int to) { return std::uniform_int_distribution(from, to)(dice); };
  for (int turn = 0; turn < 400; ++turn) {
    if (game().state.state == StateManager::STATE::MAP && !world().find("PortalCheckinView(Clone)")) {
      onMap();
      UIPortalListView::open(portal->id);
      player.wait(20);
      checkIn();
    }
    if (among(0, 4) == 0)
      player.pressKey(key::back);
    else
      player.tapAt({static_cast<float>(among(-260, 260)), static_cast<float>(among(-470, 360))});
    // The first factor is 0 in half the turns on average, so that often the next input follows
    // without a wait.
    player.wait(among(0, 1) * among(0, 20));
  }
  for (int turn = 0; turn < 10 && !game().state.isMap(); ++turn) {
    player.pressKey(key::back);
    player.wait(25);
  }
  onMap();
  player.wait(20);
  EXPECT_TRUE(GameController::getInstance()->dicUIControl.empty());
  EXPECT_EQ(App::locks(), "");
}

class Lists : public Lobby, public testing::WithParamInterface<int> {};

TEST_P(Lists, AreScrolledToTheirEnds) {
  const int count = GetParam();
  goToPortals();
  const auto around = ask<Net::Api::GetPortalList2>(35.6812, 139.7671, 200, 1000, false);
  std::string known;  // each portal is shared only once
  for (const auto& portal : around.portal_infos)
    known += (known.empty() ? "" : ",") + std::to_string(portal.portal_id);
  // n counts from 1 to 200, just enough for the two fights per entry that the longest run of 100
  // needs.
  const std::string many = "WITH RECURSIVE n(i) AS (SELECT 1 UNION SELECT i + 1 FROM n WHERE i < 200) ";
  // Odd i become running fights and even i finished ones, count of each. For i = 1 the boss keeps
  // 9000 - 1100 = 7900 points and finished_at is 0; for i = 2 it has none left and ended 2 seconds
  // ago. The player and the finder are entered in each fight, which makes the two participants
  // expected below. The term 0 * ?1 mentions the player, who is bound first, without changing the
  // result.
  PreparedWorld(server)
      .sql(
          "INSERT INTO shares(portal, player, other, time, ends_at, visited_at)"
          " SELECT value, 90001 + key % 10, ?1, now(), now() + 9999, key + 1 FROM json_each(?2) LIMIT ?3",
          "[" + known + "]", count)
      .sql(many +
               "INSERT INTO fights(id, portal, type, level, enemy, finder, max_hp, remain_hp, start_at,"
               " end_at, finished_at)"
               " SELECT i, ?2, i % 5 = 1, i % 20 + 1, 12000001 + i % 5, 90001 + i % 10, 9000,"
               " i % 2 * (9000 - i * 1100 % 9000), now() - 99, now() + 900, (1 - i % 2) * (now() - i)"
               " FROM n WHERE i <= 2 * ?3 + 0 * ?1",
           portals().actorList.back()->front()->id, count)
      .sql(
          "INSERT INTO fighters(fight, player, joined_at, damage, called)"
          " SELECT id, ?1, finished_at, finished_at > 0, 1 FROM fights"
          " UNION SELECT id, finder, 1, 5, 0 FROM fights");
  player.wait(200);
  const PortalGroup& far = *portals().actorList.back();
  const double away = map().GetMapCenterCoord().distance({far.lat(), far.lng()});
  // Relief has to come before the bosses because both show the same fights: the relief list
  // collects the rewards, so none are left for the later one.
  for (const auto& [menu, name] : {std::pair(MENUTYPE::PORTALSHAREMENU, "shares"),
                                   {MENUTYPE::RELIEFMENU, "relief"},
                                   {MENUTYPE::PORTALMENU, "bosses"}}) {
    SCOPED_TRACE(name);
    const auto wanted = static_cast<std::size_t>(count);
    const std::string picture = "portals/" + std::string(name) + "-" + std::to_string(count);
    footer().setTransition(menu);
    player.wait(20);
    if (menu == MENUTYPE::PORTALMENU) {
      shot("portals/menu");
      tapAndWait("Entry1");
    }
    shot(picture);
    if (menu == MENUTYPE::PORTALMENU && count > 0) {
      const std::string place = world().find("Place/Text")->get<Text>().text;
      // The number follows the markup's closing bracket, and stof stops at the unit. The fights
      // were placed at the last group, so its distance from the map's centre must match within 2
      // metres.
      EXPECT_NEAR(std::stof(place.substr(place.find('>') + 1)), away, 2);
      tapAndWait("Top/Description");
      EXPECT_TRUE(shows("ボスレベル"));
      shot(picture + "-description");
      back();
    }
    EXPECT_GE(pageThrough(), wanted);
    EXPECT_EQ(world().find("Left/Empty") != nullptr, count == 0);
    tapAndWait("Lists/RightTab");
    EXPECT_EQ(game().state.isDialog, menu == MENUTYPE::RELIEFMENU && count > 0) << "rewards come once";
    if (game().state.isDialog) {
      shot(picture + "-rewards");
      // Experience may have turned into a level, so the sum of both is checked.
      EXPECT_GT(game().user->portalAccessLevelExp + game().user->portalAccessLevel, 1);
      back();
      tapAndWait("Result/Participants");
      EXPECT_TRUE(shows("参加者(2人)"));
      shot(picture + "-participants");
      back();
    }
    shot(picture + "-right");
    EXPECT_GE(pageThrough(), wanted);
    back();
    onMap();
  }
}

INSTANTIATE_TEST_SUITE_P(Entries, Lists, testing::Values(0, 1, 100));

}  // namespace
