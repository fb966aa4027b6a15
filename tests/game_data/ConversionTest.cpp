/*
 * Runs short setting texts and tab separated tables through the master data converters and checks
 * the records that come out. A setting is read first and then applied to a table, and the result
 * lands in a MasterGameInfo. The fixture owns such a registry. The tests on coupons and on the
 * game's own tables go through MasterConvertManager2 into the registry of the running game
 * instead, so they renew the game before they fill it.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/platform/Resources.h"
#include "game/core/GameManager.h"
#include "game/data/master/MasterConvertManager2.h"
#include "game/data/master/MasterConverter.h"
#include "game/data/master/MasterConverter2.h"

namespace {
using namespace Orvane;

// Converts one table with one setting file, into its own registry.
struct Conversion : testing::Test {
  MasterGameInfo master;

  // A setting that cannot be read is a failure of the test, while a failed conversion is only the
  // returned false. Cases that expect false must therefore still have a readable setting.
  bool convert(const std::string& settingText, const std::string& table) {
    MasterInfo2 setting;
    EXPECT_TRUE(MasterInfo2::read(settingText, setting)) << settingText;
    return MasterConverter2::SetMasterMain(master, setting, table);
  }
};

TEST_F(Conversion, CellsBecomeMembers) {
  // The setting mixes line ends, a wide space, doubled spaces and a remark, and the column other
  // has no rule. The header has eight columns, so a row needs seven tabs even where its last cells
  // are empty.
  ASSERT_TRUE(
      convert("campaign - - - dicCampaignInfo MasterCampaignInfo\r\n"
              "\u3000id campaignId DIC # outermost\n"
              "no gachaId LIST\n"
              "shown displayFlag\nday dayOfWeek\nopen startDate\nclosed_to endDate\nstamp  description\n",
              "id\tno\tshown\tday\topen\tclosed_to\tstamp\tother\n"
              "7\t1\tFALSE\t日曜日\t2016_7_1 25:00:00\t\tx\t\n"
              "8\t1\tno\tsun\t\t2016/7/1 9:00\t\t\n"
              "7\t2\t\t\t\t\t\t\n"
              "7\t3\ttoo short\n"
              "\t4\t1\t\t\t\t\t\n"
              "\n"
              "7\t5\tf\t9\t0\t\t\t"));
  // Key 7 stands in four rows, numbered 1, 2, 3 and 5. Number 3 has three cells instead of eight
  // and drops out, which leaves 1, 2 and 5 at the indices 0 to 2.
  const auto& seventh = master.dicCampaignInfo->at(7);
  ASSERT_EQ(seventh.size(), 3u) << "rows of the wrong width and without a key are left out";
  EXPECT_FALSE(seventh[0].displayFlag);
  EXPECT_EQ(seventh[0].dayOfWeek, DayOfWeek::SUNDAY);
  // Hour 25 of 1 July runs over into one o'clock on 2 July.
  EXPECT_EQ(formatDate(seventh[0].startDate, "yyyyMMdd HH"), "20160702 01");
  EXPECT_EQ(seventh[0].endDate, maximumDate);
  EXPECT_EQ(seventh[1].gachaId, 2) << "in the order of the table";
  EXPECT_EQ(seventh[1].dayOfWeek, DayOfWeek::EVERY);
  EXPECT_EQ(seventh[1].startDate, minimumDate)
      << "a column that names no end of the calendar leaves the default";
  EXPECT_EQ(seventh[2].startDate, minimumDate) << "a bare number is no date";
  const auto& eighth = master.dicCampaignInfo->at(8);
  EXPECT_TRUE(eighth[0].displayFlag) << "any other text is true";
  EXPECT_EQ(master.dicCampaignInfo->begin()->first, 7);
}

TEST_F(Conversion, BaseMembersAndBareValues) {
  ASSERT_TRUE(convert("m - - - dicMonster MonsterInfo\nid id DIC\nrace race\nart objid\nspeed speed\n",
                      "id\trace\tart\tspeed\n101\t3\t9\t1.5\n"));
  const MonsterInfo* monster = master.getMonsterInfo("101");
  ASSERT_TRUE(monster);
  EXPECT_EQ(monster, master.getMonsterInfo(9));
  EXPECT_FLOAT_EQ(monster->speed, 1.5f);
  EXPECT_EQ(monster->levelMax, 10) << "what no column fills keeps its default";
  ASSERT_TRUE(convert("w - - - illigalString string\nword - LIST\n", "no\tword\n1\tばか\n2\tあほ\n"));
  EXPECT_EQ(*master.illigalString, (std::vector<std::string>{"ばか", "あほ"}));
}

TEST_F(Conversion, AFaultLeavesTheOldTable) {
  const std::string setting = "i - - - dicRaceInfo MasterRaceInfo\nid raceID DIC\nname name\n";
  ASSERT_TRUE(convert(setting, "id\tname\n1\tりゅう\n"));
  const MasterRaceInfo* before = master.getRaceInfo(1);
  // The faults in turn: an empty table, key 1 twice, a key that is no number, a missing column, an
  // unknown member, LIST where the table needs a key, no key at all, the wrong record type, one
  // column with two rules, and an unknown table. A doubled key is a fault because this table holds
  // one record a key; the campaigns above collect theirs in a list.
  const std::pair<std::string, const char*> cases[] = {
      {setting, ""},
      {setting, "id\tname\n1\ta\n1\tb\n"},
      {setting, "id\tname\nx\ta\n"},
      {setting, "number\tname\n1\ta\n"},
      {"i - - - dicRaceInfo MasterRaceInfo\nid raceID DIC\nname title\n", "id\tname\n1\ta\n"},
      {"i - - - dicRaceInfo MasterRaceInfo\nid raceID LIST\n", "id\n1\n"},
      {"i - - - dicRaceInfo MasterRaceInfo\nid raceID\n", "id\n1\n"},
      {"i - - - dicRaceInfo ItemInfo\nid raceID DIC\n", "id\n1\n"},
      {"i - - - dicRaceInfo MasterRaceInfo\nid raceID DIC\nid name\n", "id\n1\n"},
      {"i - - - dicNothing MasterRaceInfo\nid raceID DIC\n", "id\n1\n"},
  };
  for (const auto& [rules, table] : cases) EXPECT_FALSE(convert(rules, table)) << rules << table;
  EXPECT_EQ(master.getRaceInfo(1), before);
  ASSERT_TRUE(convert(setting, "id\tname\n1\tドラゴン\n"));
  EXPECT_EQ(master.getRaceInfo(1)->name, "ドラゴン");
  // The pointer owns nothing, so the registry has to keep replaced records alive. If an update
  // freed the old table, this line would read dead memory.
  EXPECT_EQ(before->name, "りゅう") << "whoever held the old record still can";
}

TEST(MasterSettings, WhatIsNoSettingIsLeftOut) {
  MasterInfo2 setting;
  for (const char* text : {"", "a b c d e\nx y", "nouse_a b c d e f\nx y", "a - - - d C"})
    EXPECT_FALSE(MasterInfo2::read(text, setting)) << text;
}

TEST_F(Conversion, ServiceKeysAreSorted) {
  const auto convertKeys = [&](const char* text) {
    MasterConverter::ConvAPIKeyInfoToGM(master, TSVReader().readTSV(text));
  };
  // The row off has flag 0 and is skipped. The row with x under pf ends the reading, so later is
  // lost although it is well formed itself.
  convertKeys(
      "pf\ttype\tkey\tflg\n1\t1\tfirst\t1\n1\t1\tsecond\t1\n1\t1\toff\t0\n2\t1\tno\t1\n0\t0\tmap\t1\n"
      "x\t1\tlate\t1\n1\t1\tlater\t1\n");
  ASSERT_EQ(master.APIKeyInfo->AndroidViewKeys.size(), 2u);
  EXPECT_EQ(master.APIKeyInfo->AndroidViewKeys[0].APIKey, "first");
  EXPECT_EQ(master.APIKeyInfo->iOSMapKeys.size(), 1u);
  // Without the column flg no row can be used, and the old keys go as well, unlike the tables
  // above, where a fault keeps the former content.
  convertKeys("pf\ttype\tkey\n1\t1\tfirst\n");
  EXPECT_TRUE(master.APIKeyInfo->AndroidViewKeys.empty());
}

TEST_F(Conversion, TheFirstTalkIsGroupedByPages) {
  const auto read = [&](const char* text) {
    return MasterConverter::ConvInitScenarioToGM(master, TSVReader().readTSV(text));
  };
  // A has two lines on page 1 and one on page 2; its row for page 3 is too short to count. The odd
  // flags, yes and the empty cell, do not cost their rows.
  ASSERT_TRUE(
      read("scenario_id\tnum\tline\ttext_flg\ttext\n"
           "A\t1\t1\t1\ta\nA\t1\t2\t2\tb\nA\t2\t1\tyes\tc\nA\t3\nB\t1\t1\t\td\n"));
  EXPECT_EQ(master.getInitScenarioCount("A"), 2);
  ASSERT_EQ(master.getInitScenario("A", 1)->size(), 2u);
  EXPECT_TRUE(master.getInitScenario("A", 1)->at(0).is2ndText);
  EXPECT_FALSE(master.getInitScenario("A", 1)->at(1).is2ndText);
  EXPECT_EQ(master.getInitScenarioCount("B"), 1);
  EXPECT_FALSE(read("scenario_id\tnum\ttext\nA\t1\ta\n"));
}

TEST(Notifications, OnlyWholeRowsAreRead) {
  const char* header = "reg_id\tnotify_type\tinterval\tstepcount\tmessage\tsub_message\n";
  const auto read = [](const std::string& text) {
    return MasterConverter::ConvLocatinNotificationToGM(TSVReader().readTSV(text)).size();
  };
  EXPECT_EQ(read(header + std::string("a\t1\t60\t\tm\ts\nb\t1\t60\t\tm\nc\t3\t0\t9\tm\ts\n")), 2u);
  EXPECT_EQ(read(header + std::string("a\t1\t60\t\tm\ts\nb\tx\t60\t\tm\ts\n")), 0u);
  EXPECT_EQ(read("reg_id\tnotify_type\na\t1\n"), 0u);
}

TEST(Coupons, AreItemsAfterEveryUpdate) {
  GameManager::renew();
  const MasterGameInfo& master = game().master;
  MasterConvertManager2::MASTER_INFOS.resize(2);
  MasterInfo2::read("item - - - dicItemInfo ItemInfo\nid itemID DIC\nname itemNamePrintable",
                    MasterConvertManager2::MASTER_INFOS[0]);
  MasterInfo2::read("coupon - - - dicItemCouponInfo MasterItemCouponInfo\nid itemId DIC\nname namePrintable",
                    MasterConvertManager2::MASTER_INFOS[1]);
  MasterConvertManager2::SetByMasterName("coupon", "id\tname\n7\tcoupon\n8\tcoupon\n");
  MasterConvertManager2::SetByMasterName("item", "id\tname\n7\titem\n");
  for (int update = 0; update < 2; ++update) {
    EXPECT_EQ(master.getItemInfo("7")->itemName(), "item");
    ASSERT_TRUE(master.getItemInfo("8")) << update;
    EXPECT_EQ(master.getItemInfo("8")->itemName(), "coupon");
    // The new item table has no 8 of its own, so the coupons must be merged in again after an item
    // update.
    MasterConvertManager2::SetByMasterName("item", "id\tname\n7\titem\n");
  }
  // Filling gaps alone would not do: the 8 of the earlier merge is already there and must still
  // take the new name.
  MasterConvertManager2::SetByMasterName("coupon", "id\tname\n7\trenamed\n8\trenamed\n");
  EXPECT_EQ(master.getItemInfo("7")->itemName(), "item");
  EXPECT_EQ(master.getItemInfo("8")->itemName(), "renamed");
}

// The game's own tables, with the setting files that the game contains.
TEST(OwnTables, AllAreRead) {
  GameManager::renew();
  engine::resources().addFolder(SOURCE_DIR "/content");
  ASSERT_GT(MasterConvertManager2::LoadMasterSettingFromResource(), 50);
  for (const auto& entry : std::filesystem::directory_iterator(SOURCE_DIR "/content/tables")) {
    const std::string name = entry.path().stem().string();
    EXPECT_TRUE(MasterConvertManager2::SetByMasterName(
        name, engine::resources().read("tables/" + name, ".tsv").value()))
        << name;
  }
  // No rule of the game uses the first six tables. The last one is not from the server but built in.
  const std::set<std::string_view> without = {"dicAbilitySkillInfo", "dicEvolution",
                                              "dicReward",           "dicMonpoMPortalThemeItemInfo",
                                              "m_dicRarityInfo",     "m_dicCampaignPortalInfo",
                                              "dicInitScenarioInfo"};
  // EXPECT_NE wants exactly one side to be true, so an empty table that is not listed fails, and
  // so does a listed one that got filled.
  for (const TableBase* table : game().master.tables)
    EXPECT_NE(table->isFilled(), without.contains(table->name)) << table->name;
  GameManager::renew();
}

}  // namespace
