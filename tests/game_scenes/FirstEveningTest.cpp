#include "game/base/Random.h"
#include "game/scenes/PlayScript.h"
#include "tests/StartTest.h"

namespace {

using namespace Orvane;

// Plays the example script like `./play --headless --script`: on a new device, with its own server.
class FirstEveningTest : protected WithServer, public GameTest {
 protected:
  FirstEveningTest() : GameTest(newDevice(server)) { closeScreen(); }

  static App::Options newDevice(const ServerProgram& server) {
    Random::seed(1);  // the same monsters every time
    App::Options made = options("Logo");
    made.server = server.address();
    made.trust = server.trust();
    made.state = server.folder / "phone";
    made.clockFile = server.clockFile();
    return made;
  }
};

TEST_F(FirstEveningTest, TheExampleScriptLeadsToAVictory) {
  PlayScript script(app, BUILD_DIR "/shots/first-evening");
  try {
    script.play(SOURCE_DIR "/tests/first-evening.play");
    script.step("until-text スカウトチャンス!?");  // offered by the monster that was beaten
  } catch (const engine::ScriptFailure& failure) {
    script.save("failure");
    ADD_FAILURE() << failure.what();
  }
}

}  // namespace
