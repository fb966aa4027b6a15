#pragma once
#include "engine/platform/linux/Walker.h"
#include "game/actor/ActorDetector.h"
#include "game/map/DataManager.h"
#include "game/map/MapActors.h"
#include "game/map/MapController.h"
#include "tests/HomeTest.h"

// The map scene with its real server, for a player who has just signed up.
class MapTest : public HomeTest {
 protected:
  using ActorDetector = Orvane::ActorDetector;
  using GeoPos = Orvane::GeoPos;

  using HomeTest::HomeTest;

  // Monsters come and go by the clock, which every reply sets to the server's.
  MapTest() : HomeTest(true) {}

  static Orvane::MapController& map() { return *Orvane::MapController::instance; }
  static Walker& walker() { return dynamic_cast<Walker&>(Location::instance()); }

  // To the living map, with the guides of the first visit behind. Those that come due on the way are read.
  void goToMap() {
    beKnown({"FstMyPage", "FstMap", "FstFakePortalAppear", "FstPortalIcon"});
    game().state.isInformation = true;
    enter("MainGame");
    player.wait(2);
    onMap();
  }
  // Until the map takes touches, reading on in the guide's window when there is one.
  void onMap(int frames = 900) {
    const auto answers = [] {
      Object* guide = world().find("NaviWindow(Clone)");
      if (guide) guide->call("onEventClick");
      return !guide && Orvane::MapController::instance && game().state.isMap() &&
             !game().state.isUIProcessing;
    };
    player.waitFor("the map", answers, frames);
  }

  // Those that can be seen: "Monster", "Nest" or "Portal".
  static std::vector<ActorDetector*> actors(std::string_view kind) {
    std::vector<ActorDetector*> found;
    for (const auto& actor : map().listOfActor->children())
      if (auto* view = actor->find<ActorDetector>(); view && actor->tag == kind && view->isRenderEnabled())
        found.push_back(view);
    return found;
  }
  // Waits for one.
  ActorDetector& actor(std::string_view kind, int frames = 2400) {
    player.waitFor(
        "an actor", [kind] { return !actors(kind).empty(); }, frames);
    return *actors(kind).front();
  }
  static GeoPos placeOf(const ActorDetector& view) {
    return map().LocalToCoord(view.object().localPosition() - map().mapViewScreenSizeHalf,
                              map().GetMapCenterCoord());
  }

  // Until the map has followed.
  void walkTo(GeoPos goal, double metresPerSecond = Walker::running) {
    walker().walkTo({goal.Latitude, goal.Longitude}, metresPerSecond);
    const auto there = [goal] {
      return goal.distance(map().GetMapCenterCoord()) < 3 && map().pace().length() < 1;
    };
    player.waitFor("the end of the walk", there, 30 * 600);
  }
  // Where it stands; fails when it is covered there.
  void tap(ActorDetector& view) {
    const Vec2 at = view.object().toWorld()({0, 24});
    ASSERT_EQ(ActorDetector::at(*map().listOfActor, at), &view) << "another actor stands before it";
    player.tapAt(at);
  }
  // Puts a monster or nest beside the player, the others out of the way, and taps it.
  void tapNearby(ActorDetector& view) {
    const Ref<ActorDetector> wanted = view;
    // Within reach, else a nest would jump back to anywhere.
    const auto arrange = [&wanted] {
      for (const auto& other : map().listOfActor->children())
        if (other->tag != "Portal") other->setLocalPosition(map().mapViewScreenSizeHalf + Vec2{0, 120});
      wanted->object().setLocalPosition(map().mapViewScreenSizeHalf + Vec2{0, -120});
    };
    arrange();
    player.wait(25);  // it has grown to its size
    onMap();
    arrange();  // more may have come
    tap(*wanted);
  }
  void tapMonster() { tapNearby(actor("Monster")); }
};
