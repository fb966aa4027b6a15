/*
 * Tests how portals stand on the map, how their cards are chosen and turned, and how bosses, flags
 * and the guide's portal come and go with the server's data. The PortalMap tests play the game
 * itself: they alter the server's tables or walk about, wait until the map has caught up and look
 * at the result. The PortalRules tests need no running game and call the functions for grouping,
 * distances, the edge marker and the lobby's status directly.
 */
#include "engine/skeleton/Skeleton.h"
#include "game/portal/boss/PortalBossMarkers.h"
#include "game/portal/lobby/PortalBossPanel.h"
#include "game/portal/lobby/UIPortalInfomationLobby.h"
#include "game/portal/world/PortalUtils.h"
#include "tests/PortalTest.h"

namespace {

using namespace Orvane;

class PortalMap : public PortalTest {
 protected:
  static std::int64_t chosen() { return portals().actorList.GetSelectedPortalInfo()->id; }
  // The path is symmetrical about x = 0: a value of -200 runs from 100 to -100, to the left, which
  // leads to the next card.
  void dragCards(float by, int frames) {
    player.drag({-by / 2, -290}, {by / 2, -290}, frames);
    player.wait(12);
  }
};

TEST_F(PortalMap, CardsOpenByATapAndTurnByFlickDragAndArrow) {
  goToPortals();
  ASSERT_GE(portals().actorList.size(), 3u);
  shot("portals/map");
  const auto first = nearPortal();
  walkTo({first->m_mapLat - 0.0004, first->m_mapLng}, 40);
  onMap();
  // A monster near the portal could catch the tap meant for it.
  for (ActorDetector* monster : actors("Monster")) monster->destroy();
  player.wait(20);
  tap(*first->view());
  player.wait(20);
  ASSERT_TRUE(cards().isOnView());
  EXPECT_EQ(chosen(), first->id);
  shot("portals/card");

  const std::int64_t next = portals().actorList.GetNextPortalInfo()->id;
  // Each row starts from the card that the row before has left. A slow drag of 170 springs back
  // while one of 200 turns the card; within 3 frames 24 is too short, but 60 is enough to go back.
  const struct {
    float way;
    int frames;
    std::int64_t then;
  } drags[] = {{-170, 25, first->id}, {-200, 25, next}, {24, 3, next}, {60, 3, first->id}};
  for (const auto& drag : drags) {
    dragCards(drag.way, drag.frames);
    EXPECT_EQ(chosen(), drag.then) << drag.way;
    EXPECT_EQ(map().GetPlanePos(), Vec2()) << "the map went with the cards";
  }
  // The arrow must lead round all portals and reach the first one again on the last press, not
  // before.
  for (std::size_t i = 0; i < portals().actorList.size(); ++i) {
    player.tapPath("Cards/Chosen/ButtonL");
    player.wait(8);
    EXPECT_EQ(chosen() == first->id, i + 1 == portals().actorList.size());
  }
  player.pressBack();
  player.wait(10);
  EXPECT_FALSE(cards().isOnView());
  EXPECT_FALSE(portals().actorList.isSelected());
}

Step<> forever() {
  co_await until([] { return false; });
}

// At present, no button of the game leads to these functions.
TEST_F(PortalMap, APortalHoldsItsTapsBackAndItsPanelOpensAndCloses) {
  goToPortals();
  ActorDetector& portal = *nearPortal()->view();
  // While portalDisposable is running, a tap on the portal is held back; once it is stopped, the
  // same tap opens the cards.
  portal.portalDisposable = portal.run(forever());
  portal.onPortalEventClick();
  EXPECT_FALSE(cards().isOnView());
  portal.portalDisposable.stop();
  portal.onPortalEventClick();
  player.wait(10);
  EXPECT_TRUE(cards().isOnView());

  ActorDetector::onPortalEventClick(PointerEvent{});
  player.wait(20);
  shot("portals/adventure");
  player.tapPath("AdventurePanel(Clone)/Window/Close");
  disappears("AdventurePanel(Clone)");

  bool called = false;
  PortalSOSIcon& mark = PortalSOSIcon::Create(portal.object(), {}, [&called] { called = true; });
  player.waitFor("its end", [&called] { return called; });
  EXPECT_EQ(PortalSOSIcon::Create(portal.object(), mark.templateObject()).templateObject().path(),
            "Prefabs/Production/PortalSOS");
}

TEST_F(PortalMap, PortalsComeAndGoOnAWalkAlsoAfterTheServerWasAway) {
  goToPortals();
  // A weak pointer lets the test see the portal go; a shared one would keep it alive, and the
  // check of expired below would fail.
  const std::weak_ptr<MapPortal> left = nearPortal();
  UIPortalListView::open(left.lock()->id);
  const GeoPos start = map().GetMapCenterCoord();
  // The walk falls into the time without a server, so the portals of the new place can only be
  // fetched after the restart. 0.008 degrees of latitude are nearly 900 metres, which leaves the
  // first portal far behind.
  server.kill();
  walker().walkTo({start.Latitude + 0.008, start.Longitude}, 40);
  player.wait(300);
  server.start();
  walkTo({start.Latitude + 0.008, start.Longitude}, 40);
  player.wait(150);
  onMap();
  EXPECT_TRUE(left.expired());
  EXPECT_FALSE(cards().isOnView());
  EXPECT_FALSE(game().state.isDialog);
  ASSERT_GE(portals().actorList.size(), 2u);
  EXPECT_EQ(actors("Portal").size(), portals().actorList.size());
  for (const auto& group : portals().actorList) {
    EXPECT_LT(group->distanceFromPlayer(), 220);
    EXPECT_LT(placeOf(*group->front()->view()).distance({group->lat(), group->lng()}), 1);
  }
}

TEST_F(PortalMap, AFailedFirstListIsAskedForAgain) {
  SQLite::Database state(server.folder / "state", SQLite::OPEN_READWRITE, 5000);
  // Without its visits table the server cannot give the first list of portals. Renaming it back
  // lets the repeated request succeed.
  state.exec("ALTER TABLE visits RENAME TO away");
  goToPortals();
  EXPECT_FALSE(PortalInfoManager::instance->IsInitDone());
  state.exec("ALTER TABLE away RENAME TO visits");
  player.waitFor(
      "portals", [] { return !actors("Portal").empty(); }, 110);
}

TEST_F(PortalMap, ABossEmergesAndIsPointedToFromTheEdge) {
  goToPortals();
  const auto far = portals().actorList.back()->front();
  PreparedWorld(server)
      .sql(
          "INSERT INTO fights(id, portal, type, level, enemy, finder, max_hp, remain_hp, start_at, end_at)"
          " VALUES(7 + 0 * ?1, ?2, 0, 1, '12000001', 90001, 900, 400, now(), now() + 900)",
          far->id)
      .sql("INSERT INTO fighters(fight, player, called) VALUES(7, ?1, 1)");
  appears("PortalBossEmerge(Clone)");
  player.wait(25);
  EXPECT_EQ(far->view()->motionID(), MOTION::PORTAL_BOSS);
  EXPECT_TRUE(world().find("PortalBossNaviMarker(Clone)"));
  EXPECT_TRUE(world().find("PortalSOS(Clone)"));
  shot("portals/boss-emerges");
  disappears("PortalBossEmerge(Clone)");
  player.waitFor(
      "the badge of the calls for help", [] { return world().find("Bar/Rescue/Badge") != nullptr; }, 30 * 15);
  UIPortalListView::open(far->id);
  player.wait(20);
  EXPECT_THROW(player.tapPath("Cards/Chosen/Buttons/Button1"), ScriptFailure) << "it is too far away";
  approach(*far);
  shot("portals/boss-card");
  EXPECT_FALSE(world().find("PortalBossNaviMarker(Clone)"));
  EXPECT_FALSE(world().find("PortalBossEmerge(Clone)")) << "it emerges once";
  // The level is lowered on the server alone, so the game still offers the button and the refusal
  // comes as a message.
  PreparedWorld(server).set("portal_access_level", 0);
  player.tapPath("Cards/Chosen/Buttons/Button2");
  player.wait(20);
  ScriptedPlayer::findText("アクセスレベルが足りません");
  player.pressBack();

  // The others win, and the portal is the player's, too.
  PreparedWorld(server)
      .set("portal_access_level", 9)
      .sql("INSERT INTO victories(player, portal, type, times) VALUES(?1, ?2, 1, 1)", far->id)
      .sql("UPDATE fights SET finished_at = ?1");
  // A running fight has 0 in finished_at, so the player's id, bound to ?1, serves as an end. The
  // map learns of it and of the victory only later, hence the two waits.
  player.waitFor("the boss's end", [&] { return far->view()->motionID() == MOTION::PORTAL_IDLE; });
  player.waitFor("the flag", [&] { return far->m_bOoccupied; });
}

// Others have beaten the guardian after the player had left the fight.
TEST_F(PortalMap, AFlagThatTheLobbyHasBroughtStaysOnTheMap) {
  goToPortals();
  const auto portal = nearPortal();
  approach(*portal);
  // The victory is written after the approach, so it is the lobby that brings the flag. The walk
  // afterwards gives the map a chance to undo it.
  PreparedWorld(server).sql("INSERT INTO victories(player, portal, type, times) VALUES(?1, ?2, 1, 1)",
                            portal->id);
  checkIn();
  leaveLobby();
  walkTo({map().mapLat, map().mapLng + 0.00015});
  player.wait(60);
  EXPECT_TRUE(portal->m_bOoccupied);
}

TEST_F(PortalMap, TheGuidesPortalFollowsOnlyWhileNoneOfTheFirstLevelIsInReach) {
  goToPortals();
  constexpr std::int64_t id = PortalInfoManager::VUVAVADA_TRAINING_CENTER_PORTAL_ID;
  const auto own = [] { return portals().GetPortalList().GetByPortalId(id); };
  const auto refreshed = [this] { player.wait(110); };
  approach(*nearPortal([](const MapPortal& portal) { return portal.m_portalLevel == 1; }));
  refreshed();
  EXPECT_FALSE(own());
  // The walk goes east until no portal of the first level is in reach; the limit of 60 steps keeps
  // a failing test from walking on forever.
  for (int step = 0; step < 60 && !own(); ++step) {
    walkTo({map().mapLat, map().mapLng + 0.001}, 200);
    onMap();
  }
  ASSERT_TRUE(own());
  EXPECT_NEAR(own()->distanceFromPlayer(), 20.4, 1);
  UIPortalListView::open(id);
  player.wait(20);
  shot("portals/guides-portal");
  checkIn();
  shot("portals/guides-lobby");
  leaveLobby();
  refreshed();
  EXPECT_TRUE(own()->front()->isCoolingDown());
}

TEST(PortalRules, PortalsAtOneSpotShareAGroupThatTheCardsStepThrough) {
  PortalGroupList groups;
  std::int64_t id = 0;
  // A group reaches 10 metres from its first portal: 9.9 joins it, but 10.1 does not, though it is
  // only 0.2 from the second. 199.9 and 200.1 share a group and 300 has its own, so six portals
  // make four groups.
  for (const double metres : {0.0, 9.9, 10.1, 199.9, 200.1, 300.0}) {
    auto portal = std::make_shared<MapPortal>();
    portal->id = ++id, portal->m_mapLat = 35 + metres / 108000, portal->m_mapLng = 180;
    portal->m_portalBossInfo.bossId = metres == 300 ? 5 : 0;
    groups.AddPortal(portal);
  }
  // Longitude -180 is the same meridian as 180, so the distances stay as listed. The group at
  // 199.9 is still within range, and the one at 300 stays because it has a boss.
  groups.RemovePortalGroupByRange({35, -180});  // across the date line
  SelectablePortalList list;
  list.assign(groups.begin(), groups.end());
  ASSERT_EQ(list.size(), 4u);
  list.SelectByPortal(6);
  for (const std::int64_t next : {1, 2, 3, 4, 5, 6}) {
    EXPECT_EQ(list.GetNextPortalInfo()->id, next);
    list.Next(true);
    EXPECT_EQ(list.GetSelectedPortalInfo()->id, next);
    EXPECT_EQ(list.GetPrevPortalInfo()->id, next == 1 ? 6 : next - 1);
  }
  // A tenth of a degree is about 11 kilometres, so everything goes except the group with the boss.
  groups.RemovePortalGroupByRange({34.9, 180});
  ASSERT_EQ(groups.size(), 1u);
  EXPECT_TRUE(groups.front()->isBossExist());
  const PortalInfo there = *groups.front()->front();
  for (const bool apart : {false, true}) groups.AddPortal(std::make_shared<MapPortal>(there), apart);
  ASSERT_EQ(groups.size(), 2u);
  EXPECT_EQ(groups.front()->size(), 2u);
  groups.front()->Unselect();
  // The swap moves the boss to the group's second portal, so that simply taking the first would
  // fail.
  std::swap(groups.front()->front()->m_portalBossInfo, groups.front()->back()->m_portalBossInfo);
  EXPECT_EQ(&groups.front()->GetActorToDisp(), groups.front()->back().get()) << "the one with the boss";
}

TEST(PortalRules, Distances) {
  // Metres are cut, not rounded. In kilometres the common text rounds to three digits and stops at
  // 999km, while the lobby's keeps one decimal at most, cuts 123.556 down to 123 and has no such
  // cap.
  const std::tuple<float, const char*, const char*> cases[] = {{0, "0m", "0m"},
                                                               {999.6f, "999m", "999m"},
                                                               {1004, "1km", "1km"},
                                                               {1260, "1.26km", "1.3km"},
                                                               {9996, "10km", "10km"},
                                                               {99999, "100km", "100km"},
                                                               {123556, "124km", "123km"},
                                                               {2e6, "999km", "2000km"}};
  for (const auto& [metres, common, lobby] : cases) {
    const auto distance = PortalUtils::GetDistanceData(metres);
    EXPECT_EQ(distance.number() + distance.unit, common);
    EXPECT_EQ(UIPortalInfomationLobby::distanceText(metres), lobby);
  }
}

TEST(PortalRules, TheMarkerStandsWhereTheWayLeavesTheView) {
  using Marker = PortalBossNaviMarker;
  // A view of 200 by 400 around the centre ends at x = 100 and y = 200, so a target at 90, 90 is
  // inside and nothing is crossed.
  EXPECT_FALSE(Marker::CalcIntersectionScreenSide({}, {90, 90}, {200, 400}));
  // The way to 200, 100 meets x = 100 halfway, at y = 50. A way through the lower left corner
  // counts as the bottom. The third starts below the view and crosses two edges, of which the one
  // where it leaves counts.
  const std::tuple<Vec2, Vec2, Vec2, Marker::Side> cases[] = {
      {{}, {200, 100}, {100, 50}, Marker::right},
      {{}, {-200, -400}, {-100, -200}, Marker::bottom},
      {{0, -900}, {0, 900}, {0, 200}, Marker::top}};
  for (const auto& [from, to, point, side] : cases) {
    const auto crossing = Marker::CalcIntersectionScreenSide(from, to, {200, 400}).value();
    EXPECT_LT((crossing.point - point).length(), 0.01f);
    EXPECT_EQ(crossing.side, side);
  }
}

TEST(PortalRules, TheStatusOfTheLobby) {
  using enum PortalBossPanel::Status;
  using BossType = PortalBossPanel::BossType;
  const struct {
    int beaten;  // victories over a boss, the guardian, and the endless boss
    bool fights;
    int accessLevel;
    std::int64_t portal;
    PortalBossPanel::Status status;
  } cases[] = {{0, false, 2, 1, challenge},        {0, true, 2, 1, boss},       {1, true, 2, 1, owner},
               {2, false, 2, 1, endlessChallenge}, {2, true, 2, 1, occupation}, {0, true, 1, 1, shortLevel},
               {0, false, 2, 100000001, none}};
  for (const auto& one : cases) {
    // The first bosses, as many as beaten says, are marked as defeated, and a running fight is
    // against the next one. With beaten = 1 that is the guardian at index 1, which gives owner. No
    // row with a fight has more than 2 beaten, so the index stays within the three stages.
    PortalBossPanel::Response reply;
    reply.detail.emplace().info.portal_id = one.portal;
    reply.detail->info.portal_level = 2;
    for (int stage = 0; stage < 3; ++stage)
      reply.boss_list.push_back({stage + 1, "", stage == 1 ? BossType::Guardian : BossType::PortalBoss,
                                 stage == 2, stage < one.beaten});
    if (one.fights)
      reply.boss_info.emplace().boss_type =
          reply.boss_list.at(static_cast<std::size_t>(one.beaten)).boss_type;
    EXPECT_EQ(PortalBossPanel::statusOf(reply, one.accessLevel), one.status) << &one - cases;
  }
}

}  // namespace
