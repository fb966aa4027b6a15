/*
 * Breaks battles off by killing the game or its server, or by making the line answer with errors,
 * and checks that kills, experience and coins are neither lost nor paid twice. A test starts at
 * home, fights, brings on the break and then compares what the game and the server hold. A battle
 * that is not settled lies in BattleSaveManager and comes back after a restart. When the player
 * gives up sending its report, the report moves to KeptReports, so the saved battle is free for
 * the next fight.
 */
#include "game/data/player/PlayerPrefsController.h"
#include "game/net/api/FinishMapBattle.h"
#include "game/ui/navigation/HeaderMenu.h"
#include "game/ui/widgets/UINumber.h"
#include "tests/BadLine.h"
#include "tests/BattleTest.h"
#include "tests/PreparedWorld.h"

// Fights that the game or its server does not live to see the end of, and their reports.

using namespace Orvane;

namespace {

TEST_F(BattleTest, ANestGoesOnAfterAKill) {
  goHome();
  enterNest(11, 3);
  for (int i = 0; i < 4; ++i) defeatEnemy();
  fightRuns();
  // Starts the time stop directly, without a member's skill, so that an effect with time left is
  // part of what must survive.
  battle().activeSkillManager->restore({._Type = SKILL_TYPE::TIME_STOP, ._LifeTime = 3});
  strike();
  player.tapPath("Hud/Escape");
  battle().activeSkillManager->ADDUseSkillQueue({0});
  // The tuple copies its values, so what it returned stays comparable after the battle it was read
  // from is gone. The nest timer is element 6, which std::get<6> relies on below; a new value
  // before it would shift that index.
  const auto state = [] {
    return std::tuple(enemy().info.id, enemy().hp, enemy().maxHp, battle().party().hp, battle().party().maxHP,
                      battle().party().coin, session().nowNestTimer, BattleManager::battleStats().tap_count,
                      battle().activeSkillManager->skillQueue.size(),
                      battle().activeSkillManager->CheckNowUsedTimeStop(),
                      battle().battleDataManager->userDeckMonster.at(0)->nowSkillGage);
  };
  const auto before = state();
  world().pause(true);
  EXPECT_EQ(state(), before) << "saving only reads";

  killAndRestart();
  press("UIButtonOK");
  // Compared before the long wait, because after it the timer has counted down and the time stop
  // has ended.
  EXPECT_EQ(state(), before);
  EXPECT_EQ(textAt("Kills/Number"), "4");
  fightRuns();
  // Keeps this enemy alive during the wait. A fifth kill would break the count of 4 expected in
  // the record.
  enemy().hp = 20000;
  player.wait(120);
  EXPECT_FALSE(battle().activeSkillManager->CheckNowUsedTimeStop()) << "its time has run out";
  EXPECT_LT(session().nowNestTimer, std::get<6>(before));
  player.tapPath("Hud/Escape");
  press("UIButtonOK");
  leaveResult();
  atHome();
  EXPECT_EQ(game().user->monsterNestInfo.getRecordCount(SELECT_LEVEL::EASY, SELECT_TIME::TIME_3MIN), 4);
  expectSamePlayer();
  player.tapPath("Bar/Slot2");
}

// Everything must be restored: the chosen team, the announced skill, and the hit points.
TEST_F(BattleTest, ANestGoesOnWithAllThatItHad) {
  // With 23 experience at level 1, the single defeat further down is enough for the next level.
  PreparedWorld(server).monsters(4).fullTeam().teams(2).sql(
      "UPDATE monsters SET exp = 23, level = 1 WHERE player = ?1");
  goHome();
  game().user->userDeckInfo.selected_deck.monsters_nest = 1;
  enterNest(13, 3);
  fightRuns();
  const int life = battle().party().maxHP;
  enemy().hp = 20000;
  // A full gauge and a tap announce the skill of member 0. The tap is not repeated after the
  // restart, so the place found in places() and the skill counted later come from the saved
  // battle.
  fillGauge(0);
  player.tapPath("Member0/MonsterIcon(Clone)");
  player.wait(20);
  world().pause(true);
  killAndRestart();
  press("UIButtonOK");
  fightRuns();
  EXPECT_EQ(battle().battleDataManager->places(), std::vector{0});
  EXPECT_EQ(battle().party().maxHP, life);
  enemy().attack = 0;  // a fast one could defeat the only member before its skill
  player.waitFor("the skill", [] { return BattleManager::battleStats().askill_count == 1; });

  // Starts from the old maximum. If the level gained did not also fill up the hit points, they
  // would stay at this value, below the new maximum.
  battle().party().hp = life;
  defeatEnemy();
  killAndRestart();
  press("UIButtonOK");
  fightRuns();
  EXPECT_GT(battle().party().maxHP, life) << "a level has been reached";
  EXPECT_EQ(battle().party().hp, battle().party().maxHP);
  player.tapPath("Hud/Escape");
  press("UIButtonOK");
  leaveResult();
}

// A victory must give its experience exactly once, at whatever moment the game is killed.
TEST_F(BattleTest, AVictoryCountsOnceWheneverTheGameDies) {
  PreparedWorld(server).level(30);
  goHome();
  const auto gained = [] { return game().master.getEnemyLevelInfo(game().user->monsterLevel)->playerExp; };
  enum Moment { atTheLastBlow, beforeScoutTime, answerLost };
  for (const Moment moment : {atTheLastBlow, beforeScoutTime, answerLost}) {
    SCOPED_TRACE(moment);
    // Worked out before the battle from the experience left by the round before. All three rounds
    // use the same player, so a victory lost or paid twice shows in its own round.
    const int expected = game().user->exp + gained();
    meet("11000101", moment == beforeScoutTime);
    defeatEnemy();
    if (moment == answerLost) {
      const BattleReport& report = *session().report;
      // No callback is given, so nobody in the game hears the answer and the battle stays saved.
      // After the restart its report goes out again, and the server may then see the same battle
      // twice.
      Net::Api::send<Net::Api::FinishMapBattle>(nullptr, true, report.info, report.stats);
    }
    killAndRestart();
    if (moment == beforeScoutTime) press("UIButtonCancel");
    atHome();
    EXPECT_EQ(game().user->exp, expected);
    EXPECT_FALSE(BattleSaveManager::BattleLoad());
    expectSamePlayer();
  }
}

// With the victory its monster reaches a level that gives a passive skill.
TEST_F(BattleTest, TheReportWaitsForTheServer) {
  PreparedWorld(server).sql("UPDATE monsters SET level = 5, exp = 171 WHERE player = ?1");
  goHome();
  beKnown({"FstRare"});
  // Without retries the failure is told soon. The setting is static and outlives this test, so the
  // old value is put back at the end.
  const int patience = std::exchange(Net::OrvHttpSettings::networkRetryMax, 0);
  meet();
  fightRuns();
  server.kill();
  win();
  // Taken before the first attempt to send. The failed attempt must leave the saved report the
  // same to the letter, as it is what the second attempt needs.
  const std::string report = toJson(*session().report).dump();
  press("UIButtonOK");
  player.wait(60);
  EXPECT_EQ(toJson(BattleSaveManager::BattleLoad().value().report.value()).dump(), report);
  server.start();
  press("UIButtonOK");
  leaveResult();
  Net::OrvHttpSettings::networkRetryMax = patience;
  EXPECT_GT(game().user->exp, 0);
  expectSamePlayer();
}

// The server itself fails while it handles the battle's report.
TEST_F(BattleTest, AFaultOfTheStoreLosesNoVictory) {
  goHome();
  enterNest();
  defeatEnemy();
  fightRuns();
  // A second connection to the server's own database, which waits up to 5000 ms for a lock.
  // Renaming the table makes the server's statements on it fail while the server itself keeps
  // running.
  SQLite::Database store(server.folder / "state", SQLite::OPEN_READWRITE, 5000);
  store.exec("ALTER TABLE battles RENAME TO spoiled");
  player.pressBack();
  press("UIButtonOK");
  // Lets the dialog just answered go away, so that the button found next belongs to the message
  // about the failure.
  player.wait(30);
  appears("UIButtonOK");
  store.exec("ALTER TABLE spoiled RENAME TO battles");
  press("UIButtonOK");
  leaveResult();
  EXPECT_EQ(game().user->monsterNestInfo.getRecordCount(), 1);
  expectSamePlayer();
}

// A report on which the server always fails must delay neither the next battle nor the home scene.
TEST_F(BattleTest, AReportThatFailsEveryTimeWaitsApart) {
  goHome();
  beKnown({"FstRare"});
  BadLine line;
  line.fail("/finish", {.status = 500});
  for (int battles = 1; battles <= 2; ++battles) {
    meet();
    win();
    press("UIButtonOK");
    press("UIButtonCancel");
    leaveResult();
    // Cancel has moved the report: the saved battle is gone and the kept list has grown, to 1
    // after the first battle and 2 after the second.
    EXPECT_FALSE(BattleSaveManager::BattleLoad());
    EXPECT_EQ(KeptReports::load().reports.size(), static_cast<std::size_t>(battles));
  }
  meet();
  win();
  // This third report has not been given up yet, so it is the saved battle, not the kept list,
  // that brings it back after the restart.
  killAndRestart();
  press("UIButtonOK");
  appears("UIButtonCancel");
  player.wait(20);
  shot("battle/report-waits");
  press("UIButtonCancel");
  atHome();
  EXPECT_EQ(game().user->exp, 0);

  line.mend();
  killAndRestart();
  player.waitFor("the reports", [] { return KeptReports::load().reports.empty(); });
  atHome();
  // Two reports given up after their battles and the one from the restart make three victories,
  // each worth at least the experience of level 1.
  EXPECT_GE(game().user->exp, 3 * game().master.getEnemyLevelInfo(1)->playerExp);
  expectSamePlayer();
}

// The transition to the team page has to deliver the kept report first. By the time the footer is
// there, the list is empty and the header already shows the coins that came with the answer.
TEST_F(BattleTest, AKeptReportArrivesBeforeTheTeamCanBeChanged) {
  goHome();
  beKnown({"FstRare"});
  BadLine line;
  line.fail("/finish", {.status = 500});
  meet();
  win();
  press("UIButtonOK");
  press("UIButtonCancel");
  leaveResult();
  line.mend();
  game().setUITransition(MENUTYPE::MONSTERTEAMEDIT);
  appears("UIPageFooter(Clone)");
  EXPECT_TRUE(KeptReports::load().reports.empty()) << "others would get the experience";
  EXPECT_EQ(game().headerMenu->m_haveCoin->text, UINumber::grouped(game().user->money));
}

// The server has counted the victory, and only an error came back.
TEST_F(BattleTest, AReportThatWasGivenUpMayHaveBeenCounted) {
  goHome();
  beKnown({"FstRare"});
  BadLine line;
  // Expects the message of a failed attempt to be open. The line must fail again before OK is
  // pressed, because OK sends the report once more, and only after that second failure does Cancel
  // give it up.
  const auto giveUp = [&] {
    appears("UIButtonOK");
    line.fail("/finish", {.status = 502});
    press("UIButtonOK");
    press("UIButtonCancel");
    leaveResult();
    line.mend();
  };
  meet();
  line.loseNext(502);
  win();
  giveUp();
  EXPECT_GT(game().user->exp, 0);
  expectSamePlayer();

  // Writes an empty list over the one from the first half, so the nest below starts with no older
  // report waiting.
  KeptReports().save();
  enterNest();
  defeatEnemy();
  fightRuns();
  player.tapPath("Hud/Escape");
  appears("UIButtonOK");
  player.wait(20);
  // Concerns just the next call, so it is set directly before the tap that sends the report.
  line.loseNext(502);
  player.tapPath("UIButtonOK");
  player.wait(20);
  giveUp();
  EXPECT_EQ(game().user->monsterNestInfo.getRecordCount(), 1);
  expectSamePlayer();
}

// The server forgets old reports. The game must not send those again, because they would be paid twice.
TEST_F(BattleTest, AKeptReportIsPaidOnceHoweverLateItComes) {
  goHome();
  meet();
  defeatEnemy();
  const BattleReport kept = *session().report;
  const auto coinsAfter = [this](const BattleReport& report) {
    const auto call = ask<Net::Api::FinishMapBattle>(true, report.info, report.stats);
    return call.updated_info.updated_userdata->money;
  };
  int coins = coinsAfter(kept);
  KeptReports::add(kept);
  // Each round sends the kept report again, which must add no coins, and then a new battle, told
  // apart by its start time, which is paid. The first round runs after 0 others, the second after
  // 1. noteAnswer() tells the list of one more answered report, and the loop ends when the list
  // has dropped the old one. So the server must remember a report for as long as the game would
  // still send it.
  for (BattleReport other = kept; !KeptReports::load().reports.empty(); KeptReports::noteAnswer()) {
    EXPECT_EQ(coinsAfter(kept), coins)
        << "after " << other.info.start_time - kept.info.start_time << " others";
    ++other.info.start_time;
    coins = coinsAfter(other);
  }
  leaveResult();
}

// A refusal is final, unlike a broken line. One OK must be enough to leave, and the battle must
// not stay saved, or the next start would bring it up again.
TEST_F(BattleTest, ARefusedReportIsToldOnce) {
  goHome();
  meet();
  game().user->achievement.useSkillCount = 999999;  // more than the server accepts
  win();
  press("UIButtonOK");
  leaveResult();
  EXPECT_FALSE(BattleSaveManager::BattleLoad());
  expectSamePlayer();
}

}  // namespace
