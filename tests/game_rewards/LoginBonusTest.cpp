/*
 * Plays the daily login bonus from entering the home scene to reading the last reward, and checks
 * that what was shown is also what lies in the present box. The fixture's arrive() has to come
 * first, since it waits for the bonus view, and readRewards() then closes one window after
 * another. The tests vary the day, the date and the time zone, and take away the server, a file or
 * a table. The last two look at the computed state alone, without any screens.
 */
#include "engine/platform/Resources.h"
#include "game/net/api/PresentCalls.h"
#include "game/rewards/LoginBonusSheet.h"
#include "game/rewards/LoginBonusView.h"
#include "tests/PageTest.h"
#include "tests/PortalTest.h"
#include "tests/TimeZone.h"
#include "tests/WithDialogs.h"

namespace {

using namespace Orvane;

class LoginBonusTest : public PageTest {
 protected:
  LoginBonusTest() {
    skipsLoginBonus = false;
    beKnown({"FstMyPage", "FstMap"});
    game().state.isInformation = true;
  }
  // Passes through Stage so that MyPage is entered anew each time. It returns as soon as the bonus
  // view exists, which may be before the first reward can be read.
  void arrive() {
    enter("Stage");
    arriveAt("Stage");
    enter("MyPage");
    appears("LoginBonus(Clone)");
  }
  // Reads today's rewards and returns their texts.
  std::string readRewards(const std::string& pictures = "") {
    std::string said;
    for (int count = 0;; ++count) {
      // A window counts as ready once its close button is usable. Waiting also ends when the bonus
      // no longer runs; if there is no window then, all has been read. A login without rewards
      // therefore gives an empty string.
      const auto waits = [] {
        const Object* close = world().find("LoginBonusGetView(Clone)/Close");
        return close && close->get<Button>().usable();
      };
      player.waitFor(
          "a reward", [&] { return waits() || !LoginBonusView::isLoginBonusRunning(); }, 900);
      if (!waits()) return said;
      const Object& window = ScriptedPlayer::find("LoginBonusGetView(Clone)/Window");
      // Each window ends with one line break, and the tests count these to learn the number of
      // rewards.
      said += textOf(window, "Head/Text") + textOf(window, "Name") + textOf(window, "Next") + "\n";
      player.wait(20);
      if (!pictures.empty()) shot(pictures + std::to_string(count));
      // Even windows are closed by a tap and odd ones by the back button. Another tap follows at
      // once, as from an impatient player, and must not swallow the next reward.
      count % 2 ? player.pressBack() : player.tapAt({0, -400});
      player.tapAt({0, -400});
    }
  }
  int presents() { return ask<Net::Api::GetPresentList>(30, 1).total_presents; }
};

TEST_F(LoginBonusTest, ComesEachDayOfAWeekAndBeginsAnew) {
  int shown = 0;
  // Eight days let the count wrap: (day - 1) % 7 + 1 gives 7 on day 7 and 1 again on day 8.
  for (int day = 1; day <= 8; ++day, nextDay()) {
    SCOPED_TRACE(day);
    arrive();
    // The connection suffers while the bonus is already on view. Neither day may lose a reward or
    // pay it twice, which the count of presents below would show.
    if (day == 2) withoutServer([] {});
    if (day == 4) network.loseNext();
    if (day == 3) {
      player.wait(45);
      shot("rewards/sheet");
    }
    const std::string said = readRewards(day == 3 ? "rewards/bonus" : "");
    EXPECT_TRUE(said.starts_with("ログイン" + std::to_string((day - 1) % 7 + 1) + "日目")) << said;
    if (day == 7) {  // the usual bonus goes on, the one for beginners ends
      EXPECT_NE(said.find("ダイヤ x20次回は<color=#C55849FF>コイン"), std::string::npos) << said;
      EXPECT_NE(said.find("星あかりチケット\n"), std::string::npos) << said;
    }
    atHome();
    // Adds up the rewards of all days so far, as the presents are never received and pile up in
    // the box.
    shown += static_cast<int>(std::ranges::count(said, '\n'));
    EXPECT_EQ(presents(), shown);
  }
  skipLoginBonus();
  arrive();
  EXPECT_EQ(readRewards(), "");
  atHome();
}

TEST_F(LoginBonusTest, NewYearBeginsAndEnds) {
  const TimeZone newYork("EST5");  // where the new year begins 14 hours later
  // Looks at the last of the current campaigns, so at least one has to be running whenever this is
  // called.
  const auto celebrates = [] { return game().master.getNowCampaignInfo().back()->campaignId == 5; };
  EXPECT_FALSE(celebrates());
  // Moves the clock from whatever time it is now to 43200 seconds, half a day, after newYear.
  letPass(static_cast<int>(newYear + 43200 - Util::UnixNow()));
  arrive();
  EXPECT_EQ(std::ranges::count(readRewards("rewards/new-year"), '\n'), 3);
  atHome();
  EXPECT_TRUE(celebrates());
  footer().setTransition(MENUTYPE::TROPHY);
  answer("お正月ボーナスを1回うけとる");
  onPage(MENUTYPE::TROPHY);
  EXPECT_TRUE(shows("1/7 9:59まで"));
  shot("rewards/new-year-trophies");

  // After seven days the campaign is over. One reward of the three is gone, and so is its trophy.
  letPass(7 * 86400);
  arrive();
  EXPECT_EQ(std::ranges::count(readRewards(), '\n'), 2);
  atHome();
  EXPECT_FALSE(celebrates());
  openPage(MENUTYPE::TROPHY);
  EXPECT_FALSE(shows("お正月ボーナスを7回"));
}

TEST_F(LoginBonusTest, HomeOpensWhateverIsMissing) {
  // Three things are missing in turn: a table on the server, the layout of the reward window, and
  // the entries of the game's own table. The way home must stay open each time.
  spoil("login_bonuses");
  arrive();
  atHome();
  mend("login_bonuses");

  expectedErrors = {"LoginBonus"};
  resources().forget("bundle:ui/loginbonus/LoginBonusGetView", ".xml");
  arrive();
  atHome();
  // The presents were given although their window could not be built.
  EXPECT_GE(presents(), 2);

  nextDay();
  game().master.dicLoginBonusInfo.publish(OrderedMap<int, MasterLoginBonusInfo>());
  arrive();
  atHome();
}

using OnTheMap = WithDialogs<PortalTest>;

// The game shows no such error at present.
TEST_F(OnTheMap, AnErrorIsReadBeforeTheViewGoesAndThePortalCardsWithIt) {
  goToPortals();
  approach(*nearPortal());
  ASSERT_TRUE(cards().isOnView());
  LoginBonusView& view = *LoginBonusView::Create(true, true);
  world().steps().start(view, view.LoginBonusError("ログインボーナス", nullptr),
                        StepRunner::AtSwitchOff::lasts);
  player.wait(60);  // there was no bonus to show
  // The view counts as running until the message has been answered, and only then do the portal
  // cards go too.
  EXPECT_TRUE(LoginBonusView::isLoginBonusRunning());
  answer("ログインボーナス");
  EXPECT_FALSE(LoginBonusView::isLoginBonusRunning());
  EXPECT_FALSE(cards().isOnView());
  onMap();
}

TEST_F(LoginBonusTest, DatedOneNamesNoTomorrowOnItsLastDay) {
  const auto nextOf = [](const std::string& end) {
    game().master.dicLoginBonusInfo.publish({{1, {1, "", 3, 7, true, "2026/01/01", end}}});
    const auto sheet = loginBonusState::of(1, 3).value();
    EXPECT_TRUE(sheet.m_loginBonusDayList.at(1).m_bGot);
    EXPECT_EQ(sheet.today->m_day, 3);
    return sheet.next ? sheet.next->m_day : 0;
  };
  // A bonus that ends today at 23:59:59 has no next day, hence 0. One that ends at midnight
  // tomorrow still reaches into that day, hence 4. An end that is not a date sets no limit, so 4
  // again.
  EXPECT_EQ(nextOf(formatDate(Util::nowInJapan(), "yyyy/MM/dd 23:59:59")), 0);
  EXPECT_EQ(nextOf(formatDate(Util::nowInJapan() + std::chrono::days(1), "yyyy/MM/dd 00:00:00")), 4);
  EXPECT_EQ(nextOf("some day"), 4);
  // A day beyond the sheet leaves today empty instead of failing.
  EXPECT_FALSE(loginBonusState::of(1, 9)->today);
}

TEST(LoginBonuses, OfOneLoginAreFoundByTheirType) {
  const LoginBonusInfo login{{{.m_type = LoginBonusInfo::BEGINNER}, {.m_type = LoginBonusInfo::EVENT}}};
  // The index is the position in the list, so EVENT as the second entry gives 1. A type that is
  // absent gives a null pointer.
  EXPECT_EQ(login.getTypeLoginBonusInfoIdx(LoginBonusInfo::EVENT), 1);
  EXPECT_EQ(login.getTypeLoginBonusInfo(LoginBonusInfo::NORMAL), nullptr);
}

}  // namespace
