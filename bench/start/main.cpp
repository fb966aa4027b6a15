#include <fmt/format.h>

#include <chrono>
#include <filesystem>
#include <optional>
#include <thread>

#include "engine/platform/Preferences.h"
#include "engine/ui/ScriptedPlayer.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/net/api/CreateUser.h"
#include "game/net/api/SaveSteps.h"
#include "game/scenes/App.h"
#include "tests/ServerProgram.h"
#include "tests/game_net/FaultyNetwork.h"

// Measures how long a returning player waits from the start button to the home scene, with everything to
// download and with nothing. It runs in real time at thirty frames a second, without a window. With a number,
// it measures a new player on a line with this many kilobits a second, and then a returning player.

namespace {

using namespace Orvane;
using Clock = std::chrono::steady_clock;

bool canTap(const char* path) {
  try {
    engine::ScriptedPlayer::reach(engine::ScriptedPlayer::find(path));
    return true;
  } catch (const engine::ScriptFailure&) {
    return false;
  }
}

class Player {
 public:
  Player(const ServerProgram& server, int port) : app_(options(server, port)) {}

  void until(const std::function<bool()>& condition) {
    for (auto next = Clock::now(); !condition(); std::this_thread::sleep_until(next)) {
      next += std::chrono::microseconds(1'000'000 / OrvaneCommon::TargetFrameRate);
      app_.frame();
    }
  }
  void signUp(bool knowsTheGuide) {
    const auto account = Net::Api::send<Net::Api::CreateUser>(nullptr, "");
    until([&] { return !account->isProcessing(); });
    Preferences::current().set(OrvaneCommon::UUIDPrefsKey, account->GetResponse().UUID);
    Preferences::current().flush();
    if (!knowsTheGuide) return;
    game().user->setTutorialStep(2);
    game().user->setUserStep(OrvaneCommon::USERSTEP_FirstMovie, 1);
    const auto steps = Net::Api::send<Net::Api::SaveSteps>(nullptr, *game().user);
    until([&] { return !steps->isProcessing(); });
  }
  void play(const char* what) {
    until([] { return canTap("TitleMain/Start"); });
    const double title = std::chrono::duration<double>(Clock::now() - born_).count();
    engine::ScriptedPlayer finger([this] { app_.frame(); });
    finger.tapPath("TitleMain/Start");
    auto last = Clock::now();
    const auto passed = [&last] {
      return std::chrono::duration<double>(Clock::now() - std::exchange(last, Clock::now())).count();
    };
    until([] { return world().activeScene() == "Download"; });
    const double login = passed();
    until([&finger] {
      if (canTap("Dusk/Front")) finger.tapPath("Dusk/Front");  // a new player reads what the guide says
      if (world().activeScene() == "Title") throw std::runtime_error("sent back to the title");
      return world().activeScene() == "MyPage";
    });
    const double download = passed();
    until([] {  // until the home scene is open, or the guide welcomes a new player
      return game().state.state == StateManager::STATE::MYPAGE || world().find("NaviWindow(Clone)");
    });
    fmt::print("{:<22} title after {:.2f} s, login {:.2f} s, download scene {:.2f} s, home {:.2f} s\n", what,
               title, login, download, passed());
    std::fflush(stdout);
  }

 private:
  static App::Options options(const ServerProgram& server, int port) {
    App::Options made;
    made.server = "https://127.0.0.1:" + std::to_string(port);
    made.trust = server.trust();
    made.data = BUILD_DIR "/data";
    made.state = server.folder / "phone";
    return made;
  }
  const Clock::time_point born_ = Clock::now();
  App app_;
};

}  // namespace

int main(int count, char** arguments) {
  ServerProgram server;
  if (count > 1) {
    FaultyNetwork line(server.port);
    line.bytesASecond = std::stod(arguments[1]) * 1000 / 8;
    Player(server, line.port).signUp(false);
    for (const char* what : {"a new player", "a returning player"}) Player(server, line.port).play(what);
    return 0;
  }
  Player(server, server.port).signUp(true);
  for (const char* what : {"all to download", "nothing to download", "nothing to download"})
    Player(server, server.port).play(what);
}
