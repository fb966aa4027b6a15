/*
 * Publishes small handmade tables and checks what the lookups of the registry make of them:
 * fallbacks, time windows, names and portal icons. The fixture starts a new game for each test,
 * because several records and static functions look things up in the game's registry rather than
 * in one passed to them. Tests may fix the clock, and the fixture's destructor releases it again.
 * The tests named Records need no tables and check rules of single records.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/fields/Json.h"
#include "engine/platform/Clock.h"
#include "game/base/Random.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/data/DebugInfo.h"
#include "game/data/PortalInfo.h"
#include "game/data/player/UserData.h"
#include "tests/TimeZone.h"

namespace {
using namespace Orvane;

struct Master : testing::Test {
  ~Master() override { engine::Clock::use({}); }
  // The comma makes renew run before game() is asked, so the reference belongs to the new game and
  // not to the one just replaced.
  MasterGameInfo& master = (GameManager::renew(), game().master);
  // The text is wall time in Japan, nine hours ahead of UTC, so nine hours come off before the
  // clock gets it. For example, 2026/1/4 12:00 becomes 03:00 UTC, which is 22:00 on 3 January in
  // the zone EST5.
  static void setNowInJapan(const char* text) {
    const std::int64_t time = (date(text) - std::chrono::hours(9)).time_since_epoch().count();
    engine::Clock::use([time] { return time; });
  }
  static DateTime date(const char* text) {
    DateTime date;
    EXPECT_TRUE(engine::TextForm<DateTime>::parse(date, text));
    return date;
  }
};

TEST_F(Master, BeforeTheFirstUpdateNothingIsThere) {
  EXPECT_EQ(master.getMonsterInfo("1"), nullptr);
  EXPECT_EQ(master.getScenarioCount("tutorial"), 0);
  EXPECT_EQ(master.getActiveSkillMAXLevel(1), 0);
  EXPECT_EQ(master.getPassiveSkillIDFromTrophy(1), 0);
  EXPECT_EQ(master.getGameString("x"), nullptr);
  EXPECT_TRUE(master.getNowCampaignInfo().empty());
}

TEST_F(Master, EncountersFallBackToTheCommonRows) {
  const MasterEnemyTableInfo usual{1, 0, false, 10, 0}, rare{1, 0, true, 11, 0}, single{2, 3, false, 12, 0};
  // Table 1 has common rows under 0 and its own under 3, table 2 only a row under 3. Asking table
  // 1 for 7 thus ends at the rows under 0, where the flag picks group 11, while table 2 has
  // nothing to fall back on. Under 3, table 1 has two rows and neither is flagged, so the last
  // question finds none.
  master.dicEnemyTableInfo.publish({{1, {{0, {usual, rare}}, {3, {usual, usual}}}}, {2, {{3, {single}}}}});
  EXPECT_EQ(master.getEnemyTableInfos(1, 7), master.getEnemyTableInfos(1, 0));
  EXPECT_EQ(master.getEnemyTableInfos(2, 7), nullptr);
  EXPECT_EQ(master.getEnemyTableInfo(1, 7, true)->platoonGroupID, 11);
  EXPECT_EQ(master.getEnemyTableInfo(2, 3, true)->platoonGroupID, 12) << "the only row answers any question";
  EXPECT_EQ(master.getEnemyTableInfo(1, 3, true), nullptr);
}

TEST_F(Master, TrophiesGrantPassiveSkillsOnly) {
  MasterTrophyInfo skilled, other;
  skilled.DropID = 5, other.DropID = 6;
  master.dicTrophyIDInfo.publish({{1, skilled}, {2, other}});
  // Apart from their ids, the rewards differ only in the second value. The trophy leads to its
  // reward through DropID, and the reward with 50 yields 77, the one with 100 yields zero.
  master.dicTrophyRewardInfo.publish({{5, {5, 50, 77, 1}}, {6, {6, 100, 78, 1}}});
  EXPECT_EQ(master.getPassiveSkillIDFromTrophy(1), 77);
  EXPECT_EQ(master.getPassiveSkillIDFromTrophy(2), 0);
}

// Periods follow the server's calendar. On this device, all of these times are on a Friday or a Saturday.
TEST_F(Master, WindowsOpenAndClose) {
  const TimeZone newYork("EST5");
  MasterCampaignInfo sundays, always;
  sundays.campaignId = 1, sundays.dayOfWeek = DayOfWeek::SUNDAY, sundays.endDate = date("2026/1/4 12:00");
  always.campaignId = 2;
  master.dicCampaignInfo.publish({{1, {sundays}}, {2, {always}}});
  MasterBannerInfo banner;
  banner.endDate = sundays.endDate;
  banner.orderNo = 3;
  master.dicBannerInfo.publish({{1, banner}});
  MasterSpecialPortalInfo ended, open;
  ended.endDate = date("2026/1/4 11:59:59");
  open.portalLevel = 2;
  master.dicSpecialPortalInfo.publish({{7, {ended, open}}});
  struct Case {
    const char* now;
    std::size_t campaigns, banners;
    int portalLevel;
  };
  // The cases step over the ends second by second. The campaign is already gone at its end, 12:00,
  // while the banner still shows then and goes one second later. The first portal record gives way
  // to the second exactly at 11:59:59. The last case is a Saturday in Japan, so only the campaign
  // without a day is left.
  for (const Case& c : {Case{"2026/1/4 11:59:58", 2, 1, 0}, Case{"2026/1/4 11:59:59", 2, 1, 2},
                        Case{"2026/1/4 12:00", 1, 1, 2}, Case{"2026/1/4 12:00:01", 1, 0, 2},
                        Case{"2026/1/3 10:00", 1, 1, 0}}) {
    setNowInJapan(c.now);
    EXPECT_EQ(master.getNowCampaignInfo().size(), c.campaigns) << c.now;
    EXPECT_EQ(MasterBannerInfo::createNowList().size(), c.banners) << c.now;
    EXPECT_EQ(MasterSpecialPortalInfo::get(7)->portalLevel, c.portalLevel) << c.now;
  }
  EXPECT_FALSE(MasterMonsterBannerInfo().valid()) << "without an end it never opens";
}

TEST_F(Master, ItemsTakeTheirNamesFromTheMaster) {
  ItemInfo known;
  known.itemID = "5", known.itemNamePrintable = "きずぐすり", known.itemDescription = "なおる";
  master.dicItemInfo.publish({{"5", known}});
  MonsterInfo monster;
  monster.name = "ヒノビル";
  master.dicMonster.publish({{"101", monster}});
  struct Case {
    ITEMTYPE category;
    const char *id, *name;
  };
  // An id the tables lack, like 404, keeps the old name, but the id 0 clears it.
  for (const Case& c : {Case{ITEMTYPE::HEAL, "5", "きずぐすり"}, Case{ITEMTYPE::MONSTER, "101", "ヒノビル"},
                        Case{ITEMTYPE::MONSTER, "404", "old"}, Case{ITEMTYPE::HEAL, "0", ""}}) {
    ItemInfo item;
    item.itemCategory = c.category, item.itemID = c.id, item.itemNamePrintable = "old";
    EXPECT_EQ(item.updateItemName(), c.name);
  }
  EXPECT_FALSE(MasterItemCouponInfo().toItemInfo().dateDispFlag);
}

TEST(Records, SmallRules) {
  MasterActiveSkillInfo skill;
  skill.m_stateList[0].m_skillEffectID = skill.m_stateList[2].m_skillEffectID = 9;
  EXPECT_EQ(skill.getCountSkillEffect(), 2);
  EXPECT_FALSE(skill.isSkillEffect(1));
  EXPECT_TRUE(skill.isSkillEffect(2));
  EXPECT_EQ(skill.getSkillEffectState(3), nullptr);

  MasterEnemyLevelInfo enemy;
  EXPECT_EQ(enemy.getRnadMoney(), 0);
  // The bounds are the wrong way round, and the draw must still cover 3 to 5 with both ends. At
  // even odds, 200 draws miss one of the three values with a chance too small to matter.
  enemy.moneyMin = 5, enemy.moneyMax = 3;
  std::set<int> drawn;
  for (int i = 0; i < 200; ++i) drawn.insert(enemy.getRnadMoney());
  EXPECT_EQ(drawn, (std::set<int>{3, 4, 5}));

  MonsterInfo monster;
  monster.attack = 550, monster.speed = 1.5f;
  EXPECT_FLOAT_EQ(monster.getDPS(), 27.5f);
  EXPECT_TRUE(monster.isIDError());
  monster.uniqueID = std::int64_t(1) << 31;
  EXPECT_FALSE(monster.isIDError()) << "all 64 bits count";
  GachaInfo gacha;
  EXPECT_EQ(Util::DTtoUT(gacha.start_date), 0);
  engine::fromJson(engine::Json::parse(R"({"gacha_id":4,"end_date_long":1700000000})"), gacha);
  EXPECT_EQ(Util::DTtoUT(gacha.end_date), 1700000000);
}

TEST(Records, TellThemselvesInOneLine) {
  MasterActiveSkillInfo skill;
  skill.skillID = 101, skill.name = "ひだね", skill.gagePoint = 14, skill.m_stateList[1] = {205, 3, 0.4f};
  EXPECT_EQ(debugInfo(skill), "-> 101 : ひだね : 0 : 205 : 0 :  obj: 0 : 3 : 0 : 0 : 14 :  : ");
  EXPECT_EQ(debugInfo(MasterHealInfo{ITEMTYPE::HEAL, "501", 30}), "-> HEAL : 501 : 30 : ");
  EXPECT_EQ(debugInfo(MasterHealInfo{static_cast<ITEMTYPE>(3), "501", 30}), "-> 3 : 501 : 30 : ");
  PlayerInfo player;
  player.direction = 3;
  EXPECT_EQ(debugInfo(player), "-> 3 : ");
  EXPECT_EQ(NestInfoLog({.nestId = 11, .clearNum = 4}),
            "NestInfoLog -> 11 : 4 : 0 : 0 : 0 : 0 : 0 : 0 : 0 : 0");
  MasterAPIKeyInfo keys;
  // The line shows how many keys a list has, here 1, and not their text, so that a key does not
  // end up in a log.
  keys.AndroidMapKeys.push_back({"a secret"});
  EXPECT_EQ(debugInfo(keys), "-> 0 : 1 : 0 : 0 : ");
}

TEST(Records, ProfilesAreFoundByTheirUser) {
  using Net::Api::UserData;
  const auto found =
      UserData::getUserProfileDic({{.user_id = 7, .name = "ハル"}, {.user_id = 7, .name = "ナツ"}});
  ASSERT_EQ(found.size(), 1u);
  EXPECT_EQ(found.at(7).name, "ハル");
}

TEST_F(Master, APortalShowsItsIconOrItsTheme) {
  // Record 0 has to exist, as it is the last resort. The order is the icon object, then the icon,
  // then the theme, then 0: object 99 is unknown and gives way to icon 12, and theme 77 without
  // any icon ends at 0.
  master.dicPortalObject.publish({{0, {.id = 0}}, {5, {.id = 5}}, {12, {.id = 12}}});
  MasterSpecialPortalInfo special;
  special.portalId = 100000001, special.themeId = 5, special.latitude = 35.5;
  PortalInfo portal = special.toPortalInfo();
  EXPECT_EQ(portal.id, 100000001);
  EXPECT_EQ(portal.m_mapLat, 35.5);
  EXPECT_EQ(MasterGameInfo::getPortalObjectFromPortalInfo(&portal)->id, 5);
  portal.portal_icon_id(12);
  EXPECT_EQ(portal.icon_obj_info()->id, 12);
  portal.icon_obj_id(99);
  EXPECT_EQ(portal.icon_obj_info()->id, 12) << "what the tables lack gives way to the icon";
  portal = PortalInfo();
  portal.theme_id(77);
  EXPECT_EQ(portal.icon_obj_info()->id, 0);
  EXPECT_EQ(MasterGameInfo::getPortalObjectFromPortalInfo(nullptr), nullptr);
}

}  // namespace
