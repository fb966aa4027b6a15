#include "game/base/Random.h"
#include "game/scenes/PlayScript.h"
#include "tests/StartTest.h"

namespace {

using namespace Orvane;

// Plays the example script like `./play --headless --script`: on a new device, with its own server. The parameter is
// the time at which the evening begins.
class FirstEveningTest : protected WithServer,
                         public GameTest,
                         public testing::WithParamInterface<std::int64_t> {
 protected:
  FirstEveningTest() : GameTest(newDevice(server)) { closeScreen(); }

  static App::Options newDevice(const ServerProgram& server) {
    Random::seed(1);  // the same monsters every time
    App::Options made = options("Logo");
    engine::Clock::use([] { return GetParam() * 1000; });
    made.server = server.address();
    made.trust = server.trust();
    made.state = server.folder / "phone";
    made.clockFile = server.clockFile();
    return made;
  }
};

TEST_P(FirstEveningTest, TheExampleScriptLeadsToAVictory) {
  PlayScript script(app, BUILD_DIR "/shots/first-evening");
  try {
    script.play(SOURCE_DIR "/tests/first-evening.play");
    script.step("until-text スカウトチャンス!?");  // offered by the monster that was beaten
  } catch (const engine::ScriptFailure& failure) {
    script.save("failure");
    ADD_FAILURE() << failure.what();
  }
}

// At New Year the guide has a greeting more.
INSTANTIATE_TEST_SUITE_P(, FirstEveningTest, testing::Values(testsBegin, newYear + 43200));

}  // namespace
