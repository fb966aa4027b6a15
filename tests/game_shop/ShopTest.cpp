/*
 * Buys and uses things as a player would, in the item shop, the medal shop, the item menu, the
 * stamina dialog and the radar dialog of the map. Each test sets the purse and the belongings on
 * the server before it goes home, because the game loads them from there. Purchases are then made
 * through dialogs while answers get lost, fail or are refused. expectServerAgrees closes many
 * tests, since a purchase must be counted exactly once on both sides. The radar test runs on the
 * map and works with dialogs that lie on top of each other.
 */
#include "engine/ui/ScrollRect.h"
#include "engine/web/PageView.h"
#include "game/base/OrvHttpSettings.h"
#include "game/device/UIWebViewDialog.h"
#include "game/shop/BreakdownDiamond.h"
#include "game/shop/ContentUseMapItem.h"
#include "game/shop/ItemMenuObject.h"
#include "game/shop/ShopContentItem.h"
#include "game/ui/icons/ItemIcon.h"
#include "tests/BadLine.h"
#include "tests/PageTest.h"

namespace {

using namespace Orvane;

class ShopTest : public PageTest {
 protected:
  // Finds a row of the visible list by its name and scrolls to it; null when there is none.
  Object* findRow(const std::string& name) {
    for (ShopContentItem* one : screens().at(0)->allInChildren<ShopContentItem>()) {
      if (one->m_itemName->text != name) continue;
      // A row outside the visible part can't be tapped, so the list is scrolled and given a moment
      // to settle.
      one->object().findInParents<ScrollRect>()->show(one->object());
      player.wait(2);
      return &one->object();
    }
    return nullptr;
  }
  Object& row(const std::string& name) {
    // Waits until the selected page is in front again, because a dialog may still be closing.
    // findRow alone is for tests that expect the row to be missing.
    onPage(footer().selected());
    if (Object* found = findRow(name)) return *found;
    throw ScriptFailure("nothing is offered as " + name);
  }
  void order(const std::string& name) { tap(row(name).child("Buy")); }
  // Drags the slider far to the right, so it stops at whichever limit is the lowest: stock, purse
  // or room.
  void chooseMost() {
    player.wait(10);
    player.dragPath("Number/Slider", {260, 0});
  }
};

TEST_F(ShopTest, BuysUntilStockLimitAndPurseEnd) {
  // The 9997 pieces of item 301 leave room for just two more, up to 9999.
  PreparedWorld(server).coins(4000).item("301", 9997);
  goHome();
  openPage(MENUTYPE::ITEMSHOP);
  EXPECT_TRUE(shows("あと13日"));
  shot("shop/beginner");
  tap("Tabs/Coin");
  tap(row("けいけんのしずく").child("Detail"));
  answer("商品詳細", "shop/detail");

  order("けいけんのしずく");
  // Minus finds nothing below one, so Plus then makes two, and 600 is the price of both. At 300
  // each, the ten bought below cost 3000 of the 4000 coins.
  tap("Number/Minus");
  tap("Number/Plus");
  EXPECT_TRUE(shows("×600"));
  chooseMost();
  // Plus at the upper end must not go beyond the stock; the result below shows ten pieces.
  tap("Number/Plus");
  // The question is answered while the server is away. The purchase has to come through once it is
  // back.
  withoutServer([this] { answer("購入するのね？", "shop/purchase"); });
  answer("けいけんのしずく (0 → 10)", "shop/bought");
  EXPECT_EQ(textOf(row("けいけんのしずく"), "Stock"), "入荷待ち");
  EXPECT_FALSE(row("けいけんのしずく").child("Buy").get<Button>().interactable);
  shot("shop/coins");

  order("けいけんのつぶ");
  // Here the room is the limit: 9997 + 2 = 9999. The next order is refused before a question is
  // asked.
  chooseMost();
  answer("購入するのね？");
  answer("(9997 → 9999)");
  order("けいけんのつぶ");
  answer("もう持ちきれないみたいね", "shop/full");

  order("ヒールジュース");
  answer("購入するのね？", "shop/one");
  answer("を購入しました。");
  order("ヒールジュース");
  // The second juice costs more than the 20 coins that are left.
  answer("コインが足りないみたいよ", "shop/short");
  EXPECT_EQ(textOf(onPage(MENUTYPE::ITEMSHOP), "Coins/Text"), "20");
  expectServerAgrees();

  player.pressBack();
  onPage(MENUTYPE::SHOPMENU);
  nextDay();
  // Makes the account 14 days older. The offer had 13 days left at the start, so the beginners'
  // tab must be gone, while the new day has filled the stock to ten again.
  PreparedWorld(server).sql("UPDATE players SET created_at = created_at - 14 * 86400 WHERE id = ?1");
  EXPECT_FALSE(openPage(MENUTYPE::ITEMSHOP).child("Tabs/Beginner").active()) << "no beginner any more";
  tap("Tabs/Coin");
  EXPECT_EQ(textOf(row("けいけんのしずく"), "Stock"), "10個");
}

TEST_F(ShopTest, SetIsBoughtOnceForAllHaste) {
  goHome();
  openPage(MENUTYPE::ITEMSHOP);
  order("旅のしたくセット");
  player.wait(20);
  // The place is taken beforehand, because the button may be gone after the first tap. The second
  // tap and the back key must then cause no second purchase.
  const Vec2 ok = ScriptedPlayer::reach(ScriptedPlayer::find("UIButtonOK"));
  network.loseNext();
  player.tapAt(ok);
  player.tapAt(ok);
  player.pressKey(key::back);
  answer("ヒールドロップ (5 → 15)\nけいけんのつぶ (0 → 10)\nガチャチケット (1 → 2)", "shop/set");
  onPage(MENUTYPE::ITEMSHOP);
  // The set can be bought once, so its row disappears.
  EXPECT_EQ(findRow("旅のしたくセット"), nullptr);
  EXPECT_EQ(game().user->userInfo.gamePurchase, 70);
  expectServerAgrees();
}

TEST_F(ShopTest, WhatWasBoughtIsThereThoughOnlyAnErrorCameBack) {
  goHome();
  openPage(MENUTYPE::ITEMSHOP);
  order("旅のしたくセット");
  network.loseNext(502);
  answer("購入するのね？");
  answer("通信");
  EXPECT_EQ(textOf(onPage(MENUTYPE::ITEMSHOP), "Diamonds/Text"), "70");
  EXPECT_EQ(findRow("旅のしたくセット"), nullptr) << "there was only one";
  EXPECT_EQ(game().user->userInfo.gamePurchase, 70);
  expectServerAgrees();
}

TEST_F(ShopTest, OffersStayWhenTheyCanNotBeLoadedAnewAfterAFailure) {
  goHome();
  openPage(MENUTYPE::ITEMSHOP);
  BadLine line;
  // Every call to the shop fails until mend, so both the purchase and the reloading of the offers
  // go wrong. The old offers must stay, and one dialog is enough for both failures.
  line.fail("/shop", {.status = 502});
  order("ヒールドロップ×10");
  answer("購入するのね？");
  answer("通信");
  onPage(MENUTYPE::ITEMSHOP);
  player.wait(30);
  EXPECT_FALSE(game().state.isDialog) << "the failure is told once";
  line.mend();
  order("ヒールドロップ×10");
  answer("購入するのね？");
  answer("ヒールドロップ×10</color>\nを購入しました。");
  expectServerAgrees();
}

TEST_F(ShopTest, RefusalsLeaveItOpen) {
  goHome();
  PreparedWorld(server).diamonds(5);  // spent without the game's knowledge
  openPage(MENUTYPE::ITEMSHOP);
  order("旅のしたくセット");
  answer("ダイヤが足りないみたいよ");
  // Changed after the page has loaded. The game still believes in 5 diamonds and asks its
  // question, so this refusal comes from the server and has other words than the one above.
  PreparedWorld(server).diamonds(0);
  order("ヒールドロップ×10");
  answer("購入するのね？");
  answer("ダイヤが足りません");
  tap("DiamondShop");
  onPage(MENUTYPE::SHOP);
  for (const auto& [button, address] : {std::pair("SctLaw", Net::OrvHttpSettings::web_SCTlaw_url()),
                                        {"FsmLaw", Net::OrvHttpSettings::web_FSMlaw_url()}}) {
    tap(button);
    player.wait(20);
    EXPECT_EQ(appears("UIWebViewDialog(Clone)").findInChildren<PageView>()->address(), address);
    tap("UIWebViewDialog(Clone)/window/Yes");
    onPage(MENUTYPE::SHOP);
  }
  player.pressBack();
  onPage(MENUTYPE::SHOPMENU);

  // Without this table the offers can't be loaded. The page opens empty after the notice and can
  // be left as usual.
  spoil("purchases");
  footer().setTransition(MENUTYPE::ITEMSHOP);
  answer("通信");
  EXPECT_TRUE(onPage(MENUTYPE::ITEMSHOP).allInChildren<ShopContentItem>(true).empty());
  player.pressBack();
  onPage(MENUTYPE::SHOPMENU);
}

TEST_F(ShopTest, UnknownBelongingsLeadToTheTitle) {
  goHome();
  openPage(MENUTYPE::ITEMSHOP);
  order("旅のしたくセット");
  answer("購入するのね？");
  // The column may be dropped only when the purchase is through. Otherwise the purchase itself
  // would fail, and not the loading of the belongings after it.
  player.waitFor("the result", [] { return shows("を購入しました。"); });
  change("ALTER TABLE players DROP COLUMN diamonds_charged");
  answer("を購入しました。");
  answer("タイトルに戻ります");
  arriveAt("Title");
}

TEST_F(ShopTest, ProfileTellsPaidDiamondsFromFreeOnes) {
  PreparedWorld(server).diamonds(1200).set("diamonds_charged", 34);
  goHome();
  openPage(MENUTYPE::PROFILE);
  tap("Diamonds");
  const auto& breakdown = appears("diamond_breakdown(Clone)").get<BreakdownDiamond>();
  EXPECT_EQ(breakdown.m_free_Diamond->text, "1,200");
  EXPECT_EQ(breakdown.m_paid_Diamond->text, "34");
  answer("所持内訳", "shop/breakdown");
  onPage(MENUTYPE::PROFILE);
}

TEST_F(ShopTest, MedalsOfAnyOriginCanBeSpent) {
  // The medals come as a present and are received before the game loads the player. Of the 20, the
  // parfait takes 8, so 12 are left, too few for the ticket.
  PreparedWorld(server).sql("INSERT INTO presents VALUES(NULL, ?1, 101, '6', 20, '', 0, 4000000000, NULL)");
  ASSERT_TRUE(ask<Net::Api::ReceivePresent>().success);
  goHome();
  footer().setTransition(MENUTYPE::MEDALSHOP);
  player.wait(30);
  shot("shop/medal-guide");
  // The back key must not get rid of the guide: its button is tapped next.
  player.pressKey(key::back);
  tap("nextbutton");
  order("星空パフェ");
  answer("購入するのね？");
  answer("を購入しました。");
  EXPECT_EQ(textOf(onPage(MENUTYPE::MEDALSHOP), "Medals/Text"), "12");
  order("ガチャチケット");
  answer("商会メダルが足りないみたいよ");
  shot("shop/medals");
  expectServerAgrees();
}

TEST_F(ShopTest, ItemMenuKeepsAPageForEachTab) {
  // Seven of each gift make more than one page of 15.
  for (const auto& [id, item] : *game().master.dicItemInfo)
    if (item.itemCategory == ITEMTYPE::GIFT) PreparedWorld(server).item(id, 7);
  goHome();
  Object& menu = openPage(MENUTYPE::ITEM);
  EXPECT_EQ(textOf(menu, "Page"), "1/1");
  tap("Tabs/Gifts");
  EXPECT_EQ(menu.allInChildren<ItemIcon>().size(), 15u);
  tap(menu.allInChildren<ItemIcon>()[6]->object());
  EXPECT_EQ(textOf(menu, "Card/Detail/Name"), "どんぐり");
  player.wait(6);
  shot("shop/gifts");
  // Turns to the second page, changes to another tab and returns. The page number and the card
  // must be those of the second page again, which is also the last.
  tap(menu.child("Right"));
  tap("Tabs/Items");
  tap("Tabs/Gifts");
  EXPECT_EQ(textOf(menu, "Page"), "2/2");
  EXPECT_EQ(textOf(menu, "Card/Detail/Name"), "カリスマスター");
  EXPECT_FALSE(menu.child("Right").active());
}

TEST_F(ShopTest, FoodBringsStaminaBack) {
  PreparedWorld(server).item("101", 3);
  goHome();
  ItemMenuObject::StaminaRecoveryDialogCreate();
  EXPECT_FALSE(ScriptedPlayer::find("Left/Use").get<Button>().interactable);
  // The meal is eaten once although the answer is lost: of three pieces two remain.
  network.loseNext();
  tap("Right/Use");
  player.waitFor("the result", [] { return shows("まんぷくべんとうを使用して"); });
  EXPECT_EQ(textOf(ScriptedPlayer::find("Dialog_ItemResult(Clone)"), "New"), "100");
  answer("アイテム使用結果", "shop/stamina");
  EXPECT_EQ(held("101"), 2);
  expectServerAgrees();
}

using RadarTest = MapTest;

TEST_F(RadarTest, BringsARareMonsterAndRefusesASecond) {
  PreparedWorld(server).item("601", 2).level(5);
  game().user->setUserStep("FstRare", 3);
  goToMap();
  MapSpawnList& spawns = game().user->mapSpawnList;
  // Starts with no rare monster and 600 still to wait from now, so none appears by itself during
  // the dialogs.
  spawns.isRareSpawn = false, spawns.rareSpawnCoolTime = 600, spawns.rareLastTime = Util::nowInJapan();
  Dialog(UIDialog::MEDIUM).body(Template("Prefabs/UI/MapSideMenu/UseMapItemDialog")).open();
  // Finds the dialog by its text, because several are open at once, and presses the button of just
  // that one.
  const auto confirm = [this](const char* saying) {
    player.wait(15);
    player.tapAt(ScriptedPlayer::reach(
        ScriptedPlayer::findText(saying).findInParents<UIDialog>()->okButton().object()));
    player.wait(15);
  };
  player.wait(15);
  BadLine network;
  for (const int left : {1, 0}) {
    // Set back before each use. The radar changes the waiting time, and without this the second
    // round would be refused like the extra try at the end of the first.
    spawns.rareSpawnCoolTime = 600;
    player.tapText("使う");
    network.loseNext(502);  // the radar is used up in spite of the error
    confirm("レアレーダーを使いますか？");
    confirm("通信");
    confirm("レアレーダーを使用しました。");
    shot("shop/radar-" + std::to_string(left));
    const auto& row = *world().findType<ContentUseMapItem>();
    EXPECT_EQ(row.m_have->text, std::to_string(left));
    EXPECT_EQ(row.m_useButton->interactable, left > 0);
    // With no radar left the button is off, so the refusal can be tried only in the first round.
    if (left == 0) break;
    player.tapText("使う");
    confirm("すでにマップに");
  }
  player.pressBack();
  // Waits up to 900, since the monster comes some time after the radar was used.
  player.waitFor(
      "the rare monster", [&] { return spawns.isRareSpawn; }, 900);
}

}  // namespace
