#include "game/actor/ActorDetector.h"
#include "game/gacha/scout/ScoutTimeManager.h"
#include "game/net/api/SaveDeck.h"
#include "tests/BadLine.h"
#include "tests/BattleTest.h"
#include "tests/PreparedWorld.h"

using namespace Orvane;
using State = ScoutTimeManager::ScoutTimeState;

class ScoutTest : public BattleTest {
 protected:
  // An enemy of this temper and rarity, other than the newcomer's own monster.
  static const EnemyInfo& enemyOf(ACTOR_TEMPER temper, int rarity = 1) {
    for (const auto& [id, enemy] : *game().master.dicEnemy)
      if (enemy.pickupType == temper && enemy.rarity == rarity && id != "11000101") return enemy;
    throw std::logic_error("no such enemy");
  }
  static std::string giftFor(const EnemyInfo& enemy) { return UsedGiftInfo(enemy, 0, 0).gift(COMMON).itemID; }
  static int diamonds() { return game().user->userInfo.gamePurchase; }
  static std::size_t owned() { return game().user->userMonsterInfo.monsterDic.size(); }

  void beat(const EnemyInfo& enemy) {
    meet(enemy.id, true);
    win();
  }
  void reach(State state) {
    player.waitFor(
        "a state of scout time",
        [state] {
          const auto* scout = world().findType<ScoutTimeManager>();
          return scout && scout->state() == state && !game().state.isForceEvent();
        },
        900);
    player.wait(2);
  }
  // Presses the button of a dialog and waits until it has gone.
  void closeWith(const char* button) {
    press(button);
    disappears(button);
  }
  void give(const char* gift, int count) {
    for (int i = 0; i < count; ++i) player.tapPath(std::string("Choice/") + gift);
  }
  void resume() {
    killAndRestart();
    closeWith("UIButtonOK");
  }
  // Writes the outcome directly into the offer, because the server would decide it by chance.
  void decide(int result) {
    const std::string kept =
        fmt::format(R"({{"result":{},"pickup_rate":12.5,"escape_rate":40,"used_items":[]}})", result);
    PreparedWorld(server).sql("UPDATE offers SET open = ?2, result = ?3 WHERE player = ?1", int{result == 0},
                              kept);
    session().progress.m_ScoutCallFlag = true;
    BattleSaveManager::BattleSave();
  }
  void finish() {
    leaveResult();
    expectSamePlayer();
  }
};

TEST_F(ScoutTest, AFriendlyEnemyJoinsForGiftsAndWalksAtHome) {
  const EnemyInfo& enemy = enemyOf(ACTOR_TEMPER::GOOD);
  PreparedWorld(server).item(giftFor(enemy), 12).item("499", 1);
  goHome();
  const int before = diamonds();
  beat(enemy);
  appears("Scenes/ScoutAnimationProduction(Clone)/Ending");
  player.wait(34);
  shot("scout/return");
  appears("ScoutTimeObject(Clone)/Reaction");
  player.wait(12);
  shot("scout/chance");
  closeWith("UIButtonOK");
  player.wait(10);
  shot("scout/title");
  reach(State::Selecting);
  EXPECT_THROW(player.tapPath("Choice/Scout"), ScriptFailure) << "not with empty hands";

  give("Common", 3);
  EXPECT_FALSE(world().find("Choice/Price")) << "he has a star";
  give("Star", 1);
  EXPECT_TRUE(world().find("Choice/Price")) << "the next one costs a diamond";
  player.tapPath("Stand/Common/TakeBack");
  player.wait(10);
  shot("scout/gifts");
  EXPECT_EQ(textAt("Choice/Common/Count/Text"), "×10");
  player.tapPath("Choice/Reset");
  EXPECT_EQ(textAt("Meter/Integer"), std::to_string(enemy.pickupRate));
  give("Common", 10);
  EXPECT_EQ(textAt("Meter/Integer") + textAt("Meter/Decimal"), "99.9%");
  EXPECT_NE(textAt("Choice/Common/Count/Text"), "×2") << "no gift is taken that would not help";

  const Vec2 button = ScriptedPlayer::reach(ScriptedPlayer::find("Choice/Scout"));
  player.tapAt(button);
  player.tapAt(button);
  appears("ScoutAnimationProduction(Clone)/Light");
  player.wait(14);
  shot("scout/light");
  appears("ScoutAnimationProduction(Clone)/Reaction");
  player.wait(50);
  shot("scout/heart");
  reach(State::Joined);
  player.wait(8);
  shot("scout/joined");
  player.tapPath("Comment/Next");
  appears("N_UIMonsterDetail(Clone)");
  player.wait(60);
  shot("scout/page");
  player.tapPath("N_UIMonsterDetail(Clone)/UIPageFooter(Clone)/Extra1");
  finish();
  EXPECT_EQ(owned(), 2u);
  EXPECT_EQ(diamonds(), before);

  for (const auto& [key, monster] : game().user->userMonsterInfo.monsterDic)
    if (monster->id == enemy.pickupMonsterID)
      game().user->userDeckInfo.getSelectDeck()->member[1].initMember(*monster);
  ask<Net::Api::SaveDeck>(*game().user);
  killAndRestart();
  atHome();
  player.waitFor("the recruit at home", [&] {
    for (const auto& root : world().roots())
      for (const ActorDetector* view : root->allInChildren<ActorDetector>())
        if (view->actorObject() && view->actor()->id == enemy.pickupMonsterID) return true;
    return false;
  });
}

