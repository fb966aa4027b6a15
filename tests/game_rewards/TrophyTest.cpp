/*
 * Sets the player's counters on the server and watches the trophies that follow: the celebration,
 * the rows of both tabs, and the presents paid for them. Counters have to be set before the page
 * is opened, as opening it is what brings new trophies. Further tests let the server fail at two
 * different points and check the ranks in the master table.
 */
#include "game/rewards/UITrophy.h"
#include "tests/PageTest.h"

namespace {

using namespace Orvane;

class TrophyTest : public PageTest {
 protected:
  // Sets the counter instead of adding to it: 12 wins followed by did("win", 50) make 50 wins, not
  // 62.
  void did(const std::string& what, int times) {
    PreparedWorld(server).sql("REPLACE INTO counters VALUES(?1, ?2, ?3)", what, times);
  }
  // The texts of all rows in the visible list.
  static std::vector<std::string> rows() {
    std::vector<std::string> shown;
    // A row with a progress text yields its description and, for example, 0/1. A row without one
    // has been achieved and is marked " new" until its reward is received.
    for (const AchievedItem* row : screens().at(0)->allInChildren<AchievedItem>())
      shown.push_back(row->m_achieveDesc->text + (row->m_progressNum  ? row->m_progressNum->text
                                                  : row->isReceived() ? ""
                                                                      : " new"));
    return shown;
  }
  int presents() { return ask<Net::Api::GetPresentList>(30, 1).total_presents; }
};

TEST_F(TrophyTest, AreCelebratedAndPaidOnce) {
  goHome();
  // The login has already brought presents, so later counts are compared with this number.
  const int bonuses = presents();
  openPage(MENUTYPE::TROPHY);
  EXPECT_EQ(rows().at(0), "はじめの7ステップ その1\nマップのバトルで勝つ0/1");
  shot("rewards/trophies-first");
  tap("Tabs/Achieved");
  EXPECT_TRUE(shows("ここにはトロフィーがありません"));
  player.pressBack();
  onPage(MENUTYPE::MAINMENU);

  // The trophies for beginners come one after the other: the gacha's waits for scouting and strengthening.
  did("win", 12), did("gacha", 1), did("nest_win", 500);
  withoutServer([] { footer().setTransition(MENUTYPE::TROPHY); });
  appears("TrophyProduction(Clone)");
  player.wait(36);
  shot("rewards/trophy-production");
  player.pressKey(key::back);
  answer("トロフィー獲得報酬", "rewards/trophies-new");
  onPage(MENUTYPE::TROPHY);
  EXPECT_EQ(rows().at(0), "はじめの7ステップ その2\nモンスターをスカウトする1/2");
  EXPECT_EQ(game().user->userTrophyInfo.count(false), 5);
  EXPECT_EQ(game().user->userTrophyInfo.count(true), 1);
  tap("Types/Battle/Off");
  // Twelve wins have completed the step of ten, so the open list goes on with the step of fifty.
  EXPECT_EQ(rows().at(0), "マップのバトルで50回勝つ12/50");
  EXPECT_EQ(
      std::ranges::count_if(rows(), [](const auto& row) { return row.starts_with("マップのバトルで"); }), 1)
      << "the later steps of the same kind are hidden";
  shot("rewards/trophies-open");
  tap("Tabs/Achieved");
  EXPECT_EQ(rows().at(0), "マップのバトルで10回勝つ new");
  EXPECT_EQ(textOf(*screens().at(0), "Types/Battle/icon/Text"), "4");
  shot("rewards/trophies-achieved");
  tap("Counts");
  answer("銀のトロフィー", "rewards/trophy-counts");
  tap("All");
  player.wait(20);
  EXPECT_TRUE(world().find("TrophyProduction(Clone)/Silver"));
  answer("プレゼントボックスをひらきますか？", "rewards/trophy-rewards");
  onPage(MENUTYPE::PRESENT);
  EXPECT_EQ(presents(), bonuses + 4);  // the passive skill needs no present

  did("win", 50);
  network.loseNext();
  footer().setTransition(MENUTYPE::TROPHY);
  answer("トロフィー獲得報酬");
  tap("Tabs/Achieved");
  tap("Types/Battle/Off");
  // The trophy just achieved stands before the older one, which has lost its mark because its
  // reward was received.
  EXPECT_EQ(rows().at(0), "マップのバトルで50回勝つ new");
  EXPECT_EQ(rows().at(1), "マップのバトルで10回勝つ");
  shot("rewards/trophies-later");
  // Exactly one present more, although the network failed on the way: a repeated request must not
  // pay again.
  EXPECT_EQ(presents(), bonuses + 5);
}

TEST_F(TrophyTest, FailuresLeadOut) {
  goHome();
  spoil("counters");
  footer().setTransition(MENUTYPE::TROPHY);
  answer("通信");
  onPage(MENUTYPE::MAINMENU);
  mend("counters");

  change("ALTER TABLE players DROP COLUMN diamonds_charged");  // makes reading the player's currency fail
  // Unlike with the spoiled counters, the message here says that the rewards were granted, and the
  // way leads to the title instead of home.
  footer().setTransition(MENUTYPE::TROPHY);
  answer("報酬は正常に付与されています。");
  arriveAt("Title");
}

TEST_F(TrophyTest, GradeOfEachFitsItsRank) {
  for (const auto& [id, trophy] : *game().master.dicTrophyIDInfo) {
    // Ranks above 3 count as 3. Ids below 300 need rank 1, those below 700 rank 2, and the rest 3
    // or more.
    EXPECT_EQ(std::min(trophy.TrophyRank, 3), id < 300 ? 1 : id < 700 ? 2 : 3) << id;
    EXPECT_NE(TrophyReward::of(trophy).name, "") << id;
  }
}

}  // namespace
