#pragma once
#include "engine/platform/linux/Walker.h"
#include "game/actor/ActorDetector.h"
#include "game/map/DataManager.h"
#include "game/map/MapActors.h"
#include "game/map/MapController.h"
#include "tests/HomeTest.h"

// The map scene with the real server, for a player who has just signed up.
class MapTest : public HomeTest {
 protected:
  using ActorDetector = Orvane::ActorDetector;
  using GeoPos = Orvane::GeoPos;

  using HomeTest::HomeTest;

  // The server follows the game's clock, because every reply sets the game's clock to the server's, and
  // monsters come and go by it.
  MapTest() : HomeTest(true) {}

  static Orvane::MapController& map() { return *Orvane::MapController::instance; }
  static Walker& walker() { return dynamic_cast<Walker&>(Location::instance()); }

  // Opens the map with the guides of the first visit already read. Guides that appear on the way are read
  // too.
  void goToMap() {
    beKnown({"FstMyPage", "FstMap", "FstFakePortalAppear", "FstPortalIcon"});
    game().state.isInformation = true;
    enter("MainGame");
    player.wait(2);
    onMap();
  }
  // Waits until the map accepts touches, and reads on in the guide's window if there is one.
  void onMap(int frames = 900) {
    const auto answers = [] {
      Object* guide = world().find("NaviWindow(Clone)");
      if (guide) guide->call("onEventClick");
      return !guide && Orvane::MapController::instance && game().state.isMap() &&
             !game().state.isUIProcessing;
    };
    player.waitFor("the map", answers, frames);
  }

  // The visible actors of a kind: "Monster", "Nest" or "Portal".
  static std::vector<ActorDetector*> actors(std::string_view kind) {
    std::vector<ActorDetector*> found;
    for (const auto& actor : map().listOfActor->children())
      if (auto* view = actor->find<ActorDetector>(); view && actor->tag == kind && view->isRenderEnabled())
        found.push_back(view);
    return found;
  }
  // Waits for an actor of this kind.
  ActorDetector& actor(std::string_view kind, int frames = 2400) {
    player.waitFor(
        "an actor", [kind] { return !actors(kind).empty(); }, frames);
    return *actors(kind).front();
  }
  static GeoPos placeOf(const ActorDetector& view) {
    return map().LocalToCoord(view.object().localPosition() - map().mapViewScreenSizeHalf,
                              map().GetMapCenterCoord());
  }

  // Walks to a place and waits until the map has followed.
  void walkTo(GeoPos goal, double metresPerSecond = Walker::running) {
    walker().walkTo({goal.Latitude, goal.Longitude}, metresPerSecond);
    const auto there = [goal] {
      return goal.distance(map().GetMapCenterCoord()) < 3 && map().pace().length() < 1;
    };
    player.waitFor("the end of the walk", there, 30 * 600);
  }
  // Taps an actor where it stands. Fails when another actor covers it there.
  void tap(ActorDetector& view) {
    const Vec2 at = view.object().toWorld()({0, 24});
    ASSERT_EQ(ActorDetector::at(*map().listOfActor, at), &view) << "another actor stands before it";
    player.tapAt(at);
  }
  // Puts a monster or nest next to the player, moves the others away, and taps it.
  void tapNearby(ActorDetector& view) {
    const Ref<ActorDetector> wanted = view;
    // Within reach of the player, because a nest farther away would jump to a random place.
    const auto arrange = [&wanted] {
      for (const auto& other : map().listOfActor->children())
        if (other->tag != "Portal") other->setLocalPosition(map().mapViewScreenSizeHalf + Vec2{0, 120});
      wanted->object().setLocalPosition(map().mapViewScreenSizeHalf + Vec2{0, -120});
    };
    arrange();
    player.wait(25);  // until the actor has grown to its full size
    onMap();
    arrange();  // again, because new actors may have come
    tap(*wanted);
  }
  void tapMonster() { tapNearby(actor("Monster")); }
};
