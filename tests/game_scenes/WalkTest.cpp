/*
 * Walks through the menus of the home scene in two ways: along fixed lists that open each entry
 * and come back, and with ten minutes of random taps. The fixture reduces the game's state to a
 * few yes-or-no questions, such as open() and home(), and until() runs frames until one of them
 * holds or fails with a description of the state. While the game works towards the answer, the
 * longest frame is recorded, so each opened screen is also checked for stalls. The random test
 * repeats bursts of taps, and after each burst demands a quiet game that finds its way home.
 */
#include <ctime>
#include <map>
#include <random>

#include "engine/input/Input.h"
#include "engine/ui/Control.h"
#include "engine/web/PageView.h"
#include "game/ui/dialogs/UIDialog.h"
#include "tests/HomeTest.h"

// Opens everything that the home scene offers and leaves it again: in order, and by random hasty taps.

namespace {

using namespace Orvane;

class WalkTest : public HomeTest {
 protected:
  // Three things can still change the screen without a tap: a request to the server, the sliding
  // footer and a prepared action of the controller. open() and home() build on this, so neither
  // holds in the middle of a change.
  static bool busy() {
    const StateManager& state = game().state;
    return state.isConnect || footer().isSliding() || GameController::getInstance()->bPreparExcute();
  }
  // Whether exactly one screen is open and its opening animation has ended.
  static bool open() {
    const auto now = screens();
    // The size is tested before the first element is read, so an empty list is no danger.
    return !busy() && now.size() == 1 && now[0]->get<UIController>().state() == UIController::WAIT;
  }
  static bool home() {
    return !busy() && screens().empty() && game().state.state == StateManager::STATE::MYPAGE;
  }
  // Is called for failures in any scene, so it asks for the footer and the layers before it uses
  // them; the map, for example, may lack them.
  static std::string describe() {
    const StateManager& state = game().state;
    std::string text = world().activeScene() + ", state " + std::to_string(static_cast<int>(state.state)) +
                       ", menu " +
                       (game().footerMenu ? std::to_string(static_cast<int>(footer().selected())) : "none") +
                       (state.isUIProcessing ? ", switching" : "") + (state.isConnect ? ", connecting" : "") +
                       (state.isDialog ? ", dialog" : "");
    if (LayerSet::getLayerSet())
      for (const Object* screen : screens()) text += ", " + screen->name;
    return text;
  }

  // Tests the condition before each frame, so one that already holds costs nothing, and gives up
  // after the given number of frames. It uses measuredFrame() instead of player.wait(), since
  // otherwise the frames that build a screen would not be measured.
  void until(const char* what, bool (*condition)(), int frames = 300) {
    for (int i = 0; !condition(); ++i) {
      if (i == frames) throw ScriptFailure(std::string("waited in vain for ") + what + ": " + describe());
      measuredFrame();
    }
  }
  // Measures the processor time of the frames, which does not depend on other programs.
  void measuredFrame() {
    const auto now = [] {
      timespec time{};
      clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
      // Seconds and nanoseconds are joined to milliseconds: 0 s and 250,000,000 ns give 250. The
      // clock counts the calling thread alone.
      return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
    };
    const double begin = now();
    app.frame();
    longest = std::max(longest, now() - begin);
  }
  double longest = 0;
  // The time stands first in the pair, so std::max compares by time and the name just comes along.
  std::pair<double, std::string> slowest;

