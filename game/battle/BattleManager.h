#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/base/DateTime.h"
#include "game/battle/BattleDamageManager.h"
#include "game/battle/BattleProgressInfo.h"
#include "game/battle/BattleReport.h"
#include "game/battle/BattleSave.h"
#include "game/battle/PortalBattleProgressInfo.h"
#include "game/data/master/LevelMasters.h"
#include "game/net/api/BattleAPIRequestData.h"

namespace Orvane {

// What is prepared before a battle and outlives it: the mode, the enemy to fight, the progress. The map, the
// nest entrance and the portals fill it in. There is one for the whole run of the game.
class BattleManager {
 public:
  BattleManager();

  BATTLEMODE battleMode = BATTLEMODE::NOBATTLE;
  BattleProgressInfo progress;
  BattleDamageManager battleDamageManager;
  int nestChallengeLevel = 0;  // 11, 12 or 13, the key of the nest table
  int nestChallengeTime = 0;   // minutes

  // An interrupted battle, which the next battle continues.
  bool m_isSaveBattle = false;
  Save_UserData saveUserData;
  Save_EnemyData saveEnemyData;

  float nowNestTimer = 0;  // seconds left in a nest; the running battle keeps it up to date

  // The running fight against a portal boss, and the log of that fight from before the player joined.
  std::shared_ptr<PortalBattleProgressInfo> portalProgressInfo;
  std::vector<Net::Api::PortalBattleData::PortalBattleLog> firstBattle_logs;

  // These functions choose the enemy and begin a new progress record. False when the master tables lack a
  // record that is needed; then no battle can begin.
  bool setNowMaster(const std::string& actorGuid, const std::string& enemyid, int popType, int decisionValue,
                    bool bRare, int platoonGroup, int roundgroup);
  bool setNestBattleInfo();  // for `nestChallengeLevel`
  bool setNowNestMaster(int decisionValue, bool bRare);
  bool setPortalBossMonster(const Net::Api::PortalBattleData::PortalBossDetail& detail,
                            std::vector<Net::Api::PortalBattleData::PortalBattleLog> battle_logs = {});

  void startSettingBattle(BATTLEMODE mode) { battleMode = mode; }
  // A battle runs between these two calls. Only then can members and enemy do damage, and only then can the
  // battle be saved.
  void beginBattle(std::shared_ptr<BattleDataManager> data, std::shared_ptr<ActiveSkillManager> skills);
  void endBattle() { battleDamageManager = {}; }
  bool isRunning() const { return battleDamageManager.data != nullptr; }

  std::optional<BattleReport> report;  // from the moment a battle is decided until the server has answered
  void makeReport(bool won);           // of the running battle

  bool NextEnemyCheck();  // in a nest: chooses the next enemy, by the number of those defeated

  // The team that the battle was prepared with; null when the player no longer has it.
  std::shared_ptr<DeckInfo> team() const;
  const EnemyInfo* getNowEnemyInfo() const { return nowEnemyInfo_ ? &*nowEnemyInfo_ : nullptr; }
  const MasterPlatoonGroup* getNowPlatoonGroup() const { return nowPlatoonGroup_; }
  const MasterEnemyLevelInfo* getNowEnemyLevelInfo() const { return nowEnemyLevelInfo_; }
  const MasterEnemyTableInfo* getNowEnemyTableInfo() const { return nowEnemyTableInfo_; }
  int getNowBattleMonsterExp() const;          // what each member gains for the enemy just defeated
  std::vector<int> getNestMonsterExp() const;  // what each member has gained in this nest, enemy by enemy
  int getNestDifficalty() const;               // 1, 2 or 3, as the server counts; else 0
  DateTime lastWaveBattleTime() const { return nestTime_; }
  // The part of the report that this object knows: place, times, team and enemy.
  Net::Api::BattleAPIRequestData::BattleInfo getApiBattleInfo() const;
  static Net::Api::BattleAPIRequestData::BattleStats battleStats();  // counted since the battle began

 private:
  const MasterNestInfo* nestStage(int defeated) const;
  bool setEnemy(EnemyInfo enemy, int monsterLevel);
  void beginProgress();

  std::optional<EnemyInfo> nowEnemyInfo_;
  const MasterPlatoonGroup* nowPlatoonGroup_ = nullptr;
  const MasterEnemyLevelInfo* nowEnemyLevelInfo_ = nullptr;
  const MasterEnemyTableInfo* nowEnemyTableInfo_ = nullptr;
  const std::vector<MasterNestInfo>* initMasterNestInfo_ = nullptr;
  DateTime nestTime_;
  std::int64_t lastStartTime_ = 0;
};

}  // namespace Orvane
