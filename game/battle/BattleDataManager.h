#pragma once
#include <optional>
#include <vector>

#include "game/battle/BattleSave.h"
#include "game/battle/BattleUserData.h"
#include "game/battle/SkillData.h"
#include "game/data/player/UserMonsterInfo.h"

namespace Orvane {

// The enemy being fought.
class BattleEnemyData {
 public:
  explicit BattleEnemyData(EnemyInfo enemy, std::optional<int> remainingHp = {});

  EnemyInfo info;
  bool isDead = false;
  bool isPortal = false;  // a portal boss
  int maxHp = 0;
  int hp = 0;  // may fall below 0
  int attack = 0, defence = 0;
  float speed = 0;       // seconds between two attacks
  float attackTime = 0;  // the timer of the next one
  EnemySkillData skillData;

  ACTOR_ATTRIBUTE attribute() const { return info.attribute; }
};

// The numbers of one running battle, apart from everything that shows them.
class BattleDataManager {
 public:
  DeckMonsters userDeckMonster;
  BattleUserData userData;
  std::optional<BattleEnemyData> battleEnemyData;

  // Takes the session's team into battle. Members whose monster is gone are left out. False when nobody is
  // left to fight. A battle that is taken up again goes on with its saved values.
  bool SetInit(const Save_UserData* saved = nullptr);
  bool SetInit(const DeckInfo& deck, const MonsterDic& box, const Save_UserData* saved = nullptr);

  void EnemyDataSet(const EnemyInfo& enemy, const Save_EnemyData* saved = nullptr);
  void PortalEnemyDataSet(const EnemyInfo& boss, int remainingHp) {
    battleEnemyData.emplace(boss, remainingHp);
  }

  std::vector<int> MonsterGrowth(int experience);  // the places of the members whose stats grew
  float getDeckPower() const;
  std::vector<int> places() const;
};

// Damage a second: what was dealt in the last whole second.
class BattleDPS {
 public:
  int DPS() const { return last_; }
  void add(int damage) { sum_ += damage; }
  void endSecond() { last_ = std::exchange(sum_, 0); }

 private:
  int last_ = 0, sum_ = 0;
};

}  // namespace Orvane
