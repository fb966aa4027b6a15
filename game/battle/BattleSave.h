#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "game/battle/BattleProgressInfo.h"
#include "game/battle/BattleReport.h"
#include "game/battle/UsedSkillData.h"

namespace Orvane {

class BattleDataManager;
class BattleManager;
class ActiveSkillManager;
struct UserAchievementInfo;

// The party of an interrupted battle.
struct Save_UserData {
  int hp = 0;
  int usedhealCount = 0;
  int coin = 0;
  Net::Api::BattleAPIRequestData::BattleStats stats;
  std::vector<int> activeSkillQueue;         // places whose skill is waiting or being played
  int playedEffects = 0;                     // effects already made of the first of these skills
  std::vector<UsedSkillData> usedSkillData;  // effects still running
  std::vector<int> barrierSkillData;
  std::array<float, 5> monsterSkillGage{};  // by place

  void SetSaveData(const BattleDataManager& dataManager);
  void restore(ActiveSkillManager& skills, UserAchievementInfo& counters) const;  // all but the barrier

  FIELDS_AS(
      "hp, usedhealCount, coin, stats, activeSkillQueue, playedEffects, usedSkillData, "
      "barrierSkillData, gage0, gage1, gage2, gage3, gage4",
      hp, usedhealCount, coin, stats, activeSkillQueue, playedEffects, usedSkillData, barrierSkillData,
      monsterSkillGage[0], monsterSkillGage[1], monsterSkillGage[2], monsterSkillGage[3], monsterSkillGage[4])
};

// The enemy of an interrupted battle.
struct Save_EnemyData {
  std::string enemyID;
  int hp = 0;
  float attackTime = 0;

  void SetSaveData(const BattleManager& manager, const BattleDataManager& dataManager);

  FIELDS(enemyID, hp, attackTime)
};

// An interrupted battle as the device keeps it.
struct BattleSaveData {
  BattleProgressInfo progressInfo;
  BATTLEMODE m_battleMode = BATTLEMODE::NOBATTLE;
  // How the enemy was chosen for the map.
  std::string m_initActorGuid;
  int m_initPopType = 0, m_initDecisionValue = 0;
  bool m_initIsRare = false;
  int m_initPlatoonGroup = 0, m_initRoundGroup = 0;
  int m_nestChallengeLevel = 0, m_nestChallengeTime = 0;
  float m_nowNestTimer = 0;  // seconds left in a nest
  Save_UserData userData;
  Save_EnemyData enemyData;
  std::optional<BattleReport> report;  // once the battle is decided

  void SerializePreparation(const BattleManager& manager, const BattleDataManager& dataManager,
                            const ActiveSkillManager& skills);
  // True when the battle is over and only its report waits for the server.
  bool CheckResultState() const;
  // Prepares the session (`gameData().battle`) to continue the battle. False when the master tables no longer
  // have its enemy.
  bool SetBattleData() const;

  FIELDS(progressInfo, m_battleMode, m_initActorGuid, m_initPopType, m_initDecisionValue, m_initIsRare,
         m_initPlatoonGroup, m_initRoundGroup, m_nestChallengeLevel, m_nestChallengeTime, m_nowNestTimer,
         userData, enemyData, report)
};

// Saves the running battle on the device, as the game may be closed at any moment. There is only one save.
struct BattleSaveManager {
  // Saves the running battle without changing it. Does nothing when no battle runs, or against a portal boss.
  static void BattleSave();
  static std::optional<BattleSaveData> BattleLoad();
  static void BattleDelete();
};

}  // namespace Orvane
