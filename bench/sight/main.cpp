#include <fmt/format.h>

#include <thread>

#include "bench/Drawing.h"
#include "bench/Measure.h"
#include "game/gacha/production/GachaProductionEffect.h"
#include "tests/BattleTest.h"
#include "tests/MapTest.h"
#include "tests/PreparedWorld.h"

// A walk through the game at a player's speed, with everything shown for the first time. It measures the
// processor time of the frame thread, and the wall time until the frame is passed to the driver, which alone
// shows waiting for a decoder. With an argument the window has two pixels for each design unit, as on a
// phone.

using namespace Orvane;

namespace {

int pixelsPerUnit = 1;

class FirstSight : public Battling<MapTest> {
 protected:
  FirstSight() {
    PreparedWorld(server).monsters(30).fullTeam().diamonds(300).set("exp", 45);
    player = ScriptedPlayer([this] { drawnFrame(); });
  }

  void drawnFrame() {
    const auto next = std::chrono::steady_clock::now() + std::chrono::milliseconds(33);
    const double start = threadMilliseconds();
    app.frame();
    const double logic = threadMilliseconds() - start;  // without waiting for the server
    Screen& window = screen(540 * pixelsPerUnit, 960 * pixelsPerUnit);
    wall.push_back(logic + milliseconds(1, [&window] { window.draw(world()); }));
    own.push_back(threadMilliseconds() - start);
    finishDrawing(window);
    std::this_thread::sleep_until(next);
  }

  void report(const char* what) {
    const auto figures = [](std::vector<double> times) {
      std::ranges::sort(times);
      return fmt::format("median {:4.1f}, longest {:3.0f}, {:2} above 16", times[times.size() / 2],
                         times.back(), times.end() - std::ranges::upper_bound(times, 16));
    };
    fmt::print("{:<7} {:4} frames; thread: {}; wall: {}; {:.0f} MB\n", what, own.size(), figures(own),
               figures(wall), residentMegabytes());
    own = wall = {};
  }

  void open(MENUTYPE menu) {
    game().setUITransition(menu);
    player.wait(35);
  }

  std::vector<double> own, wall;
};

TEST_F(FirstSight, FromTheTitleToAResult) {
  player.wait(2);
  own = wall = {};  // forgets the frames in which the driver starts
  enter("Title");
  player.wait(45);
  report("title");

  goHome();
  player.wait(45);
  report("home");

  for (const MENUTYPE menu : {MENUTYPE::MAINMENU, MENUTYPE::PRESENT, MENUTYPE::FRIENDMENU, MENUTYPE::PROFILE,
                              MENUTYPE::SHOPMENU, MENUTYPE::MONSTERMENU, MENUTYPE::GACHA})
    open(menu);
  report("menus");

  player.tapPath("DiamondTab");
  player.tapPath("Diamond/Pages/Buttons/Multi");
  player.wait(20);
  player.tapPath("UIButtonOK");
  const auto production = [] { return world().findType<GachaProductionEffect>(); };
  player.waitFor("the production", production);
  for (int frame = 0; frame < 400 && production(); frame += 10) player.tapAt({0, 0}), player.wait(8);
  report("gacha");

  goToMap();
  player.wait(60);
  report("map");

  meet();
  fightRuns();
  for (int blow = 0; blow < 15; ++blow) strike(), player.wait(4);
  if (battle().endPattern == EndPattern::None && !battle().EnemyDeadCheck()) win();
  player.waitFor("the result", [] { return game().state.state == StateManager::STATE::RESULT; });
  report("fight");

  for (int page = 0; page < 3; ++page) player.wait(60), player.tapAt({0, 0});
  report("result");
}

}  // namespace

int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  if (count > 1) pixelsPerUnit = 2;
  return RUN_ALL_TESTS();
}
