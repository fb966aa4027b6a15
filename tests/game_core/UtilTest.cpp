/*
 * Checks the small helpers that other code builds on: times and time zones, packed colours, dates
 * in tables, the readers for TSV and JSON, the stored version and the rules for when input may
 * act. The tests do not depend on each other. Where one changes the clock or the time offset,
 * which are shared by the whole program, it puts them back.
 */
#include "game/base/Util.h"

#include <gtest/gtest.h>

#include "engine/platform/Clock.h"
#include "engine/platform/Preferences.h"
#include "game/base/JsonManager.h"
#include "game/base/SystemInfo.h"
#include "game/base/TSVReader.h"
#include "game/core/GameManager.h"
#include "game/core/StateManager.h"
#include "tests/Calendar.h"
#include "tests/TimeZone.h"

namespace {
using namespace Orvane;

TEST(Util, TimesGoThereAndBack) {
  for (const char* name : {"UTC", "Asia/Tokyo", "America/New_York"}) {
    const TimeZone zone(name);
    for (const std::int64_t time : {std::int64_t(0), std::int64_t(1467331200), std::int64_t(1700000000)})
      EXPECT_EQ(Util::DTtoUT(Util::UTtoDT(time)), time) << name;
    // Half a second on either side of 0 shows how parts of a second are cut: rounding down would
    // turn the earlier one into -1.
    const auto half = std::chrono::milliseconds(500);
    EXPECT_EQ(Util::DTtoUT(Util::UTtoDT(0) + half), 0);
    EXPECT_EQ(Util::DTtoUT(Util::UTtoDT(0) - half), 0) << "cut toward zero, not down";
    // Midnight in Japan must be the same moment in whatever zone the device is set to.
    EXPECT_EQ(Util::DTtoUT(Util::fromJapan(std::chrono::local_days(std::chrono::year(2027) / 1 / 1))),
              newYear)
        << name;
    // The largest date is the exception and comes back unshifted.
    EXPECT_EQ(Util::fromJapan(maximumDate), maximumDate) << name;
  }
}

TEST(Util, NowFollowsTheServer) {
  // The clock counts milliseconds: 1000500 is cut to 1000 seconds, and the offset of 60 makes it
  // 1060.
  engine::Clock::use([] { return std::int64_t(1000500); });
  Util::TimeBaseDelta = 60;
  EXPECT_EQ(Util::UnixNow(), 1060);
  EXPECT_EQ(Util::DTtoUT(Util::Now()), 1060);
  Util::TimeBaseDelta = 0;
  engine::Clock::use({});
}

TEST(Util, PackedColours) {
  EXPECT_EQ(Util::GetRGBAColor(0xFF0000), (Color{1, 0, 0, 1}));
  EXPECT_EQ(Util::GetRGBAColor(0xFF000080), (Color{1, 0, 0, 128 / 255.0f}));
  // The leading zeros are lost in the number, which equals 0xFF00FF. It is read as red, green and
  // blue with full alpha, not as green with an alpha of its own.
  EXPECT_EQ(Util::GetRGBAColor(0x00FF00FF), (Color{1, 0, 1, 1})) << "without a top byte there is no alpha";
}

TEST(DateTime, ReadsTheFormsOfTheTables) {
  // An empty second text means that the date must be refused. Hours may run past the day, so 25:00
  // on the 1st becomes 01:00 on the 2nd, but a day that the month does not have is an error.
  const std::pair<const char*, const char*> cases[] = {{"2016/7/1 9:05:00", "2016/07/01 09:05:00"},
                                                       {"2016-07-01", "2016/07/01 00:00:00"},
                                                       {"2016_7_1 25:00:00", "2016/07/02 01:00:00"},
                                                       {"2016/7/1 9:05", "2016/07/01 09:05:00"},
                                                       {"2016-07-01T10:00:01", "2016/07/01 10:00:01"},
                                                       {"2016/2/30", ""},
                                                       {"2016/7", ""},
                                                       {"soon", ""},
                                                       {"", ""}};
  for (const auto& [text, expected] : cases) {
    DateTime date;
    const bool read = engine::TextForm<DateTime>::parse(date, text);
    EXPECT_EQ(read ? engine::TextForm<DateTime>::print(date) : "", expected) << text;
  }
  DateTime friday;
  engine::TextForm<DateTime>::parse(friday, "2016/7/1 9:05");
  // Doubled letters pad with a zero and single ones do not, so 09:05 becomes 9:5 in the second
  // format. Words that are no pattern pass through unchanged.
  EXPECT_EQ(formatDate(friday, "yyyy年MM月dd日(ddd) HH:mm まで"), "2016年07月01日(金) 09:05 まで");
  EXPECT_EQ(formatDate(friday, "yyyy/M/d H:m"), "2016/7/1 9:5");
}

TEST(TSVReader, KeepsEmptyCellsAndLines) {
  // CR LF counts as one line end, and so does either character alone. The blank line stays as a
  // row with one empty cell, while the line end at the close of the text adds no row.
  const TSVReader::Grid expected = {{"a", "", "b"}, {""}, {"c"}, {"d"}};
  EXPECT_EQ(TSVReader().readTSV("a\t\tb\r\n\nc\rd\n"), expected);
}

TEST(JsonManager, WrapsABareList) {
  struct Holder {
    std::vector<int> values;
    FIELDS(values)
  };
  // The second argument names the field that takes the list, as if the text were an object with
  // "values" in it. Empty text gives no object at all.
  EXPECT_EQ(JsonManager::ToObject<Holder>("[1,2]", "values")->values, (std::vector<int>{1, 2}));
  EXPECT_FALSE(JsonManager::ToObject<Holder>(""));
}

TEST(SystemInfo, TheBundleVersionSurvivesARestart) {
  engine::Preferences::use(nullptr);
  GameManager::renew();
  EXPECT_EQ(SystemInfo::AssetBundleVersion(), "0");
  // Of the two setters, this one is remembered beyond the run. The other only covers it up until
  // renew(), which plays the part of a restart.
  SystemInfo::setAssetBundleVersion("12");
  SystemInfo::storeAssetBundleVersion("13");
  EXPECT_EQ(SystemInfo::AssetBundleVersion(), "13");
  GameManager::renew();
  EXPECT_EQ(SystemInfo::AssetBundleVersion(), "12") << "13 was for that run only";
}

// Every predicate that screens use, in the states that matter.
TEST(StateManager, AnswersWhetherInputMayAct) {
  using S = StateManager::STATE;
  using M = StateManager::MAPSTATE;
  struct Case {
    S state;
    M map;
    bool dialog;
    // The names of all predicates that must answer yes. They are compared as one text, so they
    // must stand in the order in which ask() is called below.
    const char* yes;
  };
  // The same state can turn round with a dialog: on the plain map it takes away "mapControl",
  // "map" and "gps", leaves "menu" and adds "force".
  const Case cases[] = {
      {S::INIT, M::DEFAULT, true, "mapControl force"},
      {S::INITEVENT, M::DEFAULT, false, "mapControl"},
      {S::MYPAGE, M::DEFAULT, false, "menu"},
      {S::MYPAGE, M::DEFAULT, true, "menu force"},
      {S::MAP, M::DEFAULT, false, "mapControl map gps menu"},
      {S::MAP, M::DEFAULT, true, "menu force"},
      {S::MAP, M::PORTALUI, false, "mapControl map gps"},
      {S::MAP, M::SIDEMENU, false, "gps"},
      {S::MAP, M::EVENT, false, "gps event"},
      {S::MAP, M::EVENT, true, "force"},
      {S::RESULT, M::DEFAULT, false, "mapControl"},
      {S::RESULT, M::EVENT, false, "display"},
      {S::UI, M::DEFAULT, false, "ui menu"},
      {S::UI, M::SIDEMENU, false, "menu"},
  };
  for (const Case& c : cases) {
    // A new object for each case, so nothing is carried over from the one before.
    StateManager state;
    state.state = c.state;
    state.mapState = c.map;
    state.isDialog = c.dialog;
    std::string yes;
    const auto ask = [&](bool answer, const char* name) {
      if (answer) yes += (yes.empty() ? "" : " ") + std::string(name);
    };
    ask(state.isMapControl(), "mapControl");
    ask(state.isMap(), "map");
    ask(state.isGPSControl(), "gps");
    ask(state.isMapEvent(), "event");
    ask(state.isMapDisplayUpdate(), "display");
    ask(state.isUI(), "ui");
    ask(state.canMenuOpen(), "menu");
    ask(state.isForceEvent(), "force");
    EXPECT_EQ(yes, c.yes) << static_cast<int>(c.state) << " " << static_cast<int>(c.map);
  }
}

}  // namespace