  void tap(const std::string& path) {
    // Starts a new measurement, which covers the two frames here and those of a following until().
    // Press and lift are posted together, so the finger has no time to move.
    longest = 0;
    const Vec2 at = input().toScreen(ScriptedPlayer::reach(ScriptedPlayer::find(path)));
    input().post({.kind = InputEvent::Kind::press, .position = at});
    input().post({.kind = InputEvent::Kind::lift, .position = at});
    measuredFrame();
    measuredFrame();
  }
  void openAndCheck(const std::string& path, const std::string& name) {
    SCOPED_TRACE(name);
    tap(path);
    until(name.c_str(), open);
    EXPECT_LT(longest, 250) << "milliseconds for the longest frame: a stall, also on a crowded machine";
    slowest = std::max(slowest, {longest, name});
    player.wait(5);
    shot("home/" + name);
  }
  // Goes back with the back key, as often as necessary.
  void goBack(bool (*there)()) {
    // A dialog may lie over the wanted screen, so being there is not enough while one is open.
    // Four presses are the limit, and until() then fails if the way back was not found.
    for (int i = 0; i < 4 && (!there() || game().state.isDialog); ++i) {
      player.pressKey(key::back);
      player.wait(15);
    }
    until("the way back", there);
  }
  // The back key at home asks whether to quit the game. This answers no.
  void stay() {
    // Waits up to 60 times 15 frames. The button may not exist yet, or a request may still be
    // running, so it is tapped only when both are settled, and again if the dialog stays.
    for (int tries = 0; AppManager::getInstance().IsAppQuitDialog(); ++tries) {
      if (tries == 60) throw ScriptFailure("the question whether to quit never ends: " + describe());
      player.wait(15);
      if (world().find("UIButtonCancel") && !busy()) player.tapPath("UIButtonCancel");
    }
  }
  static bool inMainMenu() { return open() && footer().selected() == MENUTYPE::MAINMENU; }
  static bool inShops() { return open() && footer().selected() == MENUTYPE::SHOPMENU; }
  static bool inMonsters() { return open() && footer().selected() == MENUTYPE::MONSTERMENU; }
  static bool inFriends() { return open() && footer().selected() == MENUTYPE::FRIENDMENU; }

