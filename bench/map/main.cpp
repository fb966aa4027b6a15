#include <SDL.h>
#include <fmt/format.h>

#include <chrono>

#include "bench/Drawing.h"
#include "bench/Measure.h"
#include "engine/draw/Screen.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/linux/Walker.h"
#include "engine/ui/ScriptedPlayer.h"
#include "game/actor/ActorDetector.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/data/PortalInfo.h"
#include "game/map/MapActors.h"
#include "game/map/MapController.h"
#include "game/net/api/CreateUser.h"
#include "game/net/api/SaveSteps.h"
#include "game/scenes/App.h"
#include "tests/ServerProgram.h"

// Measures the map with its real server: the time until it can be used, and a crowded frame while the player
// runs and the map turns. With any argument it measures the memory during an hour's walk instead of that
// frame. With LP_NUM_THREADS=0 the frame thread does all the drawing, so that its processor time is the whole
// cost even on a busy machine.

namespace {

using namespace Orvane;

double wallMilliseconds() {
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch())
      .count();
}

void print(const char* what, std::vector<double> times) {
  std::ranges::sort(times);
  fmt::print("{:<34} median {:5.1f}  99% {:5.1f}  most {:5.1f} ms\n", what, times[times.size() / 2],
             times[times.size() * 99 / 100], times.back());
}

// Takes a returning player from the title to the home scene.
void goHome(ScriptedPlayer& player) {
  const auto account = Net::Api::send<Net::Api::CreateUser>(nullptr, "");
  player.waitFor("the account", [&] { return !account->isProcessing(); });
  Preferences::current().set(OrvaneCommon::UUIDPrefsKey, account->GetResponse().UUID);
  game().user->setTutorialStep(2);
  for (const char* seen : {OrvaneCommon::USERSTEP_FirstMovie, "FstMyPage", "FstMap", "FstFakePortalAppear"})
    game().user->setUserStep(seen, 1);
  const auto saved = Net::Api::send<Net::Api::SaveSteps>(nullptr, *game().user);
  player.wait(20);
  player.tapPath("TitleMain/Start");
  player.waitFor(
      "the home", [] { return world().activeScene() == "MyPage"; }, 3000);
  player.wait(30);
}

// Figures that follow the player, in addition to those of the place: 12 monsters, and 51 portals, of which 30
// are visible.
class Crowd {
 public:
  Crowd() {
    const auto count = [](const char* tag) {
      return std::ranges::count_if(MapController::instance->listOfActor->children(),
                                   [tag](const auto& one) { return one->tag == tag; });
    };
    for (auto missing = 12 - count("Monster"); missing > 0; --missing)
      MapActors::spawnMapEnemyFromDrawing(1, false, true);
    for (auto index = count("Portal"); index < 51; ++index) {
      const auto& portal = portals_.emplace_back(std::make_shared<PortalInfo>());
      portal->theme_id(1 + static_cast<int>(index % 9));
      const Ref<ActorDetector> view = game().createPortalActorObject(portal, 0, 0);
      after(view->object(), 0.2f, [view, index] { view->setRenderEnable(index < 30); });
    }
  }
  static void gather() {
    const MapController& map = *MapController::instance;
    for (const auto& actor : map.listOfActor->children())
      if ((actor->localPosition() - map.mapViewScreenSizeHalf).length() > 450)
        actor->setLocalPosition(map.mapViewScreenSizeHalf + MapActors::getRandomPosition(400));
  }

 private:
  std::vector<std::shared_ptr<PortalInfo>> portals_;
};

Walker& walker() { return dynamic_cast<Walker&>(Location::instance()); }

void measureCrowd(App& app, Screen& screen) {
  const Crowd crowd;
  walker().walkTo(moved(walker().place(), -3000, 3000));
  std::vector<double> logic, whole, wall;
  for (int frame = -30; frame < 600; ++frame) {
    MapController::instance->object().setAngle(static_cast<float>(frame));
    Crowd::gather();
    const double start = threadMilliseconds();
    app.frame();
    const double stepped = threadMilliseconds();
    const double drawnFrom = wallMilliseconds();
    draw(screen);
    if (frame < 0) continue;
    logic.push_back(stepped - start);
    whole.push_back(threadMilliseconds() - start);
    // Without the waiting for map tiles and replies, which only happens on virtual time.
    wall.push_back(logic.back() + wallMilliseconds() - drawnFrom);
  }
  print("a crowded frame, without drawing", logic);
  print("with drawing, this thread alone", whole);
  print("with drawing, by the wall clock", wall);
}

// Measures the memory from a player among his first monsters to one who has rested after an hour's walk.
void walkAnHour(App& app, Screen& screen) {
  double most = 0;
  const auto live = [&](int seconds) {
    for (int second = 0; second < seconds; ++second) {
      for (int frame = 0; frame < 10; ++frame) app.frame(0.1f);
      if (second % 10 == 0) draw(screen);
      most = std::max(most, residentMegabytes());
    }
    return residentMegabytes();
  };
  // Until the menus' textures are on the GPU.
  for (int frame = 0; frame < 90; ++frame) app.frame(), draw(screen);
  const double before = most = live(180);
  walker().walkTo(moved(walker().place(), 12000, 16000), 20000.0 / 3600);
  live(3600);
  const double after = live(90);
  fmt::print("20 km in an hour: {:.0f} MB before, {:.0f} more at most, {:.0f} more after a rest\n", before,
             most - before, after - before);
}

}  // namespace

int main(int arguments, char**) {
  const ServerProgram server;
  App::Options options{.server = server.address(),
                       .trust = server.trust(),
                       .data = BUILD_DIR "/data",
                       .scene = "Title",
                       .virtualTime = true,
                       .clockFile = server.clockFile()};
  App app(options);
  Screen screen({.title = "bench", .visible = false, .vsync = false});
  ScriptedPlayer player([&app] { app.frame(); });
  goHome(player);

  // On virtual time, a frame waits for everything that is on its way, so the sum of both times is the longest
  // that this can take.
  const double gameTime = world().realTime(), wall = wallMilliseconds();
  AppManager::getInstance().changeScene("MainGame");
  player.waitFor("the map", [] { return game().state.isMap(); });
  fmt::print("to the living map: {:.2f} s of frames, {:.2f} s of work and waiting\n",
             world().realTime() - gameTime, (wallMilliseconds() - wall) / 1000);

  arguments > 1 ? walkAnHour(app, screen) : measureCrowd(app, screen);
}
