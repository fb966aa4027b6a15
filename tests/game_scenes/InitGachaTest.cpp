#include "engine/text/Text.h"
#include "tests/StartTest.h"

using namespace Orvane;

// The server refuses a step whose name is too long, and all other steps with it.
TEST_F(StartTest, TheFirstRunAsksAgainUntilItsStepIsSaved) {
  loadContent();
  UserGameInfo& user = *game().user;
  const std::string bad(70, 'x');
  user.setUserStep(bad, 1);
  enter("InitGacha");
  for (int refusal = 0; refusal < 2; ++refusal) {
    const Ref<Object> text = appears("UITextMain");
    player.wait(20);
    EXPECT_EQ(text->get<Text>().text, "通信をリトライします。");
    if (refusal == 0) shot("initgacha_retry");
    if (refusal == 1) user.userStep.erase(bad);
    player.tapPath("UIButtonOK");
    // The next question may appear while this dialog is still closing.
    player.waitFor("the end of the dialog", [&text] { return !text; });
  }
  arriveAt("MyPage");
  appears("NaviWindow(Clone)");  // the home scene has loaded the player
  EXPECT_EQ(stepOnServer("Tutorial"), 2);

  // Maintenance has priority: its dialog leads to the title.
  game().user->setUserStep(bad, 1);
  std::ofstream(server.folder / "announcements") << "NOTICE_SERVER_IN_MAINTENANCE\t1\t18時まで\n";
  enter("InitGacha");
  appears("UIPopupDialog_maintenance(Clone)");
  player.wait(20);
  shot("initgacha_maintenance");
  player.tapPath("UIButtonOK");
  arriveAt("Title");
}