TEST_F(ScoutTest, AWatchfulOneCostsOneDiamondHoweverOftenTheGameDies) {
  goHome();
  const int before = diamonds();
  beat(enemyOf(ACTOR_TEMPER::BAD, 3));
  reach(State::FriendChange);
  shot("scout/friend-heart");
  resume();
  reach(State::FriendChange);
  player.tapPath("FriendChange/Yes");
  closeWith("UIButtonCancel");
  reach(State::FriendChange);
  player.tapPath("FriendChange/Yes");
  player.wait(20);
  shot("scout/diamond");
  closeWith("UIButtonOK");
  reach(State::Selecting);
  EXPECT_EQ(diamonds(), before - 1);

  resume();
  reach(State::Selecting);
  EXPECT_EQ(diamonds(), before - 1);
  player.pressBack();
  closeWith("UIButtonCancel");
  reach(State::Selecting);
  player.tapPath("Choice/Exit");
  closeWith("UIButtonOK");
  finish();
  EXPECT_EQ(owned(), 1u);
}

TEST_F(ScoutTest, ARefusalGivesANewAttemptAndAFlightEndsIt) {
  goHome();
  beat(enemyOf(ACTOR_TEMPER::GOOD));
  closeWith("UIButtonOK");
  reach(State::Selecting);
  decide(0);
  resume();
  appears("ScoutAnimationProduction(Clone)/Reaction");
  player.wait(48);
  shot("scout/no");
  reach(State::Selecting);
  player.wait(8);
  shot("scout/refused");
  EXPECT_EQ(textAt("Meter/Integer") + textAt("Meter/Decimal"), "12.5%");
  EXPECT_EQ(textAt("Escape/Rate"), "40%");

  // The reply to an offer was lost, so the player makes the offer again.
  decide(-1);
  give("Star", 1);
  player.tapPath("Choice/Scout");
  closeWith("UIButtonOK");
  appears("ScoutAnimationProduction(Clone)/Outcome");
  player.wait(6);
  shot("scout/escape");
  finish();
  EXPECT_EQ(owned(), 1u);
}

TEST_F(ScoutTest, OneThatJoinedWhileTheGameDiedIsShownAndKeptOnce) {
  const EnemyInfo& twin = *game().master.getEnemyInfo("11000101");
  goHome();
  const int before = diamonds();
  beat(twin);
  closeWith("UIButtonOK");
  reach(State::Selecting);
  give("Star", 4);
  player.tapPath("Choice/Scout");
  appears("UIButtonOK");
  player.wait(20);
  shot("scout/stars");
  server.kill();
  closeWith("UIButtonOK");
  player.wait(200);
  server.start();
  appears("ScoutAnimationProduction(Clone)/Light");

  resume();
  appears("SingleGachaReinforce(Clone)");
  player.wait(30);
  shot("scout/composed");
  closeWith("UIButtonOK");
  reach(State::Joined);
  player.tapPath("Comment/Next");
  finish();
  EXPECT_EQ(owned(), 1u);
  EXPECT_EQ(diamonds(), before - 4);
}

// The server only accepts a second offer after a refusal. So the test reopens the offer, as otherwise the gift
// could not be taken twice.
TEST_F(ScoutTest, AnOfferWhoseAnswerIsLostIsPaidOnce) {
  const EnemyInfo& enemy = enemyOf(ACTOR_TEMPER::GOOD);
  PreparedWorld(server).item(giftFor(enemy), 5);
  goHome();
  beat(enemy);
  closeWith("UIButtonOK");
  reach(State::Selecting);
  give("Common", 1);
  const int patience = std::exchange(Net::OrvHttpSettings::networkRetryMax, 0);
  BadLine network;
  network.loseNext();
  player.tapPath("Choice/Scout");
  appears("UIButtonOK");
  Net::OrvHttpSettings::networkRetryMax = patience;
  PreparedWorld(server).sql("UPDATE offers SET open = 1 WHERE player = ?1");
  closeWith("UIButtonOK");
  appears("ScoutAnimationProduction(Clone)/Light");
  EXPECT_EQ(game().user->userItemInfo.find(giftFor(enemy))->value, 4);
  expectSamePlayer();
}

