// Measures what a draw of ten monsters and the longest list of friends cost the frame thread, with the real
// server.
#include <fmt/format.h>

#include <algorithm>

#include "bench/Drawing.h"
#include "bench/Measure.h"
#include "engine/ui/ScriptedPlayer.h"
#include "game/core/AppManager.h"
#include "game/gacha/production/GachaProductionEffect.h"
#include "game/net/api/CreateUser.h"
#include "game/net/api/LoginBonusGet.h"
#include "game/scenes/App.h"
#include "game/scenes/LocalContent.h"
#include "tests/PreparedWorld.h"

using namespace Orvane;
using namespace Net::Api;
using Production = GachaProductionEffect;

namespace {

// Sums and maxima of the frames since the last reset, in milliseconds of processor time.
struct Meter {
  int frames = 0;
  double logic = 0, longestLogic = 0, drawing = 0, longestDrawing = 0;

  // Clears the meter after printing, so each report covers only the frames since the one before.
  void report(const char* what) {
    fmt::print("{:<34} {:3} frames: logic {:6.1f}, longest {:5.1f}; drawing {:7.1f}, longest {:5.1f}\n", what,
               frames, logic, longestLogic, drawing, longestDrawing);
    *this = {};
  }
};

void addFriends(PreparedWorld& prepared, int count) {
  // Raises the limit first, so that it admits the whole list.
  prepared.set("friends_max", count);
  auto kind = game().master.dicMonster->begin();
  for (int i = 0; i < count; ++i) {
    // Steps through the kinds and begins again at the end, so neighbours in the list show
    // different pictures as long as there are several kinds.
    if (++kind == game().master.dicMonster->end()) kind = game().master.dicMonster->begin();
    // The values after the statement fill ?2 and ?3: the number in the name and the kind in the
    // picture.
    prepared.sql(
        "INSERT INTO players(login, created_at, last_access, name, comment, image)"
        " SELECT hex(randomblob(8)), 1, ?1, 'たびびと' || ?2, 'よろしくおねがいします', 'monster:' || ?3",
        i, kind->first);
    // The highest id belongs to the player just inserted, so this has to follow each insertion
    // directly.
    prepared.sql("INSERT INTO friends(player, other, since, seen) SELECT ?1, max(id), 1, 1 FROM players");
  }
}

}  // namespace

int main() {
  ServerProgram server;
  App app({.server = server.address(),
           .trust = server.trust(),
           .data = BUILD_DIR "/data",
           .scene = "Stage",
           .virtualTime = true});
  Screen screen({.title = "bench", .visible = false, .vsync = false});
  Meter meter;
  // Every frame that the script causes passes through here, whether it waits, taps or drags, and
  // is added to the meter.
  ScriptedPlayer player([&] {
    const double start = threadMilliseconds();
    app.frame();
    // Taken between the two halves, so that the game's logic and the drawing are charged
    // separately.
    const double stepped = threadMilliseconds();
    draw(screen);
    const double logic = stepped - start, drawing = threadMilliseconds() - stepped;
    meter = {meter.frames + 1, meter.logic + logic, std::max(meter.longestLogic, logic),
             meter.drawing + drawing, std::max(meter.longestDrawing, drawing)};
  });
  // Only waits for the end of the call and does not look at its success.
  const auto await = [&player](const auto& call) {
    player.waitFor("the server", [&call] { return !call->isProcessing(); });
  };
  player.wait(2);
  loadLocalContent(BUILD_DIR "/data");
  await(send<CreateUser>(nullptr, ""));
  await(send<LoginBonusGet>(nullptr));
  PreparedWorld prepared(server);
  addFriends(prepared.diamonds(300), 69);
  for (const char* step : {"FstMyPage", "FstMap"}) {
    // The step is written on both sides, to the server's table and to the running client.
    prepared.sql("REPLACE INTO steps VALUES(?1, ?2, 1)", step);
    game().user->setUserStep(step, 1);
  }
  game().state.isInformation = true;
  AppManager::getInstance().changeScene("MyPage");
  player.wait(120);

  fmt::print("milliseconds of the frame thread, the first time\n");
  // Drops the frames of the preparation, which would otherwise fall into the first report.
  meter = {};
  player.wait(30);
  meter.report("home, for comparison");
  game().setUITransition(MENUTYPE::FRIENDMENU);
  player.wait(30);
  meter.report("the first menu: friends");
  game().setUITransition(MENUTYPE::FRIENDLIST);
  player.wait(30);
  meter.report("69 friends open");
  // Each stroke moves 480 units upwards, 7680 in all.
  for (int stroke = 0; stroke < 16; ++stroke) player.drag({-60, -300}, {-60, 180});
  meter.report("… and scroll to their end");

  player.pressBack();
  player.wait(30);
  game().setUITransition(MENUTYPE::GACHA);
  player.wait(40);
  player.tapPath("DiamondTab");
  player.tapPath("Diamond/Pages/Buttons/Multi");
  player.wait(20);
  // Opening the gacha menu and its dialog is left out; the measurement starts with the confirming
  // tap.
  meter = {};
  player.tapPath("UIButtonOK");
  player.waitFor("the production", [] { return world().findType<Production>() != nullptr; });
  player.wait(1);
  meter.report("ten: from yes to the production");
  // The limit ends the loop even if the production does not. It is looked up anew each time,
  // because it can vanish during a frame.
  for (int i = 0; i < 3000 && world().findType<Production>(); ++i) {
    const auto state = world().findType<Production>()->state();
    // Taps only in the states that wait for the player; the others run at their own pace.
    if (state == Production::DRAW || state == Production::RESULT) player.tapAt({0, 0});
    player.wait(1);
  }
  meter.report("… and the whole production");
}
