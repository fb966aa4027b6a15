/*
 * Follows a player from the map into battles with wild monsters, nests and the bosses of portals,
 * and checks that the map comes back in order. A test prepares the server, goes to the map or the
 * portals, finds a figure or a portal there, and in nearly all cases starts the fight by touch.
 * References taken on the map turn empty when their object is destroyed, which is how the tests
 * tell that a met monster has gone or that a nest still stands.
 */
#include <random>

#include "game/battle_view/boss/ProductionEntryPortalBoss.h"
#include "game/battle_view/result/BattleResultStageLevel.h"
#include "game/core/Belongings.h"
#include "game/net/api/SummonPortalBoss.h"
#include "game/ui/navigation/UIFade.h"
#include "tests/BadLine.h"
#include "tests/BattleTest.h"
#include "tests/PortalTest.h"
#include "tests/PreparedWorld.h"

using namespace Orvane;

namespace {

using MapFight = Battling<PortalTest>;

TEST_F(MapFight, ATappedMonsterIsFoughtAndGone) {
  PreparedWorld(server).level(2);
  goToMap();
  for (int round = 0; round < 2; ++round) {
    const Ref<ActorDetector> monster = actor("Monster");
    // A copy, because the figure it comes from is gone after the battle, while the id, the rarity
    // and the guid are needed until the end of the round.
    const EnemyInfo wild = *monster->enemy();
    MapSpawnList& spawns = game().user->mapSpawnList;
    const DateTime lastRare = spawns.rareLastTime;
    tapNearby(*monster);
    const double tapped = world().time();
    fightRuns();
    EXPECT_LT(world().time() - tapped, 6);
    EXPECT_EQ(enemy().info.id, wild.id);
    // Without a chance to scout, the victory leads straight to the result.
    session().progress.scoutChanceFlag = false;
    player.wait(45);
    shot("battle/map" + std::to_string(round));
    win();
    leaveResult();
    onMap();
    EXPECT_FALSE(monster);
    // Both sides are truth values: after a rare monster the time must have changed, after a common
    // one it must not.
    EXPECT_EQ(spawns.rareLastTime != lastRare, wild.isRare) << "only a rare one puts off the next rare one";
    // The rare monster's entry is kept for the next one.
    EXPECT_FALSE(wild.isRare ? spawns.isRareSpawn : spawns.getMapSpawnInfo(wild.actorGuid) != nullptr);
  }
  shot("battle/back-on-the-map");
  expectSamePlayer();
}

TEST_F(MapFight, ANewStageLevelIsToldAndGivesTheMapBack) {
  goToMap();
  BattleResultStageLevel::Create(12);
  EXPECT_FALSE(game().state.isMap());
  player.wait(20);
  onMap();
  EXPECT_FALSE(world().find("BattleResultStageLevel(Clone)"));
}

TEST_F(MapFight, ANestIsEnteredAsChosen) {
  // The record of 12 lies under level 2 and time 3. The entrance first shows a choice without a
  // record, 0, and one step in each of the two leads to the 12.
  PreparedWorld(server).monsters(4).fullTeam().level(5).sql("INSERT INTO nest_records VALUES(?1, 2, 3, 12)");
  goToMap();
  game().user->mapSpawnList.nestSpawnCoolTime = 0;
  game().user->setUserStep("FstNest", 2);
  const Ref<ActorDetector> nest = actor("Nest");
  tapNearby(*nest);
  appears("PagerPanelList(Clone)");
  player.wait(20);
  EXPECT_EQ(textAt("Cave/Record"), "0");
  player.tapPath("Level/Next");
  player.tapPath("Time/Next");
  EXPECT_EQ(textAt("Cave/Record"), "12");
  shot("battle/entrance");
  const Vec2 member = ScriptedPlayer::find("Pages").worldPosition();
  // Press and lift are posted apart, 45 frames between them at the same point, because holding a
  // member opens its details where a short tap would not do.
  input().post({.kind = InputEvent::Kind::press, .position = input().toScreen(member)});
  player.wait(45);
  input().post({.kind = InputEvent::Kind::lift, .position = input().toScreen(member)});
  appears("N_UIMonsterDetail(Clone)");
  player.wait(20);
  player.pressBack();
  appears("MonsterNestEntrance(Clone)");
  player.wait(20);
  player.pressBack();
  onMap();
  ASSERT_TRUE(nest);

  // Nothing is chosen this time. The level and the three minutes checked below come from the
  // choice made before the entrance was left with the back key.
  tapNearby(*nest);
  press("UIButtonOK");
  strike();  // a hasty second tap
  fightRuns();
  EXPECT_FALSE(nest);
  EXPECT_EQ(session().nestChallengeLevel, 12);
  EXPECT_EQ(textAt("Clock/Number"), "03:00");
  player.pressBack();
  press("UIButtonOK");
  leaveResult();
  onMap();
  player.wait(30 * 12);
  EXPECT_FALSE(game().user->mapSpawnList.isNestSpawn) << "the next one takes its time";
  expectSamePlayer();
}

TEST_F(MapFight, ABossIsSummonedInTheLobbyAndMetAgainThere) {
  PreparedWorld(server).item("5", 99).level(5);
  goToPortals();
  const auto portal = nearPortal([](const MapPortal& one) { return one.m_portalLevel == 1; });
  const auto challenge = [&] {
    approach(*portal);
    checkIn();
    player.wait(20);
    player.tapPath("Offer/Challenge");
  };
  // Serves for the fight as well as for the offer to try again, since back and a confirmation lead
  // out of both.
  const auto flee = [this] {
    player.pressBack();
    press("UIButtonOK");
    leaveResult();
    onMap();
    expectSamePlayer();
  };
  challenge();
  fightRuns();
  strike();
  flee();
  shot("boss/back-on-the-map");
  challenge();
  appears("Offer/Window/Retry");
  flee();
  tapMonster();
  fightRuns();
}

// The game has to load what the player owns, and can do so only when the fight is on. That must not bring the map back.
TEST_F(MapFight, ABossFightGoesOnWhenTheBelongingsAreLoadedLate) {
  PreparedWorld(server).item("5", 99).level(5);
  goToPortals();
  approach(*nearPortal([](const MapPortal& one) { return one.m_portalLevel == 1; }));
  checkIn();
  player.wait(20);
  BadLine line;
  // The line fails before the belongings are put in doubt, so that the reload cannot finish until
  // the fight is on and the line is mended.
  line.fail("/users");
  doubtBelongings();
  player.tapPath("Offer/Challenge");
  fightRuns();
  line.mend();
  player.wait(150);
  EXPECT_EQ(game().state.state, StateManager::STATE::BATTLE);
}

// The server has summoned the boss and taken the crystals, but its reply never reaches the game.
TEST_F(MapFight, ASummonsWhoseReplyIsLostIsNotPaidForAgain) {
  PreparedWorld(server).item("5", 9);
  goToPortals();
  const auto portal = nearPortal([](const MapPortal& one) { return one.m_portalLevel == 1; });
  approach(*portal);
  checkIn();
  // Taken away after the check-in, behind the game's back. The second attempt can then succeed
  // only if the summons is free.
  PreparedWorld(server).coins(0);
  player.wait(20);
  EXPECT_NE(textAt("Offer/Challenge/Cost"), "0");
  BadLine network;
  network.loseNext(404);
  player.tapPath("Offer/Challenge");
  press("UIButtonOK");
  player.wait(20);
  // Checking in anew asks the server again, which knows of the boss already summoned, so the cost
  // falls to 0.
  leaveLobby();
  approach(*portal);
  checkIn();
  player.wait(20);
  EXPECT_EQ(textAt("Offer/Challenge/Cost"), "0");
  player.tapPath("Offer/Challenge");
  fightRuns();
}

TEST_F(MapFight, AGuardianIsMetAgainAtItsCardAndLeavesThePortalWon) {
  PreparedWorld(server).item("5", 99).level(5);
  goToPortals();
  const auto portal = nearPortal([](const MapPortal& one) { return one.m_portalLevel == 1; });
  // Three victories stored for this portal before the check-in are what make a guardian wait in
  // the lobby.
  PreparedWorld(server).sql("INSERT INTO victories(player, portal, type, times) VALUES(?1, ?2, 0, 3)",
                            portal->id);
  approach(*portal);
  checkIn();
  player.wait(20);
  shot("boss/guardian-lobby");
  player.tapPath("Offer/Challenge");
  // The back key during the arrival must not call off the fight, which fightRuns() still has to
  // reach.
  player.pressKey(key::back);
  player.wait(105);
  shot("boss/guardian-arrival");
  fightRuns();
  strike();
  player.pressBack();
  press("UIButtonOK");
  leaveResult();
  player.waitFor(
      "the boss on the map", [&] { return portal->m_portalBossInfo.bExist(); }, 3000);
  approach(*portal);
  shot("boss/guardian-card");
  player.tapPath("Cards/Chosen/Buttons/Button2");
  appears("Offer/Window/Retry");
  player.wait(30);
  player.tapPath("Offer/Window/Retry");
  fightRuns();
  portal->m_portalBossInfo.ResetData();  // the map has not seen a boss that is beaten at the first attempt
  battle().EnemyDamageADD(enemy().hp, true);
  player.waitFor(
      "the result", [] { return game().state.state == StateManager::STATE::RESULT; }, 600);
  player.wait(30);
  shot("boss/guardian-result");
  // A condition that also acts: each time it is asked during the result it presses back to move
  // on, until the window at the end is open.
  const auto isAtTheEnd = [this] {
    if (game().state.state == StateManager::STATE::RESULT) player.pressKey(key::back);
    return ScriptedPlayer::find("Overlay").child("End").active();
  };
  player.waitFor("the end of the fight", isAtTheEnd, 1200);
  press("End/Window/Leave");
  press("UIButtonOK");
  leaveResult();
  expectSamePlayer();
  player.waitFor("the flag on the map", [&] { return portal->m_bOoccupied; });
  approach(*portal);
  player.wait(20);
  shot("boss/guardian-gone");
  checkIn();
  EXPECT_EQ(textAt("Stage/Status/Text"), "エンドレスチャレンジ");
}

// Random taps through battle, scout and result, and through a nest. No tap may reach the map below.
TEST_F(MapFight, RandomFingersLeadBackToTheMap) {
  PreparedWorld(server).monsters(4).fullTeam().level(5).item("602", 1).item("603", 1).item("499", 20);
  goToMap();
  // The locks as they are on the quiet map. A battle that left one behind, or opened one too many,
  // would change this text after the round.
  const std::string closed = App::locks();
  std::mt19937 dice(7);
  const auto among = [&dice](int from, int to) { return std::uniform_int_distribution(from, to)(dice); };
  for (int round = 0; round < 5; ++round) {
    SCOPED_TRACE(round);
    // Round 2 goes through a nest, rounds 0, 1, 3 and 4 through a monster on the map.
    if (round % 3 == 2) {
      enterNest();
    } else {
      tapMonster();
      player.waitFor("the battle", MapBattleManager::getInstance);
      session().progress.scoutChanceFlag = true;
    }
    for (int turn = 0; game().state.state != StateManager::STATE::MAP; ++turn) {
      ASSERT_LT(turn, 3000) << App::locks();
      ASSERT_TRUE(game().state.state == StateManager::STATE::BATTLE ||
                  game().state.state == StateManager::STATE::RESULT)
          << static_cast<int>(game().state.state);
      // One factor is 0 half of the time, so four turns in seven follow without a wait, and the
      // others wait 1 to 6 frames.
      player.wait(among(0, 1) * among(0, 6));
      // The map may have come back during the wait. A tap now would land on it and could start
      // something new.
      if (game().state.state == StateManager::STATE::MAP) break;
      if (among(0, 19) == 0)
        player.pressKey(key::back);
      else
        player.tapAt({static_cast<float>(among(-260, 260)), static_cast<float>(among(-470, 470))});
    }
    player.wait(30);
    onMap();
    EXPECT_FALSE(MapBattleManager::getInstance());
    EXPECT_EQ(App::locks(), closed);
    expectSamePlayer();
  }
}

TEST_F(MapFight, TheMapLivesWhenNoBattleCanBegin) {
  PreparedWorld(server).level(5);
  goToMap();
  expectedErrors = {"Failed to"};
  game().user->mapSpawnList.nestSpawnCoolTime = 0;
  game().user->setUserStep("FstNest", 2);
  const Ref<ActorDetector> nest = actor("Nest");
  resources().forget("Prefabs/NewBattle/NewBattleLayer", ".xml");
  tapMonster();
  onMap();
  tapNearby(*nest);
  press("UIButtonOK");
  player.wait(10);
  onMap();
  // The nest leaves the map when its battle begins, so after a failed start it has to be there
  // still, ready for another try.
  ASSERT_TRUE(nest);
  resources().forget("bundle:ui/ui/MonsterNestEntrance", ".xml");
  tapNearby(*nest);
  onMap();
}

// A nest that becomes due while the player is in the lobby is announced only after the fight, and only once.
TEST_F(MapFight, NothingComesToTheMapBehindABossesCurtain) {
  using namespace Net::Api;
  PreparedWorld(server).item("5", 99).level(5);
  goToPortals();
  game().user->setUserStep("FstNest", 2);
  const auto portal = nearPortal([](const MapPortal& one) { return one.m_portalLevel == 1; });
  const auto call = ask<SummonPortalBoss>(portal->id, PortalBattleData::BossType::PortalBoss);
  ASSERT_TRUE(session().setPortalBossMonster(call.boss_detail));
  call.updated.apply();
  footer().setTransition(MENUTYPE::RELIEFMENU);
  player.wait(160);
  MapSpawnList& spawns = game().user->mapSpawnList;
  // Any nest already standing is removed and the times are cleared, so that a new one is due at
  // once, while the map is out of sight.
  if (Object* nest = MapActors::findNestObject()) nest->destroy();
  spawns.isNestSpawn = spawns.isNestEvent = false;
  spawns.nestSpawnCoolTime = 0, spawns.nestLastTime = {};
  const Ref<UIFade> curtain = UIFade::create();
  ProductionEntryPortalBoss::SetFadeObject(curtain.get());
  // The callback holds the curtain by reference, so this function must not return before it has
  // run; fightRuns() below sees to that.
  ProductionEntryPortalBoss::ReChallengeStartFadeOut([&curtain] {
    EXPECT_TRUE(curtain->m_bRunFadeOut);
    footer().setTransition(MENUTYPE::PORTALBOSSEVENT);
  });
  fightRuns();
  player.wait(150);
  EXPECT_FALSE(curtain);
  player.tapPath("Overlay/Escape");
  press("UIButtonOK");
  leaveResult();
  onMap();
  actor("Nest");
  player.wait(200);
  // The long wait gives a second announcement time to show itself before the nests are counted.
  EXPECT_EQ(actors("Nest").size(), 1u);
}

}  // namespace
