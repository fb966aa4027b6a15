#include "game/battle/BattleSave.h"
#include "game/data/player/PlayerPrefsController.h"
#include "tests/HomeTest.h"

// What happens between entering the home scene and its open screen.

namespace {

using namespace Orvane;

TEST_F(HomeTest, OpensAgainAfterALinkInTheNoticesWasFollowed) {
  goHome();
  game().state.isInformationFromTransiton = true;  // the link leaves this value when its page closes late
  game().state.setState(StateManager::STATE::INIT);
  enter("MyPage");
  player.wait(2);
  atHome();
  EXPECT_FALSE(game().state.isInformationFromTransiton);
}

// The map and web pages name a menu before they lead home.
TEST_F(HomeTest, OpensTheMenuThatAnotherSceneAskedFor) {
  using enum MENUTYPE;
  goHome();
  const struct {
    MENUTYPE asked;
    const char* option;
    MENUTYPE opened;
    CreateView::GachaType tab;
  } cases[] = {
      {GACHA, "COIN", GACHA, CreateView::COIN},
      {GACHA, "EVENT", GACHA, CreateView::TICKET},
      {GACHA, "?", GACHA, CreateView::DIAMOND},
      {MEDALSHOP, "", MEDALSHOP, CreateView::DIAMOND},
      {MYPAGE, "", MYPAGE, CreateView::DIAMOND},
      {BOXGACHA, "", MYPAGE, CreateView::DIAMOND},  // can't be opened from here
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(static_cast<int>(one.asked));
    game().CallUIMyPage = {one.asked, one.option, ""};
    game().state.setState(StateManager::STATE::INIT);
    enter("MyPage");
    player.wait(2);
    player.waitFor(
        "the menu", [] { return game().footerMenu && footer().selected() != NONE; }, 900);
    player.wait(20);
    EXPECT_EQ(footer().selected(), one.opened);
    EXPECT_EQ(footer().gachaType, one.tab);
    EXPECT_EQ(screens().size(), one.opened == MYPAGE ? 0u : 1u);
    EXPECT_EQ(game().state.state,
              one.opened == MYPAGE ? StateManager::STATE::MYPAGE : StateManager::STATE::UI);
    EXPECT_FALSE(game().isCallUIMyPage());
  }
}

// The player is offered to resume an interrupted battle. Whatever he answers, he is asked only once.
TEST_F(HomeTest, OffersToGoOnWithABattle) {
  beKnown({"FstMyPage", "FstMap"});
  game().state.isInformation = true;
  using Progress = BattleProgressInfo::BattleProgressState;
  std::function<void()> over;
  AppManager::getInstance().resumeBattle = [&over](std::function<void()> end) { over = std::move(end); };
  const struct {
    Progress progress;
    int nest;
    const char* answer;  // null: no question appears
    bool fights;
  } cases[] = {
      {Progress::BATTLE_START, 12, "UIButtonOK", true},
      {Progress::BATTLE_START, 12, "UIButtonCancel", false},
      {Progress::BATTLE_START, 99, "UIButtonOK", false},  // this nest no longer exists
      {Progress::BATTLE_END, 12, nullptr, false},
  };
  for (const auto& one : cases) {
    BattleSaveData save;
    save.m_battleMode = BATTLEMODE::WAVEBATTLE;
    save.m_nestChallengeLevel = one.nest;
    save.enemyData.enemyID = game().master.dicEnemy->begin()->first;
    save.progressInfo.nowState = one.progress;
    PlayerPrefsController::save("BattleSaveData", save);
    for (const bool offered : {one.answer != nullptr, false}) {
      game().state.setState(StateManager::STATE::INIT);
      enter("MyPage");
      player.wait(2);
      if (offered) {
        appears("UITextMain");
        player.wait(20);
        shot("home/resume");
        player.tapPath(one.answer);
        player.wait(60);
        EXPECT_EQ(static_cast<bool>(over), one.fights);
        EXPECT_EQ(game().state.state == StateManager::STATE::MYPAGE, !one.fights);
        if (over) std::exchange(over, {})();
      }
      atHome();
    }
  }
}

// Without the player's data the home scene can't open. It leads to the title, which asks the server again.
TEST_F(HomeTest, LeadsToTheTitleWhenThePlayerDoesNotCome) {
  const int patience = std::exchange(Net::OrvHttpSettings::networkRetryMax, 0);
  server.kill();
  enter("MyPage");
  arriveAt("MyPage");
  appears("UITextMain");
  player.wait(30);
  player.tapPath("UIButtonOK");
  arriveAt("Title");
  player.wait(60);
  EXPECT_FALSE(game().state.isForceEvent());
  Net::OrvHttpSettings::networkRetryMax = patience;
}

}  // namespace
