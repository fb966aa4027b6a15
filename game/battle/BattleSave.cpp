#include "game/battle/BattleSave.h"

#include <algorithm>

#include "engine/platform/Preferences.h"
#include "game/battle/BattleManager.h"
#include "game/data/GameData.h"
#include "game/data/player/PlayerPrefsController.h"

namespace Orvane {
namespace {
constexpr const char* key = "BattleSaveData";
}

void Save_UserData::SetSaveData(const BattleDataManager& dataManager) {
  hp = dataManager.userData.hp;
  usedhealCount = dataManager.userData.usedHealCount;
  for (const auto& [place, member] : dataManager.userDeckMonster)
    monsterSkillGage.at(static_cast<std::size_t>(place)) = member->nowSkillGage;
}

void Save_EnemyData::SetSaveData(const BattleDataManager& dataManager) {
  if (!dataManager.battleEnemyData) return;
  enemyID = dataManager.battleEnemyData->info.id;
  hp = dataManager.battleEnemyData->hp;
  attackTime = dataManager.battleEnemyData->attackTime;
}

void BattleSaveData::SerializePreparation(const BattleManager& manager, const BattleDataManager& dataManager,
                                          ActiveSkillManager& skills) {
  progressInfo = manager.progress;
  m_battleMode = manager.battleMode;
  if (const EnemyInfo* enemy = manager.getNowEnemyInfo()) {
    m_initActorGuid = enemy->actorGuid;
    m_initPopType = enemy->popType;
    m_initDecisionValue = enemy->decisionValue;
    m_initIsRare = enemy->isRare;
    m_initPlatoonGroup = enemy->platoonGroup;
    m_initRoundGroup = enemy->roundGroup;
  }
  m_nestChallengeLevel = manager.nestChallengeLevel;
  m_nestChallengeTime = manager.nestChallengeTime;
  m_nowNestTimer = manager.nowNestTimer;

  userData = {};
  userData.SetSaveData(dataManager);
  userData.activeSkillQueue.assign(skills.skillQueue.begin(), skills.skillQueue.end());
  skills.skillQueue.clear();
  // An effect on several members is kept once.
  for (const auto& used : skills.GetAllUsedSkillList())
    if (std::none_of(userData.usedSkillData.begin(), userData.usedSkillData.end(),
                     [&](const UsedSkillData& kept) { return kept._uniqueID == used->_uniqueID; }))
      userData.usedSkillData.push_back(*used);
  userData.barrierSkillData = skills.barrierSkillData;
  enemyData.SetSaveData(dataManager);
}

bool BattleSaveData::CheckResultState() const {
  return progressInfo.nowState == BattleProgressInfo::BattleProgressState::BATTLE_END;
}

bool BattleSaveData::SetBattleData() const {
  BattleManager& session = *gameData().battle;
  session.battleMode = m_battleMode;
  session.m_isSaveBattle = true;
  session.saveUserData = userData;
  session.saveEnemyData = enemyData;
  bool ready = false;
  if (m_battleMode == BATTLEMODE::WAVEBATTLE) {
    session.nestChallengeLevel = m_nestChallengeLevel;
    session.nestChallengeTime = m_nestChallengeTime;
    session.nowNestTimer = m_nowNestTimer;
    ready = session.setNowNestMaster(m_nestChallengeLevel, false);
  } else if (m_battleMode == BATTLEMODE::MAPBATTLE) {
    ready = session.setNowMaster(m_initActorGuid, enemyData.enemyID, m_initPopType, m_initDecisionValue,
                                 m_initIsRare, m_initPlatoonGroup, m_initRoundGroup);
  }
  session.m_isSaveBattle = ready;
  session.progress = progressInfo;
  return ready;
}

void BattleSaveManager::BattleSave() {
  const BattleManager& session = *gameData().battle;
  const BattleDamageManager& running = session.battleDamageManager;
  if (!running.data || !running.skills) return;
  BattleSaveData save;
  save.SerializePreparation(session, *running.data, *running.skills);
  PlayerPrefsController::save(key, save);
}

std::optional<BattleSaveData> BattleSaveManager::BattleLoad() {
  auto save = PlayerPrefsController::load<BattleSaveData>(key);
  if (save) engine::Preferences::current().erase(key);
  return save;
}

}  // namespace Orvane
