#pragma once
#include "game/battle_view/BattleEnemyObject.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/net/api/LoadUser.h"
#include "tests/HomeTest.h"

// Battles against the real server, which follows the game's clock. They begin over the open scene, as the map
// begins them:  goHome(); meet(); win(); leaveResult();
template <class Scene>
class Battling : public Scene {
 protected:
  using Scene::appears, Scene::arriveAt, Scene::enter, Scene::player;
  using StateManager = Orvane::StateManager;
  using MapBattleManager = Orvane::MapBattleManager;
  using EndPattern = MapBattleManager::EndPattern;
  using BATTLEMODE = Orvane::BATTLEMODE;

  Battling() : Scene(true) {}

  static Orvane::BattleManager& session() { return *game().battle; }
  static MapBattleManager& battle() { return *engine::Ref(MapBattleManager::getInstance()); }
  static Orvane::BattleEnemyData& enemy() { return battle().battleDataManager->battleEnemyData.value(); }

  // Starts a battle against a wild monster. `scoutChance` decides whether a scout follows a victory, instead
  // of chance.
  bool meet(const std::string& enemyId = "11000101", bool scoutChance = false, bool rare = false) {
    session().battleMode = BATTLEMODE::MAPBATTLE;
    EXPECT_TRUE(session().setNowMaster("wild", enemyId, 1, 0, rare, 1, 1));
    session().progress.scoutChanceFlag = scoutChance;
    return MapBattleManager::begin(BATTLEMODE::MAPBATTLE);
  }
  void enterNest(int level = 11, int minutes = 1) {
    session().nestChallengeLevel = level;
    session().nestChallengeTime = minutes;
    ASSERT_TRUE(session().setNestBattleInfo());
    ASSERT_TRUE(MapBattleManager::begin(BATTLEMODE::WAVEBATTLE));
  }

  static bool isFighting() {
    return MapBattleManager::getInstance() && !battle().stops(Orvane::BattleHolds::frameSteps);
  }
  void fightRuns() { player.waitFor("the fight", isFighting, 600); }
  void strike() { player.tapAt({0, 60}); }
  static void fillGauge(int place) {
    Orvane::BattleMonsterData& member = *battle().battleDataManager->userDeckMonster.at(place);
    member.ADDSKillGagePoint(member.maxSkillGage);
  }
  // Defeats the current enemy, or the next one, with a tap.
  void defeatEnemy() {
    fightRuns();
    enemy().hp = 1;
    strike();
  }
  void ends(int frames = 600) {
    player.waitFor(
        "the end", [] { return battle().endPattern != EndPattern::None; }, frames);
  }
  void win() {
    defeatEnemy();
    ends();
  }

  // Waits from the end of a battle without a scout, through its result, until the player can act in the scene
  // again.
  void leaveResult() {
    player.waitFor(
        "the way back",
        [this] {
          const auto state = game().state.state;
          if (state == StateManager::STATE::RESULT) player.pressKey(engine::key::back);  // skips, then leaves
          return state == StateManager::STATE::MYPAGE || state == StateManager::STATE::MAP;
        },
        1200);
    player.wait(30);
    EXPECT_FALSE(MapBattleManager::getInstance());
    EXPECT_FALSE(game().state.isForceEvent());
  }

  // Simulates a killed game that starts again, up to the home scene.
  void killAndRestart() {
    enter("Stage");
    arriveAt("Stage");
    game().battle = std::make_shared<Orvane::BattleManager>();
    game().state.isDialog = game().state.isConnect = false;
    enter("MyPage");
    arriveAt("MyPage");
  }
  // Waits for a button and taps it.
  void press(const char* button) {
    appears(button);
    player.wait(20);
    player.tapPath(button);
  }

  // Checks that the game's data of the player equals the server's.
  void expectSamePlayer() {
    const auto load = this->template ask<Orvane::Net::Api::LoadUser>();
    const auto describe = [] {
      const Orvane::UserGameInfo& user = *game().user;
      std::map<std::string, int> numbers = {{"level", user.level},
                                            {"exp", user.exp},
                                            {"coins", user.money},
                                            {"enemies", user.monsterLevel},
                                            {"diamonds", user.userInfo.gamePurchase}};
      for (const auto& [key, monster] : user.userMonsterInfo.monsterDic)
        numbers[key] = monster->level * 1000000 + monster->exp;
      for (const auto& stack : user.userItemInfo.itemList)
        if (stack->value > 0) numbers["item " + stack->itemInfo->itemID] = stack->value;
      for (const auto& [monster, skills] : user.userPassiveSkillInfo.dicPassiveSkill)
        for (const auto& skill : skills)
          if (skill.countID > 0) numbers["passive skill of " + monster] = skill.countID;
      return std::pair(numbers, user.monsterNestInfo.RecordList);
    };
    const auto own = game().user;
    const auto kept = describe();
    game().user = std::make_shared<Orvane::UserGameInfo>(*own);
    game().ResponseParse(load);
    EXPECT_EQ(kept, describe());
    game().user = own;
  }
};
using BattleTest = Battling<HomeTest>;
