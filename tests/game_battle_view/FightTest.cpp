/*
 * Plays whole battles through a scripted player and compares what the screen, the battle and the
 * player's records say about them. A test brings the player home or to the map, meets an enemy,
 * waits with fightRuns() until blows count, and then taps or writes hit points, gauges and rates
 * straight into the running battle to reach its case quickly. Changes through PreparedWorld come
 * before goHome() or goToMap(), changes to the enemy or the party after meet() or enterNest(). The
 * later tests take content away and check that the battle goes on or leads back.
 */
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/SoundManager.h"
#include "game/battle_view/BattleDeckObject.h"
#include "game/battle_view/hud/BattleMonsterIcon.h"
#include "game/battle_view/hud/BattleUIUpdater.h"
#include "game/core/Belongings.h"
#include "game/ui/dialogs/UIDialog.h"
#include "tests/BadLine.h"
#include "tests/BattleTest.h"
#include "tests/MapTest.h"
#include "tests/PreparedWorld.h"

using namespace Orvane;

namespace {

using OverTheMap = Battling<MapTest>;

// Item 501 is what Hud/Heal uses up. Its entry has to exist, since the result of find() is read at
// once.
int healItems() { return game().user->userItemInfo.find("501")->value; }

// No preparation: a newcomer defeats his first monster by tapping.
TEST_F(BattleTest, ANewcomerWinsQuickly) {
  goHome();
  const int coins = game().user->money;
  ASSERT_TRUE(meet());
  EXPECT_FALSE(MapBattleManager::begin(BATTLEMODE::MAPBATTLE)) << "one at a time";
  player.wait(62);
  shot("battle/appearance");
  strike();
  EXPECT_EQ(enemy().hp, enemy().maxHp) << "not before the start";
  fightRuns();
  const double start = world().time();
  int taps = 0;
  for (; !battle().EnemyDeadCheck(); player.wait(5)) {
    // Counted before the tap, because the blow may end the fight and isFighting() would then
    // answer for the time after it. The bool adds 1 during the fight and 0 otherwise, so the sum
    // can be held against the coins and the tap count in the report.
    taps += isFighting();
    strike();
    if (taps == 14) shot("battle/newcomer");
  }
  shot("battle/last-blow");
  EXPECT_LT(world().time() - start, 12);
  ASSERT_TRUE(session().report);
  EXPECT_EQ(session().report->info.tap_coins, taps);
  EXPECT_EQ(session().report->stats.tap_count, taps);
  ends();
  player.wait(25);
  shot("battle/victory");
  leaveResult();
  EXPECT_GT(game().user->money, coins + taps);
  EXPECT_GT(game().user->exp, 0);
  EXPECT_EQ(stepOnServer("FstRare"), 1);
  EXPECT_FALSE(BattleSaveManager::BattleLoad());
  EXPECT_TRUE(input().multiTouch);
  expectSamePlayer();
}

TEST_F(OverTheMap, HealsAndFalls) {
  goToMap();
  MapSpawnList& spawns = game().user->mapSpawnList;
  // Both flags and the cool time are set as for a rare monster that is out, so that the checks at
  // the end can tell that the battle has reset them, even after a defeat.
  spawns.isRareSpawn = spawns.isRareEvent = true;
  spawns.rareSpawnCoolTime = 0;  // as if a radar had called the monster
  const DateTime begun = Util::nowInJapan();
  meet("11000101", true, true);
  fightRuns();
  EXPECT_EQ(SoundManager::Instance()->GetNowBGMName(), SoundManager::M_4BOSS);
  enemy().hp = enemy().maxHp = 1000000;
  player.tapPath("Hud/Heal");
  EXPECT_EQ(healItems(), 5) << "nothing to heal";
  player.waitFor("a blow", [] { return battle().party().hp < battle().party().maxHP; });
  player.wait(2);
  shot("battle/hurt");
  {
    // The failure lasts for this block: the number still reads 5, and the heals that follow find a
    // working line again.
    BadLine line;
    line.fail("/items", {.status = 500});  // the game then loads anew what the player owns
    player.tapPath("Hud/Heal");
    player.wait(3);
    EXPECT_EQ(textAt("Heal/Count/Number"), "0005") << "the server has not taken it";
  }
  const int life = battle().party().hp;
  battle().UserDamageADD(20);
  EXPECT_EQ(battle().party().hp, life - 20);
  player.tapPath("Hud/Heal");
  // The first tap fills the hit points, so the second finds nothing to heal and takes no item: 5
  // becomes 4, not 3.
  player.tapPath("Hud/Heal");
  EXPECT_EQ(battle().party().hp, battle().party().maxHP);
  EXPECT_EQ(textAt("Heal/Count/Number"), "0004");

  // The second heal is under way while the game loads what the first has left.
  BadLine line;
  for (int heals = 0; heals < 2; ++heals) {
    battle().party().hp = 20;
    line.loseNext(502);
    player.tapPath("Hud/Heal");
  }

  battle().party().hp = 1;
  ends();
  EXPECT_EQ(battle().endPattern, EndPattern::Lose);
  EXPECT_FALSE(session().progress.m_NowScoutTime);
  const int left = healItems();
  battle().UsedHealItem();
  EXPECT_EQ(healItems(), left) << "too late";
  player.wait(30);
  shot("battle/defeat");
  leaveResult();
  onMap();
  EXPECT_EQ(SoundManager::Instance()->GetNowBGMName(), SoundManager::M_2FIELD);
  EXPECT_EQ(game().user->exp, 0);
  EXPECT_FALSE(spawns.isRareSpawn || spawns.isRareEvent) << "it has gone";
  EXPECT_EQ(spawns.rareSpawnCoolTime, 1440);
  EXPECT_GT(spawns.rareLastTime, begun);
  footer().setTransition(MENUTYPE::ITEM);
  player.wait(60);
  expectSamePlayer();
}

TEST_F(OverTheMap, AHealThatArrivesAfterTheBattleIsCounted) {
  goToMap();
  meet();
  fightRuns();
  BadLine line;
  line.fail("/items");
  battle().party().hp = 1;
  player.tapPath("Hud/Heal");
  // Set again, as the heal may have raised the hit points. The next blow then ends the battle
  // while the use of the item is still unreported.
  battle().party().hp = 1;
  ends();
  leaveResult();
  onMap();
  reloadBelongings([] {});  // the server still has the item
  player.wait(10);
  line.mend();
  player.wait(200);
  footer().setTransition(MENUTYPE::MONSTERMENU);
  player.wait(60);
  expectSamePlayer();
}

// On the map, time stands still while a skill plays.
TEST_F(BattleTest, SkillsPlayInTurnWhileTheEnemyWaits) {
  PreparedWorld(server).monsters(4).fullTeam();
  goHome();
  DeckInfo& team = *game().user->userDeckInfo.getSelectDeck();
  team.autoskill = team.autoheal = true;
  meet();
  EXPECT_FALSE(battle().autoSystem.autoSkill || battle().autoSystem.autoHeal) << "each needs its item";
  fightRuns();
  enemy().hp = enemy().maxHp = 20000;
  player.tapPath("Member0/MonsterIcon(Clone)");
  EXPECT_TRUE(isFighting()) << "its gauge is only half full";
  for (const int place : {0, 1, 2}) fillGauge(place);
  player.wait(46);
  shot("battle/ready");
  const int coins = battle().party().coin;
  // One stroke across the row starts the three ready skills, while the coins rise by one: the
  // touch counts as a hit, the sliding does not.
  player.drag({-208, -258}, {0, -258}, 6);
  EXPECT_EQ(battle().party().coin, coins + 1) << "the touch that starts a skill hits too";
  // Noted as the skills begin and compared after the third. Had the enemy's clock run on during
  // one of them, the values would differ.
  const float clock = enemy().attackTime;
  const DeckMonsters& members = battle().battleDataManager->userDeckMonster;
  const BattleMonsterData &used = *members.at(2), &idle = *members.at(3);
  const float gauge = idle.nowSkillGage;
  EXPECT_GE(gauge, idle.maxSkillGage / 2) << "it began half full";
  player.wait(18);
  shot("battle/cut-in");
  player.wait(30);
  shot("battle/skill");
  const int life = enemy().hp;
  player.waitFor(
      "the last skill", [] { return BattleManager::battleStats().askill_count == 3; }, 600);
  EXPECT_EQ(enemy().attackTime, clock);
  EXPECT_LT(used.nowSkillGage, used.maxSkillGage) << "it has to fill anew";
  EXPECT_GT(idle.nowSkillGage, gauge + 1) << "time alone fills it";
  fightRuns();
  EXPECT_LT(enemy().hp, life);
  EXPECT_EQ(battle().battleDeck->pointOf(2).parent(), &battle().battleDeck->object()) << "back in its row";
}

TEST_F(BattleTest, ATimeStopHoldsOnlyTheEnemy) {
  goHome();
  meet();
  fightRuns();
  enemy().hp = 20000;
  // restore() sets both skills running without playing them. The wait of 140 frames stays within
  // the time stop's life of 5, and the 20 that follow go past its end, so the enemy's clock must
  // first stand and then move.
  battle().activeSkillManager->restore(
      {._Type = SKILL_TYPE::TIME_STOP, ._LifeTime = 5, ._FlashingStartTime = 4});
  battle().activeSkillManager->restore(
      {._Type = SKILL_TYPE::BUFF_SPEED, ._LifeTime = 5, ._Value = 150, ._TargetDeckALL = true});
  BattleMonsterData& member = *battle().battleDataManager->userDeckMonster.at(0);
  member.speed = 1, member.maxSkillGage = 100, member.nowSkillGage = 0;
  const float clock = enemy().attackTime;
  player.wait(140);
  shot("battle/time-stop");
  EXPECT_EQ(enemy().attackTime, clock);
  EXPECT_LT(enemy().hp, 20000);
  EXPECT_GT(member.nowSkillGage, 10.5f) << "two hits a second, and three times what time adds";
  player.wait(20);
  EXPECT_GT(enemy().attackTime, clock);
  player.waitFor("the enemy's turn", [] { return enemy().attackTime > 0.9f * enemy().speed; });
}

TEST_F(BattleTest, CriticalHitsAndTheEnemysSkillCome) {
  goHome();
  meet("11000102");
  fightRuns();
  // The enormous critical damage set below would fell an enemy of common strength before the
  // banner and the critical skill could be seen. The high rates take luck out of the test.
  enemy().hp = enemy().maxHp = 1000000000;
  enemy().info.skillRate = 100;
  BattleMonsterData& member = *battle().battleDataManager->userDeckMonster.at(0);
  member.info.criticalRate = 101;
  member.info.criticalDamageRate = 1000000;
  player.waitFor(
      "a blow", [] { return battle().party().hp < battle().party().maxHP; }, 900);
  EXPECT_EQ(textAt("Plate/Banner/Name"), enemy().skillData.info->name);
  EXPECT_GT(BattleManager::battleStats().max_damage, 9999);
  fillGauge(0);
  player.tapPath("Member0/MonsterIcon(Clone)");
  appears("SkillCritical(Clone)");
}

// Parts of the battle that the game does not use at present: taps without effect, and some animations.
TEST_F(BattleTest, AFightCanDoWithoutTaps) {
  goHome();
  meet();
  fightRuns();
  enemy().hp = 20000;
  battle()._UserTapAction = false;
  strike();
  EXPECT_EQ(enemy().hp, 20000);
  EXPECT_EQ(battle().party().coin, 0);

  // The display keeps its own maximum. Restarting at 99 makes it 99/99, and 90 then shows as
  // 90/99. A value of 120 is cut to 99/99 until UserLifeMaxUpdate() takes over the party's real
  // maximum and shows 120 in full.
  battle().party().hp = 99;
  battle().uiUpdater->UserLife_BattleRestart();
  EXPECT_EQ(textAt("Dial/Number"), "99/99");
  battle().party().hp = 90;
  battle().uiUpdater->UserLifeUpdate();
  EXPECT_EQ(textAt("Dial/Number"), "90/99");
  battle().party().hp = 120;
  battle().uiUpdater->UserLifeUpdate();
  EXPECT_EQ(textAt("Dial/Number"), "99/99");
  battle().uiUpdater->UserLifeMaxUpdate();
  EXPECT_EQ(textAt("Dial/Number"), "120/" + std::to_string(battle().party().maxHP));
  HitPointMeter& meter = *battle().uiUpdater->_UserHitPoint;
  meter.DebugDamage3000();
  EXPECT_EQ(meter.m_hpMeter->color, HitPointMeter::OrangeColor);
  meter.HP_Recover200();
  player.wait(31);
  EXPECT_NE(meter.m_hpMeter->color, HitPointMeter::OrangeColor);
  BattleMonsterIcon& icon = *world().findType<BattleMonsterIcon>();
  icon.SkeletonAnimationStart(BattleMonsterIcon::AnimType::Come);
  icon.SkeletonAnimationStart(BattleMonsterIcon::AnimType::SKillLoop);
  EXPECT_EQ(icon._SkillGageEffect->current(), "deckskilleffect_loop_FIRE");
  battle().battleEnemy->EnemyFlashEffect();
  player.wait(3);
  shot("battle/flash");
  enemy().hp = 1;
  battle()._UserTapAction = true;
  strike();
  leaveResult();
}

// The player only taps; the battle aids use the skills and heals.
TEST_F(OverTheMap, ANestLastsToItsTimeLimit) {
  PreparedWorld(server).monsters(4).fullTeam().item("602", 1).item("603", 1).item("604", 1);
  goToMap();
  enterNest(13);
  fightRuns();
  const double start = world().time();
  player.tapPath("Hud/AutoSkill");
  player.tapPath("Hud/AutoHeal");
  player.tapPath("Hud/Threshold");
  player.wait(2);
  shot("battle/threshold");
  player.tapText("60");
  EXPECT_EQ(battle().autoSystem.healCondition, 60);
  battle().party().hp = battle().party().maxHP - 1;
  player.wait(1);
  EXPECT_EQ(healItems(), 5) << "not yet";
  battle().party().hp = battle().party().getRecoveryHP(60) - 400;
  player.wait(20);
  EXPECT_EQ(healItems(), 4) << "one a second";

  for (int taps = 0; battle().endPattern == EndPattern::None; ++taps) {
    // Refilled each turn, so that the party neither falls nor sinks to the limit for healing, and
    // the clock is what ends the battle.
    battle().party().hp = battle().party().maxHP;
    if (isFighting()) enemy().attack = 100;  // so that no single hit defeats the newcomer
    // Turns 39, 79, 119 and so on leave the enemy one hit point for the strike that follows, so
    // that several enemies fall within the minute.
    if (taps % 40 == 39 && isFighting()) enemy().hp = 1;
    strike();
    player.wait(2);
    if (taps == 30) shot("battle/numbers");
    if (taps == 400) shot("battle/clock");
  }
  EXPECT_NEAR(world().time() - start, 60, 0.5);
  EXPECT_EQ(battle().endPattern, EndPattern::WIN);
  EXPECT_GT(session().report->stats.askill_count, 0);
  const int defeated = session().progress.deletedEnemy;
  EXPECT_GE(defeated, 3);
  player.wait(25);
  shot("battle/finish");
  leaveResult();
  onMap();
  EXPECT_EQ(game().user->monsterNestInfo.getRecordCount(SELECT_LEVEL::HARD, SELECT_TIME::TIME_1MIN),
            defeated);
  EXPECT_EQ(game().user->mapSpawnList.nestSpawnCoolTime, 10);
  expectSamePlayer();
}

TEST_F(BattleTest, FlightFromANestKeepsWhatWasDefeated) {
  goHome();
  enterNest();
  defeatEnemy();
  fightRuns();
  // The first press opens the question and stops the nest's clock; the second closes it and lets
  // the fight go on.
  player.pressBack();
  const float left = session().nowNestTimer;
  player.wait(90);
  shot("battle/flight");
  EXPECT_EQ(session().nowNestTimer, left);
  player.pressBack();
  fightRuns();
  // A correction of the time may skip the moment in which the last seconds begin.
  battle().setBattleTime(10);
  player.wait(31);
  const AudioSource& countdown = *SoundManager::Instance()->editableSEsource(0);
  EXPECT_TRUE(countdown.playing());
  player.tapPath("Hud/Escape");
  press("UIButtonOK");
  EXPECT_EQ(battle().endPattern, EndPattern::WIN);
  EXPECT_FALSE(countdown.playing());
  leaveResult();
  EXPECT_EQ(game().user->monsterNestInfo.getRecordCount(), 1);
  expectSamePlayer();
}

// The enemy is defeated too early: while its figure loads, when it has just appeared, and during its entry.
TEST_F(BattleTest, ANestGoesOnWhenAnEnemyFallsBeforeItStands) {
  goHome();
  enterNest(11, 3);
  // The waits of 0, 1, 2 and 10 frames place the blow at different stages of the new enemy's
  // arrival. It takes all the hit points at once, and fightRuns() then has to find yet another
  // enemy standing.
  for (const int frames : {0, 1, 2, 10}) {
    SCOPED_TRACE(frames);
    defeatEnemy();
    const int defeated = session().progress.deletedEnemy;
    player.waitFor("the next enemy", [] { return !battle().EnemyDeadCheck(); });
    player.wait(frames);
    battle().EnemyDamageADD(enemy().hp, true);
    fightRuns();
    EXPECT_EQ(session().progress.deletedEnemy, defeated + 1);
    EXPECT_TRUE(battle().battleEnemy->actorObject()->active());
    EXPECT_TRUE(battle().battleEnemy->_EnemyHPObject->active());
    // A second figure here would be left over from the enemy that fell while it was loading.
    EXPECT_EQ(battle().canvasManager->_EnemyActorPoint->allInChildren<ActorDetector>(true).size(), 1u);
  }
}

// A hit that was on its way arrives behind the open question.
TEST_F(BattleTest, ABattleEndsOnce) {
  goHome();
  enterNest();
  fightRuns();
  player.tapPath("Hud/Escape");
  const Ref<UIDialog> question = world().findType<UIDialog>();
  // The defeat comes first, with the question still open. Confirming the flight afterwards must
  // not turn it into the win that flight from a nest can give.
  battle().UserDamageADD(100000);
  question->InvokeOKButton();
  EXPECT_EQ(battle().endPattern, EndPattern::Lose);
  EXPECT_FALSE(session().report->won);
  leaveResult();
  expectSamePlayer();
}

// --- missing content

TEST_F(BattleTest, GoesOnWithoutWhatIsOnlyShown) {
  PreparedWorld(server).monsters(4).fullTeam().set("exp", 45);
  goHome();
  expectedErrors = {"Failed to", "missing"};
  // What is taken away here is shown or looked up but not needed to fight. The battle layer and
  // the team's icons are not in the list, because without them no fight comes about, as the last
  // test shows.
  for (const char* gone :
       {"bundle:ui/battle/BattleEnemyPopOut", "bundle:ui/battle/BattleCharacter",
        "bundle:ui/battle/BattleBarrierEffect", "bundle:monster/thumbnail/hinobils",
        "Prefabs/Battle/ProductionEffect/Appearance", "Prefabs/Battle/ProductionEffect/SkillCutIn",
        "Prefabs/Effect/SkillEffectGenerator", "Prefabs/NewBattle/Effect/Enemy/Enemy_attack002",
        "Prefabs/Battle/GStreetviewBG", "Prefabs/NewBattle/Effect/Damage/Tap",
        "Prefabs/NewBattle/Effect/Damage/Monster", "Prefabs/NewBattle/Effect/Damage/Skill",
        "Prefabs/NewBattle/Effect/Damage/SkillCritical", "Prefabs/ScoutTime/ScoutTimeObject",
        "Prefabs/UI/BattleResult/RewardBox", "Prefabs/UI/BattleResult/Dynamic/BattleResultMonsterLevelUp"})
    resources().forget(gone, ".xml");
  // publish() gets a new, empty value of the table's own type, which is the type of *table with
  // const and reference stripped.
  const auto empty = [](auto& table) { table.publish(std::remove_cvref_t<decltype(*table)>()); };
  empty(game().master.dicSoundSE);
  empty(game().master.dicHealInfo);
  meet("11000101", true, true);
  fightRuns();
  enemy().hp = 20000;
  player.waitFor(
      "a blow", [] { return battle().party().hp < battle().party().maxHP; }, 900);
  player.tapPath("Hud/Heal");
  EXPECT_EQ(healItems(), 5) << "what heals nothing is not used up";
  fillGauge(0);
  player.tapPath("Member0/MonsterIcon(Clone)");
  player.wait(2);
  EXPECT_FALSE(isFighting());
  win();
  leaveResult();
  expectSamePlayer();
}

// Five members who stop time one after the other must not keep an enemy helpless for ever.
TEST_F(BattleTest, CommonMonstersDoNotBeatAGreatOneFarAboveThem) {
  PreparedWorld prepared(server);
  // The old members leave the team first, then the five stronger monsters come, then those of
  // level 1 go, so that fullTeam() has the five to draw on.
  prepared.level(30).set("monster_level", 60).sql("DELETE FROM members WHERE player = ?1");
  for (const char* id : {"109000010", "109000020", "109000030", "109000040", "109000050"})
    prepared.monster(id, 30);
  prepared.sql("DELETE FROM monsters WHERE player = ?1 AND level = 1").fullTeam();
  goHome();
  ASSERT_TRUE(meet("11001204"));
  fightRuns();
  for (int place = 0; place < 5; ++place) fillGauge(place);  // as if the team had survived the first hits
  for (int tap = 0; tap < 900 && battle().endPattern == EndPattern::None; ++tap) {
    // Nine turns go to each place: one touches the member's icon and eight strike. Turn 0 is place
    // 0, turn 9 place 1, turn 36 place 4, and turn 45 comes back to place 0.
    const int next = tap / 9 % 5;
    tap % 9 == 0 ? player.tapAt(battle().battleDeck->pointOf(next).worldPosition()) : strike();
    player.wait(8);
  }
  EXPECT_EQ(battle().endPattern, EndPattern::Lose);
}

TEST_F(BattleTest, LeadsBackWhenThereCanBeNoFight) {
  goHome();
  expectedErrors = {"Failed to"};
  // The cases that use this end alike: a message to confirm, the way back, and no stored battle
  // that could be taken up later.
  const auto isToldAndBack = [this] {
    press("UIButtonOK");
    leaveResult();
    EXPECT_FALSE(BattleSaveManager::BattleLoad());
  };
  resources().forget("bundle:monster/hinobil/hinobil", ".xml");
  meet();
  isToldAndBack();

  EXPECT_FALSE(session().setNowMaster("wild", "no such enemy", 1, 0, false, 1, 1));
  MapBattleManager::begin(BATTLEMODE::MAPBATTLE);
  isToldAndBack();

  auto& members = game().user->userDeckInfo.getSelectDeck()->member;
  // Leaves the deck empty. The members are put back through the same reference before the next
  // case, so that there the icons alone stand in the way.
  const auto team = std::exchange(members, {});
  meet("11000102");
  isToldAndBack();

  members = team;
  resources().forget("Prefabs/NewBattle/Parts/MonsterIcon", ".xml");
  meet("11000102");
  isToldAndBack();

  resources().forget("Prefabs/NewBattle/NewBattleLayer", ".xml");
  // Without its layer a battle does not even begin: meet() says so, there is no message to
  // confirm, and the state stays at the home page.
  EXPECT_FALSE(meet("11000102"));
  EXPECT_EQ(game().state.state, StateManager::STATE::MYPAGE);
}

}  // namespace
