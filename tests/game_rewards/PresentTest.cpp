/*
 * Receives presents one at a time and all at once, and checks both lists of the present box
 * against what the server holds. Each test starts with an empty box, fills it with give() straight
 * in the database, and then opens the page, because the page shows what it read on opening. Some
 * tests change the rows behind the open page or disturb the network, to see that the player is
 * told and can still leave.
 */
#include "game/rewards/PresentMenuManager.h"
#include "tests/PageTest.h"

namespace {

using namespace Orvane;

class PresentTest : public PageTest {
 protected:
  // The arguments fill ?2 to ?5, since ?1 is the player, as in the DELETE below. The current time
  // ?5 is used twice: for the giving and, 86400 seconds later, for the expiry.
  void give(int category, const std::string& item, int count, int times = 1) {
    PreparedWorld prepared(server);
    for (int i = 0; i < times; ++i)
      prepared.sql(
          "INSERT INTO presents VALUES(NULL, ?1, ?2, ?3, ?4, 'おくりものです', ?5, ?5 + 86400, NULL)",
          category, item, count, Util::UnixNow());
  }
  // Begins at home, with an empty present box.
  void SetUp() override {
    goHome();
    PreparedWorld(server).sql("DELETE FROM presents WHERE player = ?1");
  }
  // Goes through onPage(), so each call also checks that the present page is in front. A bare
  // box() serves as just that check.
  PresentMenuManager& box() { return onPage(MENUTYPE::PRESENT).get<PresentMenuManager>(); }
  void receiveFirst() { tap(box().LeftElementParent->children().at(0)->child("Receive")); }
};

TEST_F(PresentTest, OneByOneThenPageByPage) {
  // The box lists the latest gift first: the coins, then the single ticket. Once these two are
  // received, 105 presents remain, which the button below takes as 30, 30, 30 and 15.
  give(12, "301", 1, 105), give(11, "201", 1), give(1, "1", 500);
  openPage(MENUTYPE::PRESENT);
  EXPECT_EQ(box().DicLeftObject.size(), 30u);
  shot("rewards/presents");
  withoutServer([this] { receiveFirst(); });
  answer("<color=#ffc000>コイン×500</color>\nをうけとりました！", "rewards/present-one");
  network.loseNext();
  receiveFirst();
  answer("<color=#ffc000>ガチャチケット</color>をうけとりました！");
  EXPECT_EQ(textOf(*box().RightElementParent->children().at(0), "Name"), "ガチャチケット ×1");
  for (const char* count : {"30件", "30件", "30件", "15件"}) {
    tap(box().object().child("All"));
    // Back is pressed while the receipt is under way. It must neither close the page nor swallow
    // the summary, which is answered next.
    player.pressKey(key::back);
    answer(count);
  }
  EXPECT_FALSE(box().GetAllPresentButton->interactable);
  EXPECT_TRUE(shows("プレゼントはありません"));
  tap("Lists/RightTab");
  // 107 presents were received, but the history shows no more than 100.
  EXPECT_EQ(box().RightElementParent->children().size(), 100u);
  shot("rewards/history");
  EXPECT_EQ(held("301"), 105);
  expectServerAgrees();
  player.pressBack();
  onPage(MENUTYPE::MAINMENU);
}

// Rows leave and enter both lists, with a full history.
TEST_F(PresentTest, ReceiptsLeaveTheTabInFront) {
  // A hundred receipts fill the history to its limit, so that the two received below have to push
  // old rows out.
  give(1, "1", 1, 100);
  ask<Net::Api::ReceivePresent>();
  for (const bool left : {true, false}) {
    give(1, "1", 1, 2);
    openPage(MENUTYPE::PRESENT);
    if (!left) tap("Lists/RightTab");
    player.wait(15);
    tap("All");
    answer("2件");
    EXPECT_EQ(box().LeftFrame->activeSelf(), left);
    EXPECT_EQ(box().RightFrame->activeSelf(), !left);
    EXPECT_EQ(box().DicRightObject.size(), 100u);
    player.pressBack();
    onPage(MENUTYPE::MAINMENU);
  }
}

TEST_F(PresentTest, AllAtOnceTellsWhatBecameOfEach) {
  std::vector<std::string> others;
  for (const auto& [id, monster] : *game().master.dicMonster)
    if (id != "101000010") others.push_back(id);
  // Item 601 is already held 999 times, so one more finds no room.
  PreparedWorld(server).set("max_monsters", 2).item("601", 999);
  give(100, others.at(0), 1), give(100, others.at(1), 1);  // the box has room for one monster
  give(100, "101000010", 1, 2), give(18, "601", 1), give(22, "802", 1), give(2, "2", 5);
  give(1, "1", 500);
  openPage(MENUTYPE::PRESENT);
  // The coins expire only after the page has listed them, so the receipt meets a present that is
  // on view but no longer valid.
  PreparedWorld(server).sql("UPDATE presents SET expire_at = 1 WHERE player = ?1 AND item = '1'");
  shot("rewards/presents-mixed");
  tap("All");
  appears("N_UIMonsterDetail(Clone)");
  player.wait(90);
  shot("rewards/present-monster");
  tap("Extra1");
  answer("モンスター合成・売却", "rewards/present-merged");
  player.wait(10);
  for (const char* line : {"持ちきれず", "期限が切れていたもの", "新規入手モンスター", "合成されたモンスター",
                           "クーポン", "ダイヤ"})
    EXPECT_TRUE(shows(line)) << line;
  // Of eight presents five are received: one new monster, two that are merged, the coupon and the
  // diamonds. The coins have expired, and the second new monster and item 601 do not fit. These
  // last two stay in the box.
  answer("5件", "rewards/present-summary");
  EXPECT_EQ(game().user->userPassiveSkillInfo.dicPassiveSkill.size(), 2u) << "the new monster's counts too";
  EXPECT_EQ(box().DicLeftObject.size(), 2u);
  EXPECT_EQ(box().object().anchoredPosition().x, 0);

  // Nothing has made room meanwhile, so a second try receives nothing and must not drop the two
  // rows.
  tap("All");
  answer("うけとれませんでした");
  EXPECT_EQ(box().DicLeftObject.size(), 2u);
}

TEST_F(PresentTest, WhatCameWithoutAReplyIsThereAndLeavesTheBox) {
  give(1, "1", 1000);
  openPage(MENUTYPE::PRESENT);
  // The server carries out the receipt but the game gets a failure. The list has to be read again,
  // or the row would stay although its coins are already paid.
  network.loseNext(502);
  receiveFirst();
  answer("通信");
  player.waitFor("the list", [this] { return box().DicLeftObject.empty(); });
  expectServerAgrees();
}

TEST_F(PresentTest, FailedReceiptLeavesTheBoxOpenAndFailedListLeadsOut) {
  give(1, "1", 500);
  openPage(MENUTYPE::PRESENT);
  // The row disappears on the server while the page still shows it, which makes the receipt fail.
  PreparedWorld(server).sql("DELETE FROM presents WHERE player = ?1");
  receiveFirst();
  answer("通信");
  box();
  player.pressBack();
  onPage(MENUTYPE::MAINMENU);

  give(1, "1", 500);
  // With the column renamed the server cannot list the presents, so the page does not open and the
  // player stays at home.
  change("ALTER TABLE presents RENAME COLUMN id TO spoiled");
  footer().setTransition(MENUTYPE::PRESENT);
  answer("通信");
  onPage(MENUTYPE::MAINMENU);
}

}  // namespace
