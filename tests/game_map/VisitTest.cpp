// The map from the first visit on: the guide's explanations, and monsters that appear, stay and leave.
#include <set>

#include "game/base/Util.h"
#include "game/data/player/UserGameInfoSerialize.h"
#include "game/portal/lists/UIPortalListView.h"
#include "game/ui/dialogs/NaviWindow.h"
#include "tests/MapTest.h"
#include "tests/PreparedWorld.h"
#include "tests/TimeZone.h"

namespace {
using namespace Orvane;

class Visit : public MapTest {
 protected:
  static MapSpawnList& list() { return game().user->mapSpawnList; }
  // Actors do not outlast the scene, but actorGuid is kept with the spawn, so these sets can be
  // compared across visits.
  static std::set<std::string> monstersOut() {
    std::set<std::string> keys;
    for (const ActorDetector* monster : actors("Monster")) keys.insert(monster->enemy()->actorGuid);
    return keys;
  }
  // Reads everything that the guide says until the player can use the map. Returns the number of
  // conversations.
  int readGuides() {
    // One window can be met on several polls; its object ID makes it count once.
    std::set<int> windows;
    player.waitFor(
        "the map",
        [&] {
          std::vector<NaviWindow*> open;
          for (const auto& root : world().roots())
            std::ranges::copy(root->allInChildren<NaviWindow>(), std::back_inserter(open));
          EXPECT_LE(open.size(), 1u);
          for (NaviWindow* window : open) windows.insert(window->object().id()), window->onEventClick();
          return open.empty() && game().state.isMap();
        },
        900);
    return static_cast<int>(windows.size());
  }
  void comeBack() {
    // Loads the map scene anew without passing the home page; the 40 frames let the stored
    // monsters appear before a test looks at them.
    enter("MainGame");
    player.wait(2);
    onMap();
    player.wait(40);
  }
};

TEST_F(Visit, TheFirstOneHasItsGuideAndThenMonstersComeAndGo) {
  enter("MainGame");
  player.wait(45);
  shot("map/start");
  appears("NaviWindow(Clone)");
  player.wait(30);
  shot("map/first_guide");
  EXPECT_GE(readGuides(), 1);
  EXPECT_EQ(stepOnServer("FstMap"), 1);
  actor("Monster", 40);  // the first monsters appear at once
  player.wait(40);
  shot("map/first_monsters");

  const std::set<std::string> first = monstersOut();
  const GeoPos start = map().GetMapCenterCoord();
  for (int quarter = 1; quarter <= 3; ++quarter) {
    // Each goal is counted from start, not from the last stop: the third lies 0.009 degrees, about
    // a kilometre, to the north, far enough to leave the first monsters behind.
    walkTo({start.Latitude + 0.003 * quarter, start.Longitude - 0.002 * quarter}, 2.2);
    shot("map/quarter_" + std::to_string(quarter));
    EXPECT_LE(list().mapSpawns.size(), 7u);
  }
  player.wait(30);
  EXPECT_FALSE(monstersOut().empty());
  for (const std::string& key : first) EXPECT_FALSE(monstersOut().contains(key));
  EXPECT_TRUE(actors("Nest").empty());
  EXPECT_FALSE(list().isRareSpawn) << "not before the guide has told of them";
}

TEST_F(Visit, NestAndRareMonsterAreIntroducedOneAfterTheOtherAndFollowThePlayer) {
  PreparedWorld(server).level(3);
  // Being known is not yet the end of an introduction: two conversations are still read, and then
  // the server has FstNest at 3 and FstRare at 4.
  beKnown({"FstMyPage", "FstMap", "FstFakePortalAppear", "FstNest", "FstRare"});
  enter("MainGame");
  player.wait(2);
  EXPECT_EQ(readGuides(), 2);
  appears("SpanwEventRare(Clone)", 30);
  player.wait(30);
  shot("map/rare_announced");
  appears("SpanwEventNest(Clone)");
  const Ref<ActorDetector> nest = actor("Nest");
  player.wait(40);
  shot("map/nest_and_rare");
  EXPECT_EQ(stepOnServer("FstNest"), 3);
  EXPECT_EQ(stepOnServer("FstRare"), 4);

  const std::string rare = list().getMapSpawnInfoRare()->m_actorGuid;
  // 0.005 degrees north is at least 930 local units (0.005 * 185992), so a nest within 350 must
  // have moved along with the player.
  walkTo({map().mapLat + 0.005, map().mapLng});
  EXPECT_LT(nest->object().worldPosition().length(), 350);
  EXPECT_LT(MapActors::findMapEnemyObject(rare)->worldPosition().length(), 525)
      << "half as far again as a nest";

  comeBack();
  // Ages the monster by an hour without waiting for one.
  list().getMapSpawnInfoRare()->m_spawnTime -= std::chrono::hours(1);
  player.wait(30 * 6);
  EXPECT_TRUE(monstersOut().contains(rare)) << "it waits for the player";
  EXPECT_EQ(actors("Nest").size(), 1u);

  // A rare monster that is no longer in the tables makes room for another one.
  list().getMapSpawnInfoRare()->m_enemyID = "1";
  // Stored before the scene is loaded again, so that the saved list holds the unknown ID too.
  UserGameInfoSerialize::saveMapSpawnList();
  comeBack();
  ASSERT_TRUE(list().isRareSpawn);
  EXPECT_NE(list().getMapSpawnInfoRare()->m_actorGuid, rare);
}

TEST_F(Visit, MonstersComeAndGoWhereverThePlayersClockStands) {
  const TimeZone tokyo("Asia/Tokyo");
  goToMap();
  // Clears the map, so that a monster found afterwards must have been spawned under the clock that
  // is set by then.
  const auto next = [this] {
    MapActors::removeMapMonsterwithRefresh();
    player.wait(2);
    actor("Monster", 30 * 70);
  };
  next();
  // Berlin is seven or eight hours behind Tokyo, so a local time noted under the first zone would
  // lie in the future under this one.
  const TimeZone berlin("Europe/Berlin");
  next();
  list().lastSpawnTime += std::chrono::hours(8);  // by a clock that was ahead
  next();
  // These spawns now lie eight hours ahead. They must leave long before the clock has caught up
  // with them.
  for (auto& spawn : list().mapSpawns) spawn.m_spawnTime += std::chrono::hours(8);
  const std::set<std::string> old = monstersOut();
  player.wait(30 * 6);
  app.frame(3600);
  player.wait(30 * 6);
  for (const std::string& key : old) EXPECT_FALSE(monstersOut().contains(key));
}

TEST_F(Visit, ARadarFromTheSideMenuCallsARareMonster) {
  PreparedWorld(server).item("601", 2);
  game().user->setUserStep("FstRare", 4);
  goToMap();
  player.waitFor("the first rare monster", [] { return list().isRareSpawn; });
  // The first rare monster is removed and the pause starts again from now. The wait then proves
  // that none comes by itself, so the later one is the radar's doing.
  MapActors::removeMapEnemy(list().getMapSpawnInfoRare()->m_actorGuid);
  list().resetRareCoolTime(Util::nowInJapan());
  player.wait(30 * 6);
  ASSERT_FALSE(list().isRareSpawn);

  const auto press = [this](const char* button) {
    player.tapPath(button);
    player.wait(15);
  };
  press("Area/Toggle");
  press("Area/Items");
  shot("map/items");
  press("ContentUseMapItem(Clone)/Use");
  for (int i = 0; i < 2; ++i) press("UIPopupDialog_Small(Clone)/window/UIButtonOK");

  // The game ends before the monster has appeared, and the next day's tables have no rare monsters.
  ASSERT_TRUE(UserGameInfoSerialize::loadMapSpawnList());
  // Read back from storage: using the item has already set the pause to 0 and saved it.
  ASSERT_EQ(list().rareSpawnCoolTime, 0);
  auto& table = game().master.dicEnemyTableInfo;
  // Publishes an empty table of the same type; the monster that was called must come all the same.
  table.publish(std::remove_cvref_t<decltype(*table)>());
  comeBack();
  player.waitFor("the next", [] { return list().isRareSpawn; });
  tapNearby(*MapActors::findMapEnemyObject(list().getMapSpawnInfoRare()->m_actorGuid)->find<ActorDetector>());
  player.waitFor("its battle", [] { return game().state.state == StateManager::STATE::BATTLE; });
}

TEST_F(Visit, MonstersComeWhereTheyAreWantedAndGoAllAtOnce) {
  goToMap();
  actor("Monster");
  const GeoPos here = map().GetMapCenterCoord();
  const int before = MapActors::getMapMonsterCount();
  const auto north = MapActors::spawnMapEnemyFromDrawing(1, 0, 100, false);
  // 100 metres are about 0.0009 degrees of latitude, so 0.0008 leaves a margin. Direction 0 is
  // north and leaves the longitude alone.
  EXPECT_GT(north->lat, here.Latitude + 0.0008);
  EXPECT_NEAR(north->lng, here.Longitude, 1e-9);
  EXPECT_GT(MapActors::spawnMapEnemyFromDrawing(1, 0, 900, false)->popLimitTime, north->popLimitTime)
      << "the player needs time to get there";
  const GeoPos portal{here.Latitude, here.Longitude + 0.002};
  MapActors::setCheckinMonster(portal, 1);
  // Two calls, but one monster: with the two drawn above that makes before + 3.
  for (int i = 0; i < 2; ++i) MapActors::spawnCheckinMonster();
  EXPECT_EQ(MapActors::getMapMonsterCount(), before + 3);
  const auto& left = list().mapSpawns.back();
  EXPECT_LT((GeoPos{left.m_lat, left.m_lng}.distance(portal)), 45);

  // Set by hand, so that the clearing is checked even if no rare monster is out.
  list().isRareSpawn = true;
  MapActors::removeMapMonsterwithRefresh();
  player.wait(2);
  EXPECT_EQ(MapActors::getMapMonsterCount(), 0);
  EXPECT_TRUE(list().mapSpawns.empty());
  EXPECT_FALSE(list().isRareSpawn) << "the next may come";
}

TEST_F(Visit, TheFirstPortalIsExplainedAndThenOpens) {
  beKnown({"FstMyPage", "FstMap", "FstFakePortalAppear"});
  game().state.isInformation = true;
  comeBack();
  ActorDetector& portal = actor("Portal");
  // A monster in front of the portal could take the tap.
  for (ActorDetector* monster : actors("Monster")) monster->destroy();
  player.wait(2);
  const auto tapIt = [&] {
    tap(portal);
    player.wait(20);
    return game().UIPortalList->get<UIPortalListView>().isOnView();
  };
  // The first tap only starts the explanation; the list opens on the second, once that has been
  // read.
  EXPECT_FALSE(tapIt());
  EXPECT_EQ(readGuides(), 1);
  EXPECT_EQ(stepOnServer("FstPortalIcon"), 1);
  EXPECT_TRUE(tapIt());
}

TEST_F(Visit, BeatenMonstersStayBeatenAndTheOthersWhereTheyWere) {
  goToMap();
  // One to beat and one to find again.
  player.waitFor(
      "two monsters", [] { return actors("Monster").size() >= 2; }, 2400);
  actors("Monster")[0]->destroyActorObject(true);
  player.wait(30);
  const std::set<std::string> left = monstersOut();
  const GeoPos place = placeOf(*actors("Monster")[0]);
  game().setUITransition(MENUTYPE::TOMYPAGE);
  arriveAt("MyPage");
  atHome();
  comeBack();
  EXPECT_EQ(monstersOut(), left);
  // Compares the first actor before and after, so the order must survive the reload as well.
  EXPECT_LT(placeOf(*actors("Monster")[0]).distance(place), 0.1);
}

}  // namespace
