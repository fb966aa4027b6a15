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
  float attackTime = 0;  // seconds on the timer of the next attack
  EnemySkillData skillData;

  ACTOR_ATTRIBUTE attribute() const { return info.attribute; }
};

// The state of one running battle: party, members and enemy. Knows nothing of what the screen shows.
class BattleDataManager {
 public:
  DeckMonsters userDeckMonster;
  BattleUserData userData;
  std::optional<BattleEnemyData> battleEnemyData;

  // Prepares the session's team for battle. Members whose monster is gone are left out. With `saved`, the
  // battle goes on with these values. False when no member is left.
  bool SetInit(const Save_UserData* saved = nullptr);
  bool SetInit(const DeckInfo& deck, const MonsterDic& box, const Save_UserData* saved = nullptr);

  void EnemyDataSet(const EnemyInfo& enemy, const Save_EnemyData* saved = nullptr);
  void PortalEnemyDataSet(const EnemyInfo& boss, int remainingHp) {
    battleEnemyData.emplace(boss, remainingHp);
  }

  std::vector<int> MonsterGrowth(int experience);  // returns the places of the members whose stats grew
  float getDeckPower() const;
  std::vector<int> places() const;
};

// Damage per second: the damage of the last full second.
class BattleDPS {
 public:
  int DPS() const { return last_; }
  void add(int damage) { sum_ += damage; }
  void endSecond() { last_ = std::exchange(sum_, 0); }

 private:
  int last_ = 0, sum_ = 0;
};

}  // namespace Orvane