  void walkList(bool (*list)(), std::initializer_list<const char*> names) {
    int entry = 0;
    for (const char* name : names) {
      // The number is raised before an empty name is skipped, so the names keep their places. In
      // the main menu the empty eleventh name leaves out the friends, and the profile is still
      // Entry12.
      const std::string path = "Entry" + std::to_string(++entry);
      if (!*name) continue;
      openAndCheck(path, name);
      for (int i = 0; i < 20 && world().find("NaviWindow(Clone)"); ++i) {  // the back key waits for the guide
        player.tapAt({0, -300});
        player.wait(15);
      }
      goBack(list);
    }
  }
};

TEST_F(WalkTest, EveryMenuOpensAndComesBack) {
  goHome();
  const double begin = world().time();
  openAndCheck("Footer/Bar/Slot2", "monster");
  walkList(inMonsters, {"team", "strengthen", "sell", "book"});
  openAndCheck("Footer/Bar/Slot3", "gacha");
  openAndCheck("Footer/Bar/Slot4", "shop");
  walkList(inShops, {"diamonds", "items", "medals"});
  openAndCheck("Footer/Bar/Slot5", "coupon");
  goBack(home);
  openAndCheck("Footer/Bar/Slot6", "main");
  walkList(inMainMenu, {"notice", "item", "present", "trophy", "transfer", "option", "help", "terms",
                        "contact", "campaign", "", "profile"});
  // The friends have a list of their own, so the entry skipped above is walked here. The way back
  // from the last profile leads through that list to the main menu.
  openAndCheck("Entry11", "friend");
  walkList(inFriends, {"friends", "approval", "search"});
  openAndCheck("Entry4", "friends_profile");
  goBack(inMainMenu);
  goBack(home);
  for (const char* name : {"Rescue", "Share", "Trophy", "Present", "Profile"}) {
    openAndCheck(std::string("Other/") + name, std::string("home_") + name);
    goBack(home);
  }
  openAndCheck("Header/Bar/Diamond", "header_diamond");
  goBack(home);
  std::printf("the whole walk took %.0f seconds of play; the slowest to build was %s with %.1f ms\n",
              world().time() - begin, slowest.second.c_str(), slowest.first);
}

TEST_F(WalkTest, TheWayToTheMapAndBack) {
  // A new player sees the guide, while the notices wait, and one large button.
  enter("MyPage");
  arriveAt("MyPage");
  appears("NaviWindow(Clone)", 900);
  player.wait(30);
  shot("home/first_guide");
  for (int i = 0; i < 20 && world().find("NaviWindow(Clone)"); ++i) {
    player.tapAt({0, -300});
    player.wait(15);
  }
  appears("FirstMap", 300);
  player.wait(15);
  shot("home/first_map");
  // While the large button for newcomers is shown, the usual one for the map must be out of reach.
  EXPECT_THROW(player.tapPath("Buttons/Map"), ScriptFailure);
  player.tapPath("FirstMap/Button");
  arriveAt("MainGame");
  appears("NaviWindow(Clone)", 900);
  // The guide on the map needs an unknown number of taps, so the loop ends when the map is ready.
  // If 40 taps are not enough, the wait that follows reports it.
  for (int i = 0; i < 40 && game().state.state != StateManager::STATE::MAP; ++i) {
    player.tapAt({0, -300});
    player.wait(15);
  }
  player.waitFor("the map", [] { return game().state.state == StateManager::STATE::MAP; });
  player.wait(10);
  // Both steps must be on the server by now, because the second visit below depends on them to
  // leave out the guide.
  EXPECT_EQ(stepOnServer("FstMap"), 1);
  EXPECT_EQ(stepOnServer("FstMyPage"), 1);

  // For a known player the login bonus comes once a day and the notices once a run, and the menus can be
  // opened.
  player.tapPath("Bar/Home");
  arriveAt("MyPage");
  appears("LoginBonusGetView(Clone)", 900);
  for (int i = 0; i < 60 && world().find("LoginBonus(Clone)"); ++i) {
    player.tapAt({0, 400});
    player.wait(10);
  }
  Object& notices = appears("UIWebViewDialog_Information(Clone)", 900);
  player.wait(30);
  shot("home/notices");
  player.tapPath(notices.path() + "/window/buttons/Yes");
  atHome();
  openAndCheck("Footer/Bar/Slot6", "main");
  player.tapPath("Footer/Bar/Slot1");
  until("home", home);
  disappears("MenuListMain(Clone)");
  player.tapPath("Buttons/Map");
  arriveAt("MainGame");
  player.waitFor("the map", [] { return game().state.state == StateManager::STATE::MAP; });
  player.tapPath("Bar/Home");
  arriveAt("MyPage");
  atHome();
}

// A link in the notices opens a screen before the home scene has started. The screen must stay, and its way
// back must lead home.
TEST_F(WalkTest, NoticesLeadToScreens) {
  // With these steps done no guide appears, and the notices come first.
  beKnown({"FstMyPage", "FstMap"});
  enter("MyPage");
  appears("UIWebViewDialog_Information(Clone)", 900);
  player.waitFor("the page", [] { return world().findType<PageView>() != nullptr; });
  player.wait(20);
  PageView::Message link;
  link.scheme = "gorlen", link.path = "move";
  link.arguments["to"] = "present";
  // Fires the message that the page would send for a tapped link, so the test does not depend on
  // what the page contains. The argument present has to select the menu PRESENT.
  world().findType<PageView>()->onMessage.fire(link);
  player.wait(60);
  EXPECT_EQ(footer().selected(), MENUTYPE::PRESENT) << describe();
  EXPECT_TRUE(open()) << describe();
  goBack(home);
  openAndCheck("Footer/Bar/Slot6", "main");
}

// Ten minutes of play by somebody who never waits. After every series of taps the game must come to rest with
// at most one screen, and the back key must lead home.
TEST_F(WalkTest, HastyThumbsNeverLockTheGame) {
  goHome();
  // --gtest_random_seed gives other taps.
  std::mt19937 dice(static_cast<unsigned>(GTEST_FLAG_GET(random_seed)));
  // Gives a number from 0 to count - 1. The count must not be 0, which is why tapAnything() asks
  // for an empty list before it draws a target.
  const auto below = [&dice](std::size_t count) { return dice() % count; };
  std::map<int, int> seen;
  int maps = 0;
  const auto tapAnything = [&] {
    std::vector<Vec2> targets;
    for (const DrawEntry& entry : drawOrder(world())) {
      const auto* control = entry.drawable->object().find<Button>();
      // Collects buttons that are drawn, usable and not fully transparent, so most taps hit
      // something that a player could see.
      if (control && control->usable() && entry.alpha > 0)
        targets.push_back(control->object().worldBounds().center());
    }
    // One tap in eight goes anywhere in the 540 by 960 layout, with x from -270 to 269 and y from
    // -480 to 479. The braces evaluate x before y, so a seed gives the same points everywhere.
    const Vec2 at = targets.empty() || below(8) == 0
                        ? Vec2{static_cast<float>(below(540)) - 270, static_cast<float>(below(960)) - 480}
                        : targets[below(targets.size())];
    input().post({.kind = InputEvent::Kind::press, .position = input().toScreen(at)});
    // One tap in ten slips by 120 units before the finger lifts, which may turn it into a drag.
    if (below(10) == 0)
      input().post({.kind = InputEvent::Kind::move, .position = input().toScreen(at + Vec2{120, 10})});
    input().post({.kind = InputEvent::Kind::lift, .position = input().toScreen(at)});
  };
  // Ten minutes of the game's time, not of the clock on the wall. The limit is checked between
  // bursts, so the last one is finished.
  const double end = world().time() + 600;
  for (int burst = 0; world().time() < end; ++burst) {
    std::string story;
    for (int i = 0; i < 30; ++i) {
      // Answers the question whether to quit before the next random tap can, because a yes would
      // end the game.
      stay();
      below(6) == 0 ? player.pressKey(key::back) : tapAnything();
      // One wait in three lasts 1 to 25 frames, the others 1 to 5, so taps fall both into running
      // animations and after them.
      player.wait(static_cast<int>(1 + below(below(3) == 0 ? 25 : 5)));
      // The story is printed only if a check in this burst fails, and then shows the state after
      // each tap.
      story += "\n  " + describe();
      if (game().footerMenu) ++seen[static_cast<int>(footer().selected())];
      maps += world().activeScene() == "MainGame";
    }
    SCOPED_TRACE("burst " + std::to_string(burst) + story);
    player.wait(60);
    if (world().activeScene() == "MainGame") {
      enter("MyPage");  // the map has its own test with random taps
      arriveAt("MyPage");
    }
    player.waitFor(
        "the home scene", [] { return world().activeScene() == "MyPage" && game().footerMenu; }, 900);
    player.waitFor(
        "the player", [] { return game().state.state != StateManager::STATE::INIT && !busy(); }, 900);
    ASSERT_LE(screens().size(), 1u) << describe();
    // Each round answers the quit dialog first and presses the back key only away from home, where
    // it would otherwise ask the question again. A dialog over the home screen gets time to close.
    for (int i = 0; i < 12 && (!home() || game().state.isDialog); ++i) {
      stay();
      if (!home()) player.pressKey(key::back);
      player.wait(20);
    }
    ASSERT_TRUE(home()) << describe();
    ASSERT_FALSE(game().state.isUIProcessing || game().state.isDialog) << describe();
    // Being at rest is not enough: a menu must still open. The next burst starts from this main
    // menu.
    tap("Footer/Bar/Slot6");
    until("the main menu", inMainMenu);
  }
  for (const auto& [menu, count] : seen) std::printf("menu %d: %d\n", menu, count);
  // Guards the test itself. If the taps reached few menus or never the map, the checks above would
  // have proved little.
  EXPECT_GT(seen.size(), 20u);
  EXPECT_GT(maps, 0);
}

}  // namespace
