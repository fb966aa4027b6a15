/*
 * Runs the game's pedometer, notifications, system bars, clipboard and installation tracking
 * against a plugin that writes down each call. A test that needs this calls record(), which makes
 * every plugin created afterwards append to the one list in the fixture, so the order of calls
 * across plugins is kept. Answers travel the other way, as messages sent by name to a game object.
 * The tests then compare the list, or the state the game has kept, with what they expect.
 */
#include "engine/platform/Preferences.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/device/ClipBoard.h"
#include "game/device/OrvTrackingManager.h"
#include "game/device/PedometerManager.h"
#include "game/device/Plugin.h"
#include "game/device/SystemUIConfig.h"
#include "tests/GameTest.h"

namespace {

using namespace Orvane;

// The defaulted comparison lets whole lists be compared at once. Arguments are variants, so the
// type counts as well as the value, which is why the tests spell out std::int64_t.
struct Heard {
  std::string method;
  Plugin::Arguments arguments;
  friend bool operator==(const Heard&, const Heard&) = default;
};
// GoogleTest finds this by its name in the namespace of Heard and uses it to print lists that
// differ. Texts are quoted so that "200" and 200 can be told apart.
void PrintTo(const Heard& heard, std::ostream* out) {
  *out << heard.method;
  for (const auto& value : heard.arguments) {
    if (const auto* text = std::get_if<std::string>(&value)) *out << " \"" << *text << '"';
    if (const auto* number = std::get_if<std::int64_t>(&value)) *out << ' ' << *number;
    if (const auto* truth = std::get_if<bool>(&value)) *out << (*truth ? " true" : " false");
  }
}

// A device that records what the game asks of it.
class DeviceTest : public GameTest {
 protected:
  struct Recorder final : Plugin {
    explicit Recorder(std::vector<Heard>& list) : heard(list) {}
    Value call(std::string_view method, const Arguments& arguments) override {
      heard.push_back({std::string(method), arguments});
      // The comparison itself is the answer: true for GetStepCountJsonData, false for any other
      // method.
      return method == "GetStepCountJsonData";
    }
    std::vector<Heard>& heard;
  };
  // Not called by the constructor, so a test can begin without the recorder, as the first request
  // for steps does.
  void record() {
    Plugin::maker = [this](const std::string&) { return std::make_unique<Recorder>(heard); };
  }
  // The function stored in maker captures this fixture and must not outlive it.
  ~DeviceTest() override { Plugin::maker = nullptr; }
  std::vector<Heard> heard;
};

TEST_F(DeviceTest, StepsOfAWeekAlwaysArrive) {
  ASSERT_TRUE(PedometerManager::createPedometerManager());
  EXPECT_FALSE(PedometerManager::createPedometerManager());
  PedometerManager& steps = *PedometerManager::getInstance();
  // Each request has to lower the flag first. Otherwise a true from the answer before would pass
  // for the new one.
  const auto ask = [&] {
    steps.getStepCountsData(std::to_string(Util::UnixNow()));
    EXPECT_FALSE(steps.IsCompleteWalkCounts);
  };
  ASSERT_TRUE(steps.IsStepCountingAvailable());
  ask();
  player.waitFor(
      "the steps", [&] { return steps.IsCompleteWalkCounts; }, 5);
  EXPECT_EQ(steps.m_oneWeekWalkCounts.size(), 7u);

  using Week = OrderedMap<std::string, std::vector<int>>;
  // The number is what stands between the first and the second colon, so "x:12:30" gives 12.
  // Entries without a colon, without a number or that are no text are skipped. A key keeps its
  // place with an empty list, but is dropped if its value is no list. Text that is no JSON object
  // gives an empty week.
  const struct {
    const char* sent;
    Week week;
  } cases[] = {
      {R"({"k1":["a:120","b:35"],"k2":[],"k3":{"a":1},"k4":7})", {{"k1", {120, 35}}, {"k2", {}}}},
      {R"({"k1":["x:12:30","120","a:many",5,"b:9"]})", {{"k1", {12, 9}}}},
      {R"(["a:1"])", {}},
      {"", {}},
      {"{broken", {}},
  };
  for (const auto& one : cases) {
    record();
    ask();
    world().sendMessage("PedometerManager", "getTotalStepCountJsonData", one.sent);
    // Unreadable answers also count as complete; whoever waits for the flag would otherwise wait
    // on.
    EXPECT_TRUE(steps.IsCompleteWalkCounts) << one.sent;
    EXPECT_TRUE(steps.m_oneWeekWalkCounts == one.week) << one.sent;
  }
  ask();
  // The error has its own message, and it too ends the waiting.
  world().sendMessage("PedometerManager", "getStepCountErrorMessage", "no sensor");
  EXPECT_TRUE(steps.IsCompleteWalkCounts && steps.IsStepCountError);
  EXPECT_EQ(steps.StepCountErrorMessage, "no sensor");
}

TEST_F(DeviceTest, ARareMonsterCallsThePlayerBack) {
  PedometerManager::createPedometerManager();
  record();
  UserGameInfo& user = *game().user;
  user.setUserStep("FstRare", 4);
  // The cool time counts in minutes: 60 of them after second 1,000,000,000 is second
  // 1,000,003,600, which the notification carries in milliseconds as 1,000,003,600,000.
  user.mapSpawnList.rareLastTime = Util::inJapan(1'000'000'000);
  // Returns a copy of the calls made by this one pause, so later calls do not change the result.
  const auto pause = [&](double coolTime) {
    heard.clear();
    user.mapSpawnList.rareSpawnCoolTime = coolTime;
    world().pause(true);
    return heard;
  };
  EXPECT_TRUE(pause(60).empty()) << "only at home and on the map";
  // The builder creates nothing, because only the name of the loaded scene is needed here.
  world().setSceneBuilder([](const std::string&) {});
  world().loadScene("MyPage");
  player.wait(2);
  // 0.9 minutes are 54 seconds, too short a wait for a notification.
  EXPECT_TRUE(pause(0.9).empty());
  EXPECT_EQ(pause(60),
            (std::vector<Heard>{{"sendNotification",
                                 {"200", std::int64_t(1'000'003'600'000), "レアモンスター出現!!", true}}}));
  heard.clear();
  world().pause(false);
  EXPECT_EQ(heard, (std::vector<Heard>{{"cancelNotification", {"200"}}, {"cancelNotification", {"100"}}}));
  game().userOptionInfo.pushNotification = false;
  EXPECT_TRUE(pause(60).empty()) << "the player wants no notifications";
}

TEST_F(DeviceTest, SystemBarsAreToldWhatHasChanged) {
  using Bars = SystemUIConfig;
  using enum Bars::States;
  record();
  // The order of the rows matters, since each state starts from what the row before has left.
  // Hidden shows it: after TranslucentOverContent it still carries 0x4000000, after Visible it
  // does not. The first Visible changes nothing and so sends nothing.
  const struct {
    Bars::States state;
    std::int64_t flags;  // 0: nothing is sent
  } cases[] = {
      {Visible, 0},
      {TranslucentOverContent, 0x800 | 0x100 | 0x4000000},
      {Hidden, 0x400 | 0x100 | 0x4000000},
      {Visible, 0x800},
      {Hidden, 0x400 | 0x100},
      {Visible, 0x800},
  };
  for (const auto& one : cases) {
    heard.clear();
    Bars::statusBarState(one.state);
    // Stays 0 if setFlags is not called; if it is called more than once, the last call counts.
    std::int64_t sent = 0;
    for (const Heard& call : heard)
      if (call.method == "setFlags") sent = std::get<std::int64_t>(call.arguments[0]);
    EXPECT_EQ(sent, one.flags) << static_cast<int>(one.state);
  }
  heard.clear();
  // An empty text is passed on like any other.
  ClipBoard::Copy("");
  EXPECT_EQ(heard, (std::vector<Heard>{{"setPrimaryClip", {"simple text", ""}}}));
}

TEST_F(DeviceTest, AnInstallationIsReportedOnce) {
  using Net::OrvTrackingManager;
  Preferences& kept = Preferences::current();
  // The placeholder stands twice in the address, and both places must be filled with "me".
  kept.set(OrvTrackingManager::TRACKING_PP_URL, "https://example.com/%TRID%?from=%TRID%");
  AppManager::getInstance().callBackTRID = "me";
  OrvTrackingManager::track();
  EXPECT_EQ(opened, (std::vector<std::string>{"https://example.com/me?from=me"}));
  // The identifier stays behind as the mark that the report was made, while the address is
  // removed, so the next call has nothing to open.
  EXPECT_EQ(kept.text(OrvTrackingManager::TRACKED_PP_FLAG), "me");
  EXPECT_FALSE(kept.has(OrvTrackingManager::TRACKING_PP_URL));
  kept.set("UUID", "somebody");
  OrvTrackingManager::track();
  EXPECT_FALSE(OrvTrackingManager::do_tracking);
  EXPECT_EQ(opened.size(), 1u);
  OrvTrackingManager::deleteTrackingPP();
  EXPECT_FALSE(kept.has(OrvTrackingManager::TRACKED_PP_FLAG));
}

}  // namespace
