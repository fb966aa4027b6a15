/*
 * Turns the running battle into one stored record and turns that record back into a prepared
 * session. Saving collects the progress, the way the enemy was chosen, the party and the enemy,
 * then writes them under a single key, so each save replaces the one before. Loading only reads
 * the record; SetBattleData then chooses the enemy again from the master tables and leaves the
 * party's and the enemy's state in the session for the battle to take up.
 */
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
  coin = dataManager.userData.coin;
  // The gauges lie in an array of five, and `at` throws for a place outside 0 to 4.
  for (const auto& [place, member] : dataManager.userDeckMonster)
    monsterSkillGage.at(place) = member->nowSkillGage;
}

void Save_UserData::restore(ActiveSkillManager& skills, UserAchievementInfo& counters) const {
  int played = playedEffects;
  // Only the first skill can be partly played. With places 2 and 4 waiting and three effects made,
  // place 2 resumes at 3 and place 4 starts at 0.
  for (const int place : activeSkillQueue) skills.ADDUseSkillQueue({place, std::exchange(played, 0)});
  for (const UsedSkillData& effect : usedSkillData) skills.restore(effect);
  // The counters are overwritten, not added to, so they continue from the saved totals.
  counters.battleTapCount = stats.tap_count;
  counters.useSkillCount = stats.askill_count;
  counters.maxDamage = stats.max_damage;
}

// After the enemy has fallen, the enemy of the session is saved with full life. In a nest
// that is the next enemy.
void Save_EnemyData::SetSaveData(const BattleManager& manager, const BattleDataManager& dataManager) {
  const std::optional<BattleEnemyData>& fought = dataManager.battleEnemyData;
  if (fought && !fought->isDead)
    *this = {fought->info.id, fought->hp, fought->attackTime};
  else if (const EnemyInfo* next = manager.getNowEnemyInfo())
    *this = {next->id, next->hp, 0};
}

void BattleSaveData::SerializePreparation(const BattleManager& manager, const BattleDataManager& dataManager,
                                          const ActiveSkillManager& skills) {
  progressInfo = manager.progress;
  report = manager.report;
  m_battleMode = manager.battleMode;
  // With the enemy's id, which `enemyData` holds, these are the arguments that SetBattleData hands
  // to setNowMaster. When no enemy is chosen they keep their earlier values.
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

  // Emptied first, because the skill lists below are appended to; a second call on the same object
  // would otherwise double them.
  userData = {};
  userData.SetSaveData(dataManager);
  userData.stats = manager.battleStats();
  for (const SkillParam& skill : skills.skillQueue) userData.activeSkillQueue.push_back(skill.deckIndex);
  userData.playedEffects = skills.SkillQueueCheck() ? skills.skillQueue.front().played : 0;
  // An effect on several members is kept once.
  for (const auto& used : skills.GetAllUsedSkillList())
    if (std::none_of(userData.usedSkillData.begin(), userData.usedSkillData.end(),
                     [&](const UsedSkillData& kept) { return kept._uniqueID == used->_uniqueID; }))
      userData.usedSkillData.push_back(*used);
  userData.barrierSkillData = skills.barrierSkillData;
  enemyData.SetSaveData(manager, dataManager);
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
  // Stays false for modes other than nest and map, so such a save cannot be continued.
  bool ready = false;
  if (m_battleMode == BATTLEMODE::WAVEBATTLE) {
    session.nestChallengeLevel = m_nestChallengeLevel;
    session.nestChallengeTime = m_nestChallengeTime;
    session.nowNestTimer = m_nowNestTimer;
    session.progress = progressInfo;  // setNowNestMaster reads the nest's stage from it
    ready = session.setNowNestMaster(m_nestChallengeLevel, false);
  } else if (m_battleMode == BATTLEMODE::MAPBATTLE) {
    ready = session.setNowMaster(m_initActorGuid, enemyData.enemyID, m_initPopType, m_initDecisionValue,
                                 m_initIsRare, m_initPlatoonGroup, m_initRoundGroup);
  }
  // Withdraws the flag when no enemy was found, so that the next battle does not try to continue
  // this one.
  session.m_isSaveBattle = ready;
  // Choosing the enemy begins a new progress record, so the saved one must be put in after that,
  // in a nest for the second time.
  session.progress = progressInfo;
  session.report = report;
  return ready;
}

void BattleSaveManager::BattleSave() {
  const BattleManager& session = *gameData().battle;
  const BattleDamageManager& running = session.battleDamageManager;
  // This test must come before `data` and `skills` are dereferenced below, as they are set only
  // while a battle runs.
  if (!session.isRunning() || session.battleMode == BATTLEMODE::PORTALBATTLE) return;
  BattleSaveData save;
  save.SerializePreparation(session, *running.data, *running.skills);
  PlayerPrefsController::save(key, save);
  engine::Preferences::current().flush();
}

std::optional<BattleSaveData> BattleSaveManager::BattleLoad() {
  return PlayerPrefsController::load<BattleSaveData>(key);
}

void BattleSaveManager::BattleDelete() {
  engine::Preferences::current().erase(key);
  engine::Preferences::current().flush();
}

}  // namespace Orvane