// The server has started the scout and taken its diamond, but the game never hears of it.
TEST_F(ScoutTest, WhoGivesUpWithoutAnAnswerSeesWhatItHasCost) {
  goHome();
  const int before = diamonds();
  beat(enemyOf(ACTOR_TEMPER::BAD, 3));
  reach(State::FriendChange);
  player.tapPath("FriendChange/Yes");
  const int patience = std::exchange(Net::OrvHttpSettings::networkRetryMax, 0);
  BadLine network;
  for (int failures = 0; failures < 2; ++failures) {
    appears("UIButtonOK");
    player.wait(30);
    network.loseNext(502);
    player.tapPath("UIButtonOK");
    player.wait(30);
  }
  closeWith("UIButtonCancel");
  Net::OrvHttpSettings::networkRetryMax = patience;
  finish();
  EXPECT_EQ(diamonds(), before - 1);
}

// A failure of the server must not cost the player a chance, and a lasting failure must not lock the game.
TEST_F(ScoutTest, AFaultOfTheServerIsNoRefusal) {
  const auto closeEach = [this](std::initializer_list<const char*> buttons) {
    for (const char* button : buttons) {
      press(button);
      player.wait(30);
    }
  };
  goHome();
  beat(enemyOf(ACTOR_TEMPER::GOOD));
  BadLine line;
  line.fail("offer", {.status = 500});
  closeEach({"UIButtonOK", "UIButtonOK"});
  appears("UIButtonCancel");
  line.mend();
  closeWith("UIButtonOK");
  reach(State::Selecting);

  line.fail("offer", {.status = 500});
  give("Star", 1);
  player.tapPath("Choice/Scout");
  closeEach({"UIButtonOK", "UIButtonOK", "UIButtonOK", "UIButtonCancel"});
  finish();
}

TEST_F(ScoutTest, WithoutDiamondsThePlayerIsToldAndMayLeave) {
  PreparedWorld(server).diamonds(0);
  goHome();
  beat(enemyOf(ACTOR_TEMPER::BAD, 3));
  reach(State::FriendChange);
  player.tapPath("FriendChange/Yes");
  press("UIButtonOK");
  disappears("ScoutUseDiaDialog(Clone)");
  player.wait(10);
  EXPECT_NO_THROW(ScriptedPlayer::findText("ダイヤが足りません"));
  closeWith("UIButtonOK");
  reach(State::FriendChange);
  const Vec2 no = ScriptedPlayer::reach(ScriptedPlayer::find("FriendChange/No"));
  player.tapAt(no);
  player.tapAt(no);
  finish();
}

TEST_F(ScoutTest, DeclinedOrWithoutItsScenesItEndsInTheResult) {
  goHome();
  beat(enemyOf(ACTOR_TEMPER::GOOD));
  closeWith("UIButtonCancel");
  finish();

  expectedErrors = {"ScoutAnimationProduction"};
  resources().forget("bundle:ui/battle/ScoutAnimationProduction", ".xml");
  beat(enemyOf(ACTOR_TEMPER::GOOD));
  finish();
}

class Gifts : public GameTest {};

TEST_F(Gifts, WhatMayBeAddedAndWhatItCosts) {
  loadContent();
  game().initGame();
  EnemyInfo enemy = *game().master.getEnemyInfo("11000101");
  enemy.pickupRate1 = 2;
  enemy.pickupRate10 = 25;
  enemy.loweringEscapeRate = 10;
  game().user->userItemInfo.addValue(ITEMTYPE::GIFT, "401", 20);
  game().user->userItemInfo.addValue(ITEMTYPE::GIFT, "499", 1);

  UsedGiftInfo many(enemy, 10, 30);
  EXPECT_FALSE(many.GiftADDCheck(RARE)) << "none in stock";
  for (int i = 0; i < 12; ++i) many.ADDUsedItem(COMMON);
  EXPECT_EQ(many.successRate(), 30);
  EXPECT_EQ(many.GetUsedItemDic().size(), 4u);
  EXPECT_EQ(many.GetUsedItemDic().at("401"), 10);

  UsedGiftInfo sure(enemy, 99.8f, 25);
  EXPECT_TRUE(sure.GiftADDCheck(COMMON));
  sure.ADDUsedItem(COMMON);
  EXPECT_FALSE(sure.GiftADDCheck(COMMON));
  int stars = 0;
  for (; sure.GiftADDCheck(CHARISMASTAR); ++stars) sure.ADDUsedItem(CHARISMASTAR);
  EXPECT_EQ(stars, 3) << "as long as they keep it from running away";
  EXPECT_EQ(sure.escapeRate(), 0);
  EXPECT_EQ(sure.getNowUsedDiaCount(), 2);

  game().user->level = 40;
  enemy.rarity = 3;
  const float bonus = game().master.getUserLevelTable(40)->addPicUpRate3;
  EXPECT_GT(bonus, 0);
  EXPECT_EQ(UsedGiftInfo(enemy, 10, 0).successRate(), 10 + bonus);
}
