// Gestures, taps and the map's own buttons.
#include <random>

#include "game/core/DevelopmentKeys.h"
#include "game/map/MapMenuController.h"
#include "game/map/MapTouches.h"
#include "game/scenes/PlayScript.h"
#include "game/ui/banner/MapBannerLink.h"
#include "tests/MapTest.h"

namespace {
using namespace Orvane;
using Kind = InputEvent::Kind;

class Fingers : public MapTest {
 protected:
  Fingers() { goToMap(); }
  static void post(Kind kind, int finger, Vec2 at) {
    input().post({.kind = kind, .finger = finger, .position = input().toScreen(at)});
  }
  // Two fingers on opposite sides of the middle move from one position to another.
  void pinch(Vec2 from, Vec2 to) {
    for (int i = 0; i <= 41; ++i) {
      const Vec2 at = from + (to - from) * (static_cast<float>(std::min(i, 40)) / 40);
      const Kind kind = i == 0 ? Kind::press : i == 41 ? Kind::lift : Kind::move;
      post(kind, 1, at);
      post(kind, 2, at * -1);
      app.frame();
    }
  }
  static float scale() { return map().mapTouches->getMapScale(); }
};

TEST_F(Fingers, TurnZoomAndDragTheMapAndTheButtonsLeadBack) {
  actor("Monster");
  const std::size_t portals = actors("Portal").size();
  pinch({80, 0}, {60, 104});
  EXPECT_NEAR(map().object().angle(), 60, 0.1);
  EXPECT_NEAR(scale(), 1.5, 0.05);
  EXPECT_TRUE(game().state.isMap()) << "lifting them is no tap";
  pinch({0, 0}, {0, 0});
  EXPECT_NEAR(scale(), 1.5, 0.05) << "two fingers on one point";

  player.drag({-60, -100}, {-30, -80}, 60);
  EXPECT_NEAR(map().GetObjectmapViewScreenPos({}).length(), 26, 1) << "it follows, without a jerk";
  player.drag({0, -100}, {0, -20}, 8);
  const float released = map().GetPlanePos().length();
  player.wait(30);
  EXPECT_GT(map().GetPlanePos().length(), released + 30) << "it runs on";
  for (int i = 0; i < 3; ++i) player.drag({-200, 0}, {150, 0}, 6);
  EXPECT_LT(map().GetPlanePos().length(), 500) << "it stops at the clouds";
  player.wait(30);
  shot("map/edge");

  player.tapPath("MapButton");
  player.wait(20);
  EXPECT_EQ(map().GetPlanePos(), Vec2{});
  EXPECT_NEAR(map().object().angle(), 60, 0.1);
  shot("map/turned");
  player.tapPath("MapButton");
  player.wait(20);
  EXPECT_EQ(map().object().angle(), 0);
  EXPECT_EQ(actors("Portal").size(), portals) << "they are back, too";

  const std::pair<const char*, float> steps[] = {{"ZoomIn", 1.75},  {"ZoomIn", 2.5}, {"ZoomIn", 2.5},
                                                 {"ZoomOut", 1.75}, {"ZoomOut", 1},  {"ZoomOut", 1}};
  for (const auto& [button, expected] : steps) {
    player.tapPath(button);
    EXPECT_EQ(scale(), expected);
    shot("map/zoom_" + std::to_string(static_cast<int>(expected * 100)));
  }
  player.dragPath("ZoomOut", {-200, -100});
  EXPECT_EQ(map().GetPlanePos(), Vec2{}) << "a touch that began on a button is not the map's";
  player.wheel({0, 0}, 3);
  EXPECT_GT(scale(), 1.4);
}

TEST_F(Fingers, OnlyAShortStillTapWithinReachMeetsAMonster) {
  const Ref<ActorDetector> monster = actor("Monster");
  for (ActorDetector* other : actors("Monster")) other->setPosition(-200, 0);
  const auto meets = [&](Vec2 offset, int frames, Vec2 slip) {
    monster->object().setLocalPosition(map().mapViewScreenSizeHalf + offset);
    player.wait(40);
    const Vec2 at = monster->object().toWorld()({0, 24});
    post(Kind::press, 0, at);
    player.wait(frames);
    post(Kind::lift, 0, at + slip);
    player.wait(2);
    return game().state.isMapEvent();
  };
  EXPECT_FALSE(meets({0, -400}, 2, {})) << "out of reach";
  EXPECT_FALSE(meets({-100, 0}, 25, {})) << "held";
  EXPECT_FALSE(meets({-100, 0}, 2, {12, 0})) << "dragged";
  EXPECT_TRUE(meets({-100, 0}, 2, {8, 0}));
  EXPECT_NEAR(map().mapTouches->selectActorHeading, 270, 0.1);
}

TEST_F(Fingers, TheSideMenuOpensAndClosesInEveryWay) {
  const auto open = [this] {
    onMap();
    player.wait(10);
    player.tapPath("Area/Toggle");
    player.wait(8);
    EXPECT_FALSE(game().state.isMap());
  };
  open();
  shot("map/side_menu");
  player.tapAt({-150, 0});
  open();
  player.pressBack();
  for (const char* page : {"Area/Team", "Area/History", "Area/Portals"}) {
    SCOPED_TRACE(page);
    open();
    player.tapPath(page);
    player.wait(45);
    EXPECT_EQ(screens().size(), 1u);
    player.pressBack();
  }
  onMap();
  player.wait(10);
  player.tapPath("Bar/Home");
  arriveAt("MyPage");
}

TEST_F(Fingers, KeysMoveTheBannersOnlyForDevelopers) {
  const MapBannerLink& banners = *game().mapBannerLink;
  player.waitFor("banners", [&] { return banners.index() == 1; });
  const auto after = [&](char pressed) {
    player.pressKey(pressed);
    player.wait(17);
    return banners.index();
  };
  EXPECT_EQ(after('p'), 1);
  DevelopmentKeys::areOn = true;
  EXPECT_EQ(after('p'), 2);
  EXPECT_EQ(after('k'), 3) << "the last one, not the copy behind it";
  EXPECT_EQ(after('i'), 1);
  DevelopmentKeys::areOn = false;
}

// Up to three fingers at once, and the keys, for ten minutes. Screens and battles have their own tests, so
// here only the side menu and the portals' cards can open.
TEST_F(Fingers, RandomOnesNeverLockTheMap) {
  ActorDetector::tapTargets().startBattle = nullptr;
  for (Button* button : world().find("MapMenu")->allInChildren<Button>())
    if (button->object().findChild("Badge")) button->interactable = false;
  world().find("Banners")->setActive(false);
  std::mt19937 dice(static_cast<unsigned>(GTEST_FLAG_GET(random_seed)));
  const auto around = [&](int half) {
    return static_cast<float>(static_cast<int>(dice() % (2 * half)) - half);
  };
  std::array<std::optional<Vec2>, 3> down;
  for (int frame = 0; frame < 30 * 600; ++frame) {
    const std::size_t finger = dice() % 8 < 6 ? 0 : 1 + dice() % 2;
    std::optional<Vec2>& at = down.at(finger);
    const int id = static_cast<int>(finger);
    if (!at && dice() % (finger == 0 ? 3 : 8) == 0) {
      post(Kind::press, id, *(at = Vec2{around(270), 130 + around(350)}));
    } else if (at && dice() % 2 == 0) {
      post(Kind::lift, id, *std::exchange(at, {}));
    } else if (at && dice() % 2 == 0) {
      post(Kind::move, id, *at += Vec2{around(60), around(60)});
    }
    if (dice() % 60 == 0)
      input().post({.kind = dice() % 4 ? Kind::keyUp : Kind::keyDown, .key = "wasdqezx"[dice() % 8]});
    if (frame == 30 * 599)
      for (const char key : std::string("wasdqezx")) input().post({.kind = Kind::keyUp, .key = key});
    app.frame();
  }
  input().drop();
  player.wait(40);
  game().mapMenu->closeSideMenu();
  onMap();
  EXPECT_TRUE(scale() >= 1 && scale() <= 2.5f);
  EXPECT_LT(map().GetMapCenterCoord().distance({walker().place().latitude, walker().place().longitude}), 60);
  for (int i = 0; i < 2; ++i) {
    player.tapPath("MapButton");
    player.wait(20);
  }
  EXPECT_EQ(map().GetPlanePos(), Vec2{});
  EXPECT_EQ(map().object().angle(), 0);
}

TEST_F(Fingers, OfAScriptTouchTheNearestMonsterThatTheyReach) {
  actor("Monster");
  MapActors::spawnMapEnemyFromDrawing(0, 100, 100, false);
  player.wait(25);
  const std::vector<ActorDetector*> monsters = actors("Monster");
  ASSERT_GE(monsters.size(), 2u);
  for (ActorDetector* monster : monsters)  // one beyond the window's edge, the others under the side menu
    monster->object().setLocalPosition(map().mapViewScreenSizeHalf +
                                       (monster == monsters.back() ? Vec2{280, 100} : Vec2{250, -60}));
  monsters.front()->object().setLocalPosition(map().mapViewScreenSizeHalf + Vec2{0, -330});
  PlayScript script(app, {});
  script.step("tap-nearest Monster");
  script.step("state BATTLE");
}

}  // namespace
