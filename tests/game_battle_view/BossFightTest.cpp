/*
 * Plays whole boss fights in the running game against a test server. The scripted player taps and
 * types, while ask() sends requests directly in the name of some account, so a test can be both
 * sides of a fight and compare what the game shows with what the server holds. Most tests go home,
 * summon or join a boss, wait until the fight runs, bring about a fall, a victory or a bad
 * connection, and then leave. The tests share the server and the current boss through their
 * fixture, and change the database or the line where waiting for a case would take too long.
 */
#include <random>

#include "game/battle_view/boss/PortalBattleManager.h"
#include "game/battle_view/boss/PortalBossChatObject.h"
#include "game/battle_view/boss/PortalBossConnection.h"
#include "game/battle_view/effects/BarrierSkillEffect.h"
#include "game/battle_view/effects/BattleEffectManager.h"
#include "game/net/api/GetPortalBattleRewards.h"
#include "game/net/api/GetPortalBossList.h"
#include "game/portal/boss/BossEntry.h"
#include "tests/BadLine.h"
#include "tests/BossTest.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

namespace {

// Searches the text on the screen, not the log behind it. A battle has to exist, as the instance
// is used without a check.
bool logHas(const char* words) {
  return MapBattleManager::getInstance()->portalManager->chat->_BattleLogText->text.find(words) !=
         std::string::npos;
}
// The boss number is passed by value, so the coroutine keeps its own copy across its waits.
Step<> enterAgain(std::int64_t boss) { co_await BossEntry::join(boss, "ポータルバトル"); }
int codeOf(const OrvApiBase::APIResponseBase& reply) { return static_cast<int>(reply.errorcode); }

TEST_F(BossTest, GrowsWithItsPortal) {
  PreparedWorld(server).set("portal_access_level", 4);
  goHome();
  const auto summoned = summonAs(Stats::token, 4);
  EXPECT_EQ(summoned.boss_info.boss_level, 19);
  // The tests that leave the portal's level alone see a first price of 100.
  EXPECT_EQ(summoned.boss_stat.retry_cost, 400);
}

// The player taps three times a second, heals in danger, and pays for a retry when he is defeated anyway.
TEST_F(BossTest, FallsToABeginnerAndTheServersOwnPlayers) {
  goHome();
  summon();
  player.wait(35);
  shot("boss/summon");
  player.wait(65);
  shot("boss/arrival");
  fightRuns();
  EXPECT_EQ(enemy().maxHp, session().portalProgressInfo->info.max_hp);
  const double start = world().time();
  // The limit of 1000 turns, 8000 frames of waiting, lets a fight that cannot be won fail the
  // checks below instead of running forever.
  for (int tap = 0; battle().endPattern != EndPattern::WIN && tap < 1000; ++tap, player.wait(8)) {
    if (battle().endPattern == EndPattern::Lose) {
      // The others fight on while he lies there and may win during this wait. The offer is then
      // gone and tapping it would throw, so the state is read again.
      player.wait(30);
      if (battle().endPattern == EndPattern::Lose) player.tapPath("Offer/Window/Retry");
    } else if (isFighting() && battle().party().hp < 70 && battle().party().getNowItemValue() > 0) {
      player.tapPath("Hud/Heal");
    } else {
      strike();
    }
    if (tap == 45) shot("boss/fight");
  }
  // The fight has to last between 120 and 240 seconds.
  EXPECT_NEAR(world().time() - start, 180, 60);
  EXPECT_TRUE(logHas("救援に駆けつけました！") && logHas("さん: ") && logHas("離脱しました！"));
  player.waitFor("the result", [] { return game().state.state == StateManager::STATE::RESULT; });
  player.wait(150);
  shot("boss/rewards");
  reachEndPanel();
  player.tapPath("End/Window/Thanks");
  player.wait(100);
  shot("boss/end");
  EXPECT_TRUE(logHas("(あなた) ありがとう！！"));
  leaveFight();
  // The sum covers both outcomes: more experience at level 1, or a new level whose experience may
  // have begun at 0 again.
  EXPECT_GT(game().user->portalAccessLevelExp + game().user->portalAccessLevel, 1);
}

TEST_F(BossTest, TwoPlayersSeeEachOther) {
  goHome();
  const Account other = signUp("<b>ハル"), stranger = signUp("よそもの");
  summon();
  sendNeighboursAway();
  fightRuns();
  {
    // The first call for help fails on the server. The button has to stay usable, since the same
    // tap must work once the line is whole again. After the call that succeeds it can no longer be
    // tapped.
    BadLine line;
    line.fail("/callhelp", {.status = 500});
    player.tapPath("Overlay/Help");
    press("UIButtonOK");
    player.wait(20);
  }
  player.tapPath("Overlay/Help");
  press("UIButtonOK");
  player.waitFor("the call", [] { return logHas("人に救援を頼んだ！"); });
  sendNeighboursAway();
  EXPECT_THROW(player.tapPath("Overlay/Help"), ScriptFailure);
  EXPECT_EQ(ask<GetPortalBossList>(other).battle_bosslist.size(), 1u);
  // This request is also what lets the other account into the fight. The stranger does not make
  // it, so his message and his blow are refused below.
  EXPECT_EQ(ask<CheckPortalBattleEntry>(other, boss).boss_detail.boss_stat.challenged_count, 1);
  EXPECT_FALSE(ask<PortalBattleSendMessage>(stranger, boss, "spam", 0).success);
  EXPECT_FALSE(ask<AttackPortalBattle>(stranger, boss, 100, 0, 0).success);
  // The sender is in the fight, so it is the length of 101 characters that is refused.
  EXPECT_FALSE(ask<PortalBattleSendMessage>(other, boss, std::string(101, 'x'), 0).success);

  // The other player's hit and message arrive here.
  const int life = enemy().hp;
  // The line break is meant to fake a second line that seems to be the player's own. The log has
  // to turn it into a space and show the markup as plain text.
  ask<PortalBattleSendMessage>(other, boss, "<size=99>よろしく\n(あなた) にせ", 0);
  ask<AttackPortalBattle>(other, boss, 3000, 0, 3000);
  player.waitFor(
      "his blow", [life] { return enemy().hp <= life - 3000; }, 6 * 30);
  EXPECT_TRUE(logHas("<b>ハルさん: <size=99>よろしく (あなた) にせ"));
  EXPECT_EQ(textAt("HelperUserIcon(Clone)/Name"), "<b>ハル");

  player.tapPath("Overlay/PhraseButton");
  shot("boss/phrases");
  player.tapText("ナイス！");
  player.tapPath("Overlay/Input");
  player.type("やっぱりやめた");
  // The back key drops the typed words, while enter sends them. Had the first text been sent, the
  // count of lines further down would be off.
  player.pressKey(key::back);
  player.tapPath("Overlay/Input");
  player.type("こんにちは");
  player.pressKey(key::enter);
  player.wait(30);
  shot("boss/chat");
  player.tapPath("Overlay/LogButton");
  shot("boss/log");
  player.pressBack();

  // Each retry costs the price that is shown, and the next one costs more.
  for (const int cost : {100, 200}) {
    // The reply is not used. The request lets the server hear from the other player, as those who
    // stay silent are dropped from a fight.
    ask<GetPortalBattleStat>(other, boss, 0);
    const int coins = game().user->money;
    battle().UserDamageADD(100000);
    player.wait(100);
    shot("boss/retry");
    EXPECT_EQ(textAt("Price/Cost"), "×" + std::to_string(cost));
    // The boss's life is read from the server before and after a blow by the fallen player. It
    // must stay the same until the retry is paid, and must sink afterwards.
    const int left = ask<GetPortalBattleStat>(other, boss, 0).boss_stat.remain_hp;
    ask<AttackPortalBattle>(Stats::token, boss, 100, 0, 0);
    EXPECT_EQ(ask<GetPortalBattleStat>(other, boss, 0).boss_stat.remain_hp, left) << "not before he has paid";
    player.tapPath("Offer/Window/Retry");
    fightRuns();
    ask<AttackPortalBattle>(Stats::token, boss, 100, 0, 0);
    EXPECT_LT(ask<GetPortalBattleStat>(other, boss, 0).boss_stat.remain_hp, left);
    EXPECT_EQ(game().user->money, coins - cost);
    EXPECT_EQ(battle().party().hp, battle().party().maxHP);
  }
  // Four line breaks separate five lines, so a message that was shown both as an echo and as the
  // server's copy would be noticed here.
  EXPECT_EQ(std::ranges::count(battle().portalManager->chat->_BattleLogText->text, '\n'), 4)
      << "each line once";

  battle().EnemyDamageADD(enemy().hp, true);
  reachEndPanel();
  std::string seen;
  for (const auto& log : ask<GetPortalBattleStat>(other, boss, 0).battle_logs)
    seen += PortalBossBattleLog_Manager::makeLogMessage(log, "ボス").second + "\n";
  for (const char* line :
       {"さん: ナイス！", "さん: こんにちは", "ダメージをあたえた", "さんがボスを倒した！！！"})
    EXPECT_NE(seen.find(line), std::string::npos) << line;
  EXPECT_TRUE(ask<GetPortalBattleRewards>(other, boss).hasRewards());
  // A second request for rewards succeeds but brings nothing. The other has just had his, the
  // player got them with his result, and the stranger did not take part.
  for (const Account& who : {other, stranger, Stats::token}) {
    const auto again = ask<GetPortalBattleRewards>(who, boss);
    EXPECT_TRUE(again.success && !again.hasRewards());
  }
  leaveFight();
}

// The player answers a call for help, is defeated, pays to return, and sees the finder defeat the boss.
TEST_F(BossTest, AnotherPlayerFinishesIt) {
  goHome();
  const Account finder = strangerCallsForHelp();
  footer().setTransition(MENUTYPE::RELIEFMENU);
  press("Live/Fight");
  fightRuns();
  EXPECT_THROW(player.tapPath("Overlay/Help"), ScriptFailure) << "only the finder calls";
  player.wait(150);
  // The game ends here without telling the server that he leaves, so the server has to drop him
  // for his silence.
  killAndRestart();
  atHome();
  player.wait(20 * 30);
  EXPECT_EQ(ask<GetPortalBattleStat>(finder, boss, 0).boss_stat.battlers.size(), 1u)
      << "the silent one has left";

  join();
  appears("Offer/Window/Retry");
  EXPECT_LT(enemy().hp, enemy().maxHp);
  // This opens the question whether he wants to flee. It stays unanswered, so that the last blow
  // arrives while the dialog is open.
  player.tapPath("Overlay/Escape");
  ask<AttackPortalBattle>(finder, boss, 1'000'000, 0, 0);
  player.waitFor("the last blow", [] { return battle().endPattern == EndPattern::WIN; });
  EXPECT_TRUE(world().find("HelperUserIcon(Clone)"));
  reachEndPanel();
  EXPECT_FALSE(game().state.isDialog) << "the question about fleeing has gone";
  EXPECT_FALSE(ask<GetPortalBattleRewards>(Stats::token, boss).hasRewards()) << "he has had them";
  leaveFight();
  EXPECT_GT(game().user->portalAccessLevelExp + game().user->portalAccessLevel, 1);
}

// The reply is lost. The coins that are left tell that the retry is paid for.
TEST_F(BossTest, ARetryIsPaidOnceAlsoWhenItsAnswerIsLost) {
  goHome();
  summon();
  fightRuns();
  const int coins = game().user->money;
  battle().UserDamageADD(100000);
  appears("Offer/Window/Retry");
  // The offer is visible but does not take taps yet. After 100 more frames the same tap works.
  player.wait(15);
  EXPECT_THROW(player.tapPath("Offer/Window/Retry"), ScriptFailure) << "a tap at the boss must not pay";
  player.wait(100);
  // Without repeated attempts the lost reply reaches the code of the retry itself, which must then
  // find out from the coins whether it was paid. The old number is put back afterwards.
  const int patience = std::exchange(Net::OrvHttpSettings::networkRetryMax, 0);
  BadLine network;
  network.loseNext();
  player.tapPath("Offer/Window/Retry");
  fightRuns();
  Net::OrvHttpSettings::networkRetryMax = patience;
  player.wait(10);
  EXPECT_EQ(game().user->money, coins - 100);
  expectSamePlayer();

  // The server does not hear of the next fall, so it takes nothing for the retry.
  BadLine line;
  line.fail("/finish", {.status = 500});
  battle().UserDamageADD(100000);
  appears("Offer/Window/Retry");
  // The report of the fall fails during this time. The line is mended before the tap, so that the
  // retry itself gets through.
  player.wait(100);
  line.mend();
  player.tapPath("Offer/Window/Retry");
  fightRuns();
  expectSamePlayer();
}

TEST_F(BossTest, MayFallDuringItsEntry) {
  goHome();
  const Account finder = strangerCallsForHelp();
  join();
  // Waits for the boss to stand there, but not for the fight to run, so the deadly blow falls into
  // the entry.
  player.waitFor("the boss",
                 [] { return MapBattleManager::getInstance() && battle().battleEnemy->actorObject(); });
  ask<AttackPortalBattle>(finder, boss, 1'000'000, 0, 0);
  reachEndPanel();
  EXPECT_EQ(battle().endPattern, EndPattern::WIN);
  leaveFight();
}

TEST_F(BossTest, AMissedVictoryOfTheOthersIsSeenAtOnce) {
  PreparedWorld(server).coins(300);
  goHome();
  const Account finder = strangerCallsForHelp();
  join();
  fightRuns();
  battle().UserDamageADD(100000);
  appears("Offer/Window/Retry");
  BadLine line;
  line.fail("/stat");
  // The game hears of none of these blows until the line is mended. Replayed six frames apart, the
  // pace that the log's own test expects for blows of one moment, thirty would take 30 * 6 = 180
  // frames, the whole limit below. The victory must therefore not wait for them.
  for (int blow = 0; blow < 30; ++blow) ask<AttackPortalBattle>(finder, boss, 1, 0, 1);
  ask<AttackPortalBattle>(finder, boss, 1'000'000, 0, 0);
  line.mend();
  player.tapPath("Offer/Window/Retry");
  player.waitFor(
      "the last blow", [] { return battle().endPattern == EndPattern::WIN; }, 6 * 30);
  EXPECT_FALSE(game().state.isDialog) << "nothing has failed";
  reachEndPanel();
  leaveFight();
}

TEST_F(BossTest, TimeRunsOut) {
  goHome();
  summonAs(Stats::token);
  ask<AttackPortalBattle>(Stats::token, boss, 1, 0, 1);  // so that coming back has its price
  // The fight now ends twenty seconds after its start, whatever time it was given at first.
  PreparedWorld(server).sql("UPDATE fights SET end_at = start_at + 20 WHERE finder = ?1");
  join();
  appears("Offer/Window/Retry");
  ends(900);
  EXPECT_EQ(battle().endPattern, EndPattern::TimeUp);
  reachEndPanel();
  // The offer was still open when the time ran out, and must not remain over the result.
  EXPECT_FALSE(ScriptedPlayer::find("ChallengeAgain").child("Offer").active());
  EXPECT_EQ(textAt("End/Window/Words"), "ボスは逃げてしまった…");
  battle().EnemyDamageADD(enemy().hp, false);  // a hit that was still on its way
  player.wait(150);
  leaveFight();
}

TEST_F(BossTest, AFallenPlayerWithoutCoinsLeaves) {
  // One coin less than the first retry costs.
  PreparedWorld(server).coins(99);
  goHome();
  summon();
  fightRuns();
  // Reading the sum also empties it. This call clears what has gathered so far, so that the 0
  // below speaks for the next blow alone.
  session().portalProgressInfo->getNowAddDamage();
  battle().EnemyDamageADD(500, false);
  EXPECT_EQ(session().portalProgressInfo->getNowAddDamage(), 0) << "the server knows the others' blows";
  // The second argument marks a blow as the player's own, which has to be sent. He falls right
  // after it, and is_attacked below tells that it still reached the server.
  battle().EnemyDamageADD(500, true);
  battle().activeSkillManager->barrierSkillData = {30, 30};
  battle().effectManager->SetBarrierSkillCreate();
  battle().effectManager->BarrierEffect_START(2);
  battle().UserDamageADD(100000);
  EXPECT_EQ(world().findType<BarrierSkillEffect>()->_Effect1->current(), "battle_shield_broken");
  player.wait(40);
  EXPECT_THROW(player.tapPath("Offer/Window/Retry"), ScriptFailure);
  leaveFight("Overlay/Escape");
  const auto stat = ask<GetPortalBattleStat>(Stats::token, boss, 0).boss_stat;
  EXPECT_TRUE(stat.is_attacked);
  EXPECT_EQ(std::ranges::count(stat.battlers, Stats::userid, &UserData::UserProfilData::user_id), 0);
  EXPECT_EQ(codeOf(ask<CheckPortalBattleEntry>(Stats::token, boss)), 30107);
}

TEST_F(BossTest, AKillThatTheServerMissedIsMadeGood) {
  goHome();
  summon();
  sendNeighboursAway();
  fightRuns();
  player.tapPath("Overlay/Input");
  player.type("まだとちゅう");
  // A blow that is not his own is not sent, so the server still believes the boss alive while the
  // game sees it defeated. The game has to settle this before the result.
  battle().EnemyDamageADD(enemy().hp, false);
  reachEndPanel();
  EXPECT_TRUE(session().portalProgressInfo->stat.defeated);
  EXPECT_FALSE(logHas("まだとちゅう")) << "the result has taken the keyboard";
  leaveFight();
}

TEST_F(BossTest, AWinnerWhoHearsNothingOfTheServerMayLeave) {
  goHome();
  summon();
  fightRuns();
  // The server then ignores all hits.
  PreparedWorld(server).sql("UPDATE fighters SET seen_at = 0, present = 0 WHERE player = ?1");
  // The victory exists in the game alone, since the server no longer counts him as present. After
  // at most 900 frames the log must tell him that he may go.
  win();
  player.waitFor(
      "the hint", [] { return logHas("先に退出もできます"); }, 30 * 30);
  player.wait(20);
  shot("boss/no-outcome");
  leaveFight("Overlay/Escape");
}

// The line fails once while the player falls or flees, or shortly before. What he struck is sent again, and has to
// arrive first.
TEST_F(BossTest, ABadMomentOfTheLineCostsNoBlow) {
  // The two retries below cost 100 and 200, so this is just enough.
  PreparedWorld(server).coins(300);
  goHome();
  summon();
  sendNeighboursAway();
  // Asks the server, because the life shown in the game has already sunk before a blow is sent.
  const auto life = [this] { return ask<GetPortalBattleStat>(Stats::token, boss, 0).boss_stat.remain_hp; };
  // With lastFails, one blow of 7 fails together with the end of the stay. Without it, a first
  // blow fails, the line recovers, and a second is struck just before the end, so 14 must arrive.
  // The boss may lose more than that, but not less.
  const auto blowsArrive = [&](bool lastFails, const std::function<void()>& end) {
    fightRuns();
    const int before = life();
    BadLine line;
    line.fail("/attack");
    battle().EnemyDamageADD(7, true);
    if (!lastFails) {
      battle().portalManager->connection->FiringAttackSend();
      player.wait(5);
      line.mend();
      battle().EnemyDamageADD(7, true);
    }
    end();
    player.wait(5);
    line.mend();
    player.wait(200);
    EXPECT_LE(life(), before - (lastFails ? 7 : 14));
  };
  for (const bool lastFails : {true, false}) {
    blowsArrive(lastFails, [] { battle().UserDamageADD(100000); });
    player.tapPath("Offer/Window/Retry");
  }
  blowsArrive(true, [this] {
    player.tapPath("Overlay/Escape");
    press("UIButtonOK");
  });
  leaveResult();
}

// The player fled while the connection was down, and the server gets the call late.
TEST_F(BossTest, AnOldLeaveDoesNotEndANewStay) {
  PreparedWorld(server).coins(100);  // just enough to come back
  goHome();
  summon();
  fightRuns();
  strike();
  BadLine line;
  line.fail("/leave");
  player.tapPath("Overlay/Escape");
  press("UIButtonOK");
  leaveResult();
  // He comes back while the line still refuses the old leave. Once it is mended, that leave may
  // arrive after the new entry and must not throw him out: he can still pay and fight.
  footer().run(enterAgain(boss));
  player.wait(120);
  line.mend();
  appears("Offer/Window/Retry");
  player.wait(60);
  player.tapPath("Offer/Window/Retry");
  fightRuns();
  leaveFight("Overlay/Escape");
}

TEST_F(BossTest, WhoJoinsALongFightSeesNoOldBlowAgain) {
  goHome();
  summonAs(signUp("ハル"));
  sendNeighboursAway();
  // Writes 700 old blows of 9000 straight into the log without touching the boss's life. If the
  // game replayed even one of them, the life shown would sink to the limit checked below.
  PreparedWorld(server).sql(
      "WITH RECURSIVE n(i) AS (SELECT 1 UNION SELECT i + 1 FROM n WHERE i < 700)"
      " INSERT INTO fight_logs SELECT ?2, i, 1, ?1, 1, 0, 9000, 0, '' FROM n",
      boss);
  join();
  fightRuns();
  player.wait(300);
  EXPECT_GT(enemy().hp, enemy().maxHp - 9000);
}

// Whatever is tapped while the team falls and the boss is defeated: the back key and "yes" must lead home.
TEST_F(BossTest, RandomFingersLeaveNothingBehind) {
  goHome();
  summon();
  fightRuns();
  // The fixed seed repeats the same taps in each run with the same standard library. Another
  // library may spread the numbers differently.
  std::mt19937 dice(7);
  const auto among = [&dice](int from, int to) { return std::uniform_int_distribution(from, to)(dice); };
  const auto isOn = [] {
    return MapBattleManager::getInstance() && battle().endPattern != EndPattern::PortalEscape;
  };
  // At most 150, so it lies within the 250 turns below.
  const int lastBlow = among(30, 150);
  for (int turn = 0; turn < 250 && isOn(); ++turn) {
    // With one point of life left, the next blow that counts defeats the boss, whoever strikes it.
    if (turn == lastBlow) PreparedWorld(server).sql("UPDATE fights SET remain_hp = 1 WHERE finder = ?1");
    if (isFighting() && among(0, 20) == 0) battle().UserDamageADD(100000);
    // The back key comes in one turn of eight, but at least nine times in ten while a dialog is
    // open, since random taps would seldom hit its buttons.
    if (among(0, 7) == 0 || (game().state.isDialog && among(0, 9) > 0))
      player.pressKey(key::back);
    else
      player.tapAt({static_cast<float>(among(-260, 260)), static_cast<float>(among(-470, 470))});
    player.wait(1 + among(0, 1) * among(0, 20));
  }
  // Gives him 60 attempts, 30 frames apart, to get out with "yes" and the back key alone.
  for (int turn = 0; turn < 60 && isOn(); ++turn, player.wait(30)) {
    Object* yes = world().find("UIButtonOK");
    if (yes && yes->get<Button>().usable())
      yes->get<Button>().press();
    else
      player.pressKey(key::back);
  }
  leaveResult();
  expectSamePlayer();
  EXPECT_EQ(App::locks(), "");
}

TEST_F(BossTest, NineFightAtMost) {
  goHome();
  std::vector<Account> players;
  for (int i = 0; i < 9; ++i) players.push_back(signUp("なかま" + std::to_string(i)));
  summon();
  fightRuns();
  player.wait(300);
  ASSERT_GT(session().portalProgressInfo->stat.battlers.size(), 1u) << "these have to make way";
  // The finder and eight friends make nine, so the ninth friend is refused with 30104. The
  // server's own players do not count against them and have to give up their places.
  for (const Account& who : players)
    EXPECT_EQ(codeOf(ask<CheckPortalBattleEntry>(who, boss)), who == players.back() ? 30104 : 0);
  for (const Account& who : players) ask<AttackPortalBattle>(who, boss, 200, 0, 0);
  player.wait(190);
  shot("boss/nine");
  // A place becomes free. The one who left may not strike any more, and the one refused before now
  // gets in.
  ask<LeavePortalBattle>(players.front(), boss);
  EXPECT_FALSE(ask<AttackPortalBattle>(players.front(), boss, 200, 0, 0).success);
  EXPECT_TRUE(ask<CheckPortalBattleEntry>(players.back(), boss).success);
  leaveFight("Overlay/Escape");
}

TEST_F(BossTest, BeginsOrLeadsBackWithoutItsTemplates) {
  goHome();
  expectedErrors = {"Failed to"};
  // Without this template the fight still has to begin. Without the manager's own template,
  // further down, there can be no fight, so a dialog leads him back home.
  resources().forget("bundle:ui/ui/ProductionEntryPortalBoss", ".xml");
  summon();
  fightRuns();
  leaveFight("Overlay/Escape");
  resources().forget("Prefabs/NewBattle/Portal/PortalBattleManager", ".xml");
  join();
  press("UIButtonOK");
  leaveResult();
}

}  // namespace
