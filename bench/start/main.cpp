#include <fmt/format.h>

#include <chrono>
#include <filesystem>
#include <optional>
#include <thread>

#include "engine/input/ScriptedPlayer.h"
#include "engine/platform/Preferences.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/net/api/CreateUser.h"
#include "game/net/api/SaveSteps.h"
#include "game/scenes/App.h"
#include "tests/ServerProgram.h"

// How long a returning player waits from the start button to the home scene, with everything to download and
// with nothing. In real time, thirty frames a second, without a window.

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
  explicit Player(const ServerProgram& server) : app_(options(server)) {}

  void until(const std::function<bool()>& condition) {
    for (auto next = Clock::now(); !condition(); std::this_thread::sleep_until(next)) {
      next += std::chrono::microseconds(1'000'000 / OrvaneCommon::TargetFrameRate);
      app_.frame();
    }
  }
  void signUp() {
    const auto account = Net::Api::send<Net::Api::CreateUser>(nullptr, "");
    until([&] { return !account->isProcessing(); });
    Preferences::current().set(OrvaneCommon::UUIDPrefsKey, account->GetResponse().UUID);
    Preferences::current().flush();
    game().user->setTutorialStep(2);
    game().user->setUserStep(OrvaneCommon::USERSTEP_FirstMovie, 1);
    const auto steps = Net::Api::send<Net::Api::SaveSteps>(nullptr, *game().user);
    until([&] { return !steps->isProcessing(); });
  }
  void play(const char* what) {
    until([] { return canTap("TitleMain/Start"); });
    const double title = std::chrono::duration<double>(Clock::now() - born_).count();
    engine::ScriptedPlayer([this] { app_.frame(); }).tapPath("TitleMain/Start");
    const auto start = Clock::now();
    const auto passed = [start] { return std::chrono::duration<double>(Clock::now() - start).count(); };
    until([] { return world().activeScene() == "Download"; });
    const double login = passed();
    until([] { return world().activeScene() == "MyPage"; });
    fmt::print("{:<22} title after {:.2f} s, login {:.2f} s, download scene {:.2f} s\n", what, title, login,
               passed() - login);
  }

 private:
  static App::Options options(const ServerProgram& server) {
    App::Options made;
    made.server = server.address();
    made.trust = server.trust();
    made.data = BUILD_DIR "/data";
    made.state = server.folder / "phone";
    return made;
  }
  const Clock::time_point born_ = Clock::now();
  App app_;
};

}  // namespace

int main() {
  ServerProgram server;
  Player(server).signUp();
  for (const char* what : {"all to download", "nothing to download", "nothing to download"})
    Player(server).play(what);
}
