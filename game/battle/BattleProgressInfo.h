#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/fields/Fields.h"
#include "game/data/EnemyInfo.h"
#include "game/data/Enums.h"

namespace Orvane {

// One enemy that was fought in a map battle.
struct BattleHistory {
  int m_round = 0;
  std::string m_enemyID = "0";
  int m_totalDamage = 0;
  int m_totalTap = 0;
  FIELDS(m_round, m_enemyID, m_totalDamage, m_totalTap)
};

// The progress of a battle: where it takes place, how far it has come, and what follows. It is part of the
// save of an interrupted battle.
struct BattleProgressInfo {
  enum class BattleProgressState : int {
    NONE,
    BATTLE_INIT,
    BATTLE_START,
    BATTLE_END_NOT_CONNECTION,
    SCOUT_INIT,
    SCOUT_INIT_END,
    SCOUT_START_NOT_CONNECTION,
    SCOUT_TIME,
    BATTLE_END,
    RESULT_CREATE
  };

  BATTLEMODE battleMode = BATTLEMODE::NOBATTLE;
  std::vector<BattleHistory> battleHistoryList;
  BattleProgressState nowState = BattleProgressState::NONE;
  bool m_NowScoutTime = false;  // scout time has been opened
  bool m_ScoutCallFlag = false;
  bool scoutChanceFlag = false;  // a won battle is followed by scout time
  int _city_id = 0;
  double _latitude = 0, _longitude = 0;
  int _platoon_group = 0;
  std::int64_t _BattleStartTime = 0;  // Unix seconds
  bool _isRare = false;
  int selectDeck = 0;
  float deck_power = 0;
  int nestChallengeTime = 0;  // minutes
  int nestDifficulty = 0;     // 11, 12 or 13; 0 outside nests
  int deletedEnemy = 0;       // enemies defeated in a nest or a portal battle
  bool _EndConnectFlag = false;

  // Notes a defeated enemy. Nest and portal battles only count. A map battle adds the enemy to its history,
  // once a round, and the result is true when that happened.
  bool addHistory(const BattleHistory& history);
  // Decides by chance, before the battle, whether a victory is followed by scout time.
  void SetScoutChanceFlag(ACTOR_TEMPER pickupType, int giftRate);

  FIELDS(battleMode, battleHistoryList, nowState, m_NowScoutTime, m_ScoutCallFlag, scoutChanceFlag, _city_id,
         _latitude, _longitude, _platoon_group, _BattleStartTime, _isRare, selectDeck, deck_power,
         nestChallengeTime, nestDifficulty, deletedEnemy, _EndConnectFlag)
};

}  // namespace Orvane
