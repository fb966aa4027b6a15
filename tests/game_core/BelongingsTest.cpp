#include "game/net/api/ShopCalls.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "tests/BadLine.h"
#include "tests/PageTest.h"

namespace {

using BelongingsTest = PageTest;
using Orvane::Net::Api::ShopPurchase;

// A purchase is carried out, but the line between game and server answers with errors for a while.
TEST_F(BelongingsTest, AreLoadedWithTheNextScreenWhenTheyCouldNotBeLoadedAtOnce) {
  goHome();
  const int diamonds = game().user->userInfo.gamePurchase;
  BadLine line;
  line.fail("/users", {.status = 502});
  network.loseNext(502);
  EXPECT_FALSE(ask<ShopPurchase>("1003", 1).success);
  openPage(MENUTYPE::ITEM);
  EXPECT_EQ(game().user->userInfo.gamePurchase, diamonds) << "the player goes on with what the game knows";
  line.mend();
  player.pressBack();
  onPage(MENUTYPE::MAINMENU);
  EXPECT_EQ(game().user->userInfo.gamePurchase, diamonds - 20);
  expectServerAgrees();
}

TEST_F(BelongingsTest, AreShownAtHomeWithoutAnotherScreen) {
  goHome();
  openPage(MENUTYPE::ITEM);
  const int diamonds = game().user->userInfo.gamePurchase;
  BadLine line;
  line.fail("/users", {.status = 502});
  network.loseNext(502);
  EXPECT_FALSE(ask<ShopPurchase>("1003", 1).success);
  line.mend();
  footer().setTransition(MENUTYPE::MYPAGE);
  atHome();
  player.waitFor("the diamonds", [&] { return game().user->userInfo.gamePurchase == diamonds - 20; });
}

TEST_F(BelongingsTest, AreKnownBeforeTheFailureIsToldThoughTheErrorsLastForSeconds) {
  goHome();
  const int diamonds = game().user->userInfo.gamePurchase;
  BadLine line;
  line.fail("/users", {.status = 502});
  network.loseNext(502);
  const auto purchase = Orvane::Net::Api::send<ShopPurchase>(nullptr, "1003", 1);
  player.wait(200);
  EXPECT_TRUE(purchase->isProcessing());
  EXPECT_TRUE(Connecting_Anim::getInstance()->notice->active()) << "a long wait is explained";
  line.mend();
  player.waitFor("the failure", [&] { return !purchase->isProcessing(); });
  EXPECT_EQ(game().user->userInfo.gamePurchase, diamonds - 20);
}

}  // namespace
