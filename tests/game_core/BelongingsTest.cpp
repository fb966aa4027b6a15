/*
 * Checks how the game catches up with the server after a call was carried out but its answer was
 * lost. The tests lose the answer with loseNext() and let "/users" fail as well, so the game
 * cannot simply load the player again. Then they mend the line and watch when the right number of
 * diamonds arrives: with the next screen, at home, or before the failure is told. One test turns
 * the order round and lets an old answer arrive after a newer one.
 */
#include <thread>

#include "game/core/Belongings.h"
#include "game/net/api/FinishMapBattle.h"
#include "game/net/api/LoadUser.h"
#include "game/net/api/ShopCalls.h"
#include "game/net/api/UseItem.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "tests/BadLine.h"
#include "tests/PageTest.h"

namespace {

using BelongingsTest = PageTest;
using Orvane::Net::Api::FinishMapBattle;
using Orvane::Net::Api::LoadUser;
using Orvane::Net::Api::ShopPurchase;

// Holds up the next call until release().
class SlowLine final : public engine::Http {
 public:
  // Takes the place of the current sender. real_ is initialized before this body runs and so still
  // refers to the former sender; read later, it would refer to this object itself.
  SlowLine() { Manager::start(*this, Manager::dispatcher()); }
  void send(engine::HttpRequest request, Done done) override {
    // Puts the former sender back on the first call, so just this one is held and later calls pass
    // it by.
    Manager::start(real_, Manager::dispatcher());
    // The request and its callback are moved into the function and out again when it runs, so it
    // can be called once only. It also uses real_, so this object must still exist then.
    release = [this, request = std::move(request), done = std::move(done)]() mutable {
      real_.send(std::move(request), std::move(done));
    };
  }
  std::function<void()> release;

 private:
  using Manager = Orvane::Net::OrvHttpManager;
  engine::Http& real_ = Manager::sender();
};

// A purchase is carried out, but the line between game and server answers with errors for a while.
TEST_F(BelongingsTest, AreLoadedWithTheNextScreenWhenTheyCouldNotBeLoadedAtOnce) {
  goHome();
  const int diamonds = game().user->userInfo.gamePurchase;
  BadLine line;
  line.fail("/users", {.status = 502});
  // The purchase reaches the server and costs 20 diamonds, but the game sees a 502. As "/users"
  // fails too, it must go on with the old number.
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
  // The line works again before home opens, and no other screen follows, so home itself has to
  // fetch the new number.
  footer().setTransition(MENUTYPE::MYPAGE);
  atHome();
  player.waitFor("the diamonds", [&] { return game().user->userInfo.gamePurchase == diamonds - 20; });
}

// Home or the map loads them in the background. Meanwhile a shop or the next scene loads them too and the player earns
// something, or he does so without either.
TEST_F(BelongingsTest, AreNotReplacedByAnOlderReplyThatComesLate) {
  goHome();
  using Load = std::function<void(std::function<void()> done)>;
  const Load map = [](std::function<void()> done) {
    Orvane::Net::Api::send<LoadUser>([done = std::move(done)](const LoadUser::Response& reply) {
      game().ResponseParse(reply);
      done();
    });
  };
  const Load purchase = [](std::function<void()> done) {
    Orvane::Net::Api::send<ShopPurchase>([done = std::move(done)](const auto&) { done(); }, "1003", 1);
  };
  const Load fight = [](std::function<void()> done) {
    using Request = Orvane::Net::Api::BattleAPIRequestData;
    Orvane::Net::Api::send<FinishMapBattle>([done = std::move(done)](const auto&) { done(); }, true,
                                            Request::BattleInfo(), Request::BattleStats());
  };
  // Each of these ways brings a newer state while the first reload is held up. The 7 stands for
  // something earned after that, and the old answer, let go last, must not overwrite it.
  for (const Load& load : {Load(whenBelongingsKnown), map, purchase, fight}) {
    doubtBelongings();
    // Placed before the reload, so that the reload is the call it holds.
    SlowLine line;
    reloadDoubtedBelongings();
    bool known = false;
    load([&known] { known = true; });
    for (int tries = 0; !known && tries < 9000; ++tries) {  // the player's frames would wait for both replies
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Orvane::Net::OrvHttpManager::dispatcher().run(0);
    }
    ASSERT_TRUE(known);
    game().user->money = 7;
    std::exchange(line.release, nullptr)();
    // Gives the late answer time to arrive; without these frames the check could pass before it
    // had any effect.
    player.wait(5);
    EXPECT_EQ(game().user->money, 7);
  }
}

TEST_F(BelongingsTest, AreKnownBeforeTheFailureIsToldThoughTheErrorsLastForSeconds) {
  goHome();
  const int diamonds = game().user->userInfo.gamePurchase;
  BadLine line;
  line.fail("/users", {.status = 502});
  network.loseNext(502);
  // The purchase counts as processing until the belongings are known, so the diamonds can be
  // compared right after it ends, without another wait.
  const auto purchase = Orvane::Net::Api::send<ShopPurchase>(nullptr, "1003", 1);
  player.wait(200);
  EXPECT_TRUE(purchase->isProcessing());
  EXPECT_TRUE(Connecting_Anim::getInstance()->notice->active()) << "a long wait is explained";
  line.mend();
  player.waitFor("the failure", [&] { return !purchase->isProcessing(); });
  EXPECT_EQ(game().user->userInfo.gamePurchase, diamonds - 20);
}

TEST_F(BelongingsTest, AreLoadedWithoutANoticeWhileThePlayerGoesOn) {
  goHome();
  BadLine line;
  line.fail("/users", {.status = 502});
  network.loseNext(502);
  const auto heal = std::make_shared<Orvane::Net::Api::UseItem>(nullptr, "501", 1);
  // Must come before Request(). It marks a call that nobody waits for, and such a call must not
  // bring up the notice, however long the errors last.
  heal->SetUnawaited();
  heal->Request();
  for (int frame = 0; frame < 300; ++frame, player.wait(1))
    ASSERT_FALSE(Connecting_Anim::getInstance()->notice->active()) << frame;
}

}  // namespace
