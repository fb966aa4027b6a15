// A day's walk, from the map to the rewards of the step counter.
#include "engine/platform/Clock.h"
#include "engine/platform/linux/Walker.h"
#include "game/device/PedometerManager.h"
#include "game/steps/StepCounterMenu.h"
#include "tests/PageTest.h"

namespace {
using namespace Orvane;

class Steps : public PageTest {
 protected:
  // Begins tomorrow at 23:00 in Japan, 14:00 UTC. The clock stands still until the test moves it.
  Steps() {
    // Whole days are cut off in milliseconds and one is added, which gives the next midnight in
    // UTC. At 23:00 in Japan one hour of the day is left, so moving the clock by two hours crosses
    // midnight there.
    now = (Clock::now() / 86'400'000 + 1) * 86'400'000 + 14 * hour;
    // Set before the counter is created, so that it begins on the test's day.
    Clock::use([] { return now.load(); });
    PedometerManager::createPedometerManager();
    goHome();
  }
  void walk(double metres) {
    auto& walker = dynamic_cast<Walker&>(Location::instance());
    walker.walkTo(moved(walker.place(), 0, metres + 0.1), 1000);
    player.waitFor(
        "the walk", [&] { return !walker.underWay(); }, 900);
    player.wait(31);
  }
  void open() {
    player.tapPath("Other/Steps");
    menu = appears("StepCounterMenu(Clone)").get<StepCounterMenu>();
  }
  void closeDialog(const std::string& body, const char* picture) {
    appears(body + "(Clone)");
    player.wait(15);
    shot(std::string("steps/") + picture);
    player.tapPath("UIButtonOK");
    disappears(body + "(Clone)");
  }
  void leave() {
    player.wait(15);
    player.pressBack();
    atHome();
    disappears("StepCounterMenu(Clone)");
    player.wait(10);
  }

  static constexpr std::int64_t hour = 3'600'000;
  // Static because the clock's lambda captures nothing.
  static inline std::atomic<std::int64_t> now;
  Ref<StepCounterMenu> menu;
};

TEST_F(Steps, AreRewardedOnceAndDayByDay) {
  shot("steps/home");
  const int coins = game().user->money;
  walk(4000);
  open();
  player.wait(45);
  shot("steps/running");
  closeDialog("Today", "today");
  // The walks here come to 1.3 steps a metre, so 4000 m makes 5200 steps. That is past the marks
  // at 3000 and 5000, and the next one, at 8000, is 2800 steps away.
  EXPECT_EQ(menu->_NowStepCountText->text, "5200");
  EXPECT_EQ(menu->_MonsterPointText->text, "16");
  EXPECT_EQ(menu->_NextGiftStepText->text, "2800");
  EXPECT_EQ(game().user->money, coins + 300);
  EXPECT_EQ(held("301"), 3);
  shot("steps/rest");
  leave();

  // Nothing has changed, so there is no animation and no second reward.
  open();
  player.waitFor("the marks", [this] { return menu->_NowStepCountText->text == "5200"; });
  std::string marks;
  for (const MonPGetItemIcon* mark : menu->object().allInChildren<MonPGetItemIcon>())
    marks += mark->_GetImage->activeSelf() ? mark->_ReqestStepCount->text + " " : "";
  EXPECT_EQ(marks, "3000 5000 ") << "these gifts are taken";
  leave();
  EXPECT_EQ(game().user->money, coins + 300);

  // Steps on both sides of midnight, with a restart of the counter in between.
  walk(2500);
  // The 2500 m before this are 3250 steps, and they must not be lost with the old counter. One
  // frame passes before the clock moves and a new counter starts.
  world().find("PedometerManager")->destroy();
  player.wait(1);
  now += 2 * hour;
  PedometerManager::createPedometerManager();
  walk(500);
  open();
  // Yesterday's 5200 + 3250 = 8450 steps passed the mark at 8000, so that reward is shown first.
  // Today's 500 m make 650 steps and reach no mark, which leaves the points at 25 and brings the
  // total to 9100.
  appears("PastRewards(Clone)");
  EXPECT_EQ(menu->_MonsterPointText->text, "25") << "with yesterday's";
  closeDialog("PastRewards", "yesterday");
  player.waitFor("the comfort", [] { return shows("ごほうびは、もう少し先だよ！"); });
  closeDialog("Today", "no_mark");
  EXPECT_EQ(menu->_NowStepCountText->text, "650");
  EXPECT_EQ(menu->_GrandTotalText->text, "9100");
  EXPECT_EQ(menu->_MonsterPointText->text, "25");
  player.tapPath("UIPageFooter(Clone)/Extra1");
  player.wait(15);
  ScriptedPlayer::findText("8450");
  closeDialog("History", "history");
  leave();
}

TEST_F(Steps, ArePaidAlsoWhenTheReplyIsLost) {
  walk(4000);
  network.loseNext(502);
  // Tapped directly, because open would wait for the menu, and here the player is sent home after
  // the message.
  player.tapPath("Other/Steps");
  answer("通信");
  atHome();
  // The same 4000 m gave three in the first test, so the reward has been paid once and not twice.
  EXPECT_EQ(held("301"), 3);
  expectServerAgrees();
}

TEST_F(Steps, LeavingInTheMiddleOfTheShowTakesNoDialogHome) {
  for (const int frames : {0, 43}) {  // 43 frames is just before the end of the animation
    // Each round needs new steps, since without them there would be no animation to leave.
    walk(100);
    open();
    player.wait(frames);
    leave();
    EXPECT_FALSE(game().state.isDialog) << frames;
  }
}

TEST_F(Steps, WaitForAServerThatIsAway) {
  walk(17000);
  // The server goes away before the menu opens and returns 90 frames later. The menu has to go on
  // by itself then, without another tap.
  server.kill();
  open();
  player.wait(90);
  server.start();
  closeDialog("Today", "everything");
  EXPECT_EQ(menu->_NowStepCountText->text, "22100");
  // 17000 m makes 22100 steps, beyond the last mark, so there is no next gift to show.
  EXPECT_FALSE(menu->_NextItemFrame->active());
  shot("steps/full");
  leave();

  walk(100);
  open();
  player.wait(5);
  EXPECT_EQ(menu->_NowStepCountText->text, "22230") << "beyond the gauge's end";
  leave();
}

// The game always takes the reward with its report at present.
TEST_F(Steps, MayBeReportedWithoutTakingTheirReward) {
  PedometerManager& steps = *PedometerManager::getInstance();
  steps.Init();
  const int coins = game().user->money;
  walk(4000);
  const Routine report =
      world().steps().start(steps, steps.SendRuzarovodeWalkCounts(), StepRunner::AtSwitchOff::lasts);
  player.waitFor("the report", [&report] { return !report.running(); });
  // Asked of the server, so a reward already paid there would be noticed even if the client knew
  // nothing of it.
  EXPECT_EQ(ask<Net::Api::LoadCurrency>().money, coins);
  open();
  closeDialog("Today", "reported");
  EXPECT_GT(game().user->money, coins);
}

TEST_F(Steps, PointsWithoutAMarkStillLeadToTheEnd) {
  auto& screen = Template("Prefabs/UI/StepCounterMenu/StepCounterMenu").instantiate<StepCounterMenu>();
  StepCounterMenu::Reply reply;
  // A reply made by hand, with points but too few steps for the first mark at 3000. The show must
  // still run to its end, where the back button appears.
  reply.today_walk_counts = 400;
  reply.monp_after = 7;
  screen.SetStart(reply);
  player.waitFor("the way back", [&] { return screen.object().child("UIPageFooter(Clone)/Back").active(); });
  EXPECT_EQ(screen._MonsterPointText->text, "7");
}

TEST_F(Steps, ADeviceThatCannotCountSaysSo) {
  Plugin::maker = [](const std::string&) { return nullptr; };
  open();
  player.wait(20);
  // Put back before the checks, since the maker is shared and would otherwise leave later tests
  // without plugins.
  Plugin::maker = nullptr;
  ScriptedPlayer::findText("非対応端末です");
  player.tapPath("UIButtonOK");
  atHome();
}

}  // namespace
