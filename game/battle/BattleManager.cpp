/*
 * Prepares the enemies and the bookkeeping of map, nest and portal battles, and draws up the
 * report at the end. For map and nest battles, a setup method picks the enemy, setEnemy() scales
 * it to a level, and beginProgress() starts a fresh record from it. In a nest, the number of
 * defeated enemies selects the stage, and with it the next enemy and its experience. Portal
 * battles take their boss from the server's data instead. beginBattle() must hand over the
 * battle's data before makeReport() can read it.
 */
#include "game/battle/BattleManager.h"

#include "game/base/Util.h"
#include "game/battle/MonsterController.h"
#include "game/data/GameData.h"

namespace Orvane {

BattleManager::BattleManager() : nestTime_(Util::Now()) {}

bool BattleManager::setNowMaster(const std::string& actorGuid, const std::string& enemyid, int popType,
                                 int decisionValue, bool bRare, int platoonGroup, int roundgroup) {
  const EnemyInfo* record = gameData().master.getEnemyInfo(enemyid);
  // Cleared before the checks, so that a failed start doesn't leave the previous enemy in place.
  nowEnemyInfo_.reset();
  if (!record || !gameData().user) return false;
  EnemyInfo enemy = *record;
  enemy.actorGuid = actorGuid;
  enemy.popType = popType;
  enemy.decisionValue = decisionValue;
  enemy.isRare = bRare;
  enemy.platoonGroup = platoonGroup;
  enemy.roundGroup = roundgroup;
  nowEnemyTableInfo_ = gameData().master.getEnemyTableInfo(popType, decisionValue, bRare);
  if (gameData().user->monsterLevel < 1) gameData().user->monsterLevel = 1;
  if (!setEnemy(std::move(enemy), gameData().user->monsterLevel)) return false;
  // beginProgress() reads the chosen enemy, so it may run only after setEnemy() has succeeded.
  beginProgress();
  return true;
}

bool BattleManager::setNestBattleInfo() {
  battleMode = BATTLEMODE::WAVEBATTLE;
  return setNowNestMaster(nestChallengeLevel, false);
}

bool BattleManager::setNowNestMaster(int decisionValue, bool bRare) {
  const MasterGameInfo& master = gameData().master;
  nowEnemyInfo_.reset();
  initMasterNestInfo_ = master.dicNestInfo->get(decisionValue);
  if (!initMasterNestInfo_ || initMasterNestInfo_->empty()) return false;
  // A continued battle takes the stage it had reached. The count must be read here, because
  // beginProgress() empties progress further down.
  const MasterNestInfo& stage = *nestStage(m_isSaveBattle ? progress.deletedEnemy : 0);
  std::optional<EnemyInfo> enemy = MonsterController::getNestBattleEnemy(stage);
  if (!enemy) return false;
  enemy->isRare = bRare;
  // The stage's enemy has been drawn anew and may differ from the saved one. The saved enemy takes
  // its place, with a new guid and the drawn enemy's place in the nest.
  if (m_isSaveBattle) {
    const EnemyInfo* saved = master.getEnemyInfo(saveEnemyData.enemyID);
    if (!saved) return false;
    EnemyInfo again = *saved;
    again.createGuid();
    again.popType = enemy->popType;
    again.decisionValue = enemy->decisionValue;
    again.platoonGroup = enemy->platoonGroup;
    again.roundGroup = enemy->roundGroup;
    enemy = std::move(again);
  }
  if (!setEnemy(std::move(*enemy), stage.monsterLevel)) return false;
  beginProgress();
  return true;
}

bool BattleManager::setPortalBossMonster(
    const Net::Api::PortalBattleData::PortalBossDetail& detail,
    std::vector<Net::Api::PortalBattleData::PortalBattleLog> battle_logs) {
  battleMode = BATTLEMODE::PORTALBATTLE;
  progress = {};
  report.reset();
  progress.battleMode = battleMode;
  portalProgressInfo = std::make_shared<PortalBattleProgressInfo>();
  portalProgressInfo->SetInit(detail.boss_info, detail.boss_stat);
  firstBattle_logs = std::move(battle_logs);
  return portalProgressInfo->GetNowEnemyInfo().has_value();
}

void BattleManager::beginBattle(std::shared_ptr<BattleDataManager> data,
                                std::shared_ptr<ActiveSkillManager> skills) {
  battleDamageManager.data = std::move(data);
  battleDamageManager.skills = std::move(skills);
}

// The nest's stage that applies after that many defeated enemies.
const MasterNestInfo* BattleManager::nestStage(int defeated) const {
  // The stages must be sorted by clearNum, as the search ends at the first one too high. With
  // clearNum 0, 5 and 10, seven defeated enemies give the second stage. The first stage applies
  // even if its own clearNum is not reached.
  if (!initMasterNestInfo_ || initMasterNestInfo_->empty()) return nullptr;
  const MasterNestInfo* stage = &initMasterNestInfo_->front();
  for (const MasterNestInfo& next : *initMasterNestInfo_) {
    if (next.clearNum > defeated) break;
    stage = &next;
  }
  return stage;
}

bool BattleManager::NextEnemyCheck() {
  const MasterNestInfo* stage =
      battleMode == BATTLEMODE::WAVEBATTLE ? nestStage(progress.deletedEnemy) : nullptr;
  // Outside a nest the stage is null and no enemy is made, so the next line never reads a null
  // stage.
  std::optional<EnemyInfo> enemy = stage ? MonsterController::getNestBattleEnemy(*stage) : std::nullopt;
  return enemy && setEnemy(std::move(*enemy), stage->monsterLevel);
}

// An enemy's stats are the values of its level, times the enemy's own factors.
bool BattleManager::setEnemy(EnemyInfo enemy, int monsterLevel) {
  const MasterGameInfo& master = gameData().master;
  const MasterEnemyLevelInfo* level = master.getEnemyLevelInfo(monsterLevel);
  // Nothing has been stored yet, so an unknown level leaves the current enemy unchanged.
  if (!level) return false;
  enemy.monsterLevel = level->monsterLevel;
  // Fractions are dropped: a factor of 1.5 on a level value of 333 gives 499.
  enemy.hp = static_cast<int>(enemy.basicHP * static_cast<float>(level->hp));
  enemy.attack = static_cast<int>(enemy.basicAttack * static_cast<float>(level->attack));
  enemy.defence = static_cast<int>(enemy.basicDefence * static_cast<float>(level->defence));
  enemy.speed = enemy.basicSpeed * level->speed;
  // The group is looked up while the enemy still holds its values; two lines later it is moved
  // away.
  nowPlatoonGroup_ = master.getMasterPlatoonGroupFromEnemy(enemy.platoonGroup, enemy.roundGroup, enemy.id);
  nowEnemyLevelInfo_ = level;
  nowEnemyInfo_ = std::move(enemy);
  return true;
}

// Needs nowEnemyInfo_ to be set. For the start time, a last battle at 1000 and a clock that now
// shows 990 give 1001.
void BattleManager::beginProgress() {
  const bool isNest = battleMode == BATTLEMODE::WAVEBATTLE;
  const auto& user = gameData().user;
  progress = {};
  report.reset();
  progress.battleMode = battleMode;
  progress._city_id = nowEnemyInfo_->decisionValue;
  progress._latitude = nowEnemyInfo_->lat;
  progress._longitude = nowEnemyInfo_->lng;
  progress._platoon_group = nowEnemyInfo_->platoonGroup;
  progress._isRare = nowEnemyInfo_->isRare;
  // The server identifies a battle by its start time. So every battle gets a later one than the last, even
  // after the clock was set back.
  progress._BattleStartTime = lastStartTime_ = std::max(Util::UnixNow(), lastStartTime_ + 1);
  if (isNest) {
    progress.nestChallengeTime = nestChallengeTime;
    progress.nestDifficulty = nestChallengeLevel;
  }
  if (user) {
    const auto& selected = user->userDeckInfo.selected_deck;
    progress.selectDeck = isNest ? selected.monsters_nest : selected.mapbattle;
  }
  progress.SetScoutChanceFlag(nowEnemyInfo_->pickupType, nowEnemyInfo_->giftRate);
}

// A continued battle uses the team from its save. The team for a nest is chosen for that nest alone, and the
// server does not know the choice.
std::shared_ptr<DeckInfo> BattleManager::team() const {
  // Needs a logged-in player, since user is read without a test.
  const UserDeckInfo& decks = gameData().user->userDeckInfo;
  return battleMode == BATTLEMODE::PORTALBATTLE ? decks.getSelectDeck()
                                                : decks.getDeckInfo(progress.selectDeck);
}

int BattleManager::getNowBattleMonsterExp() const {
  if (battleMode == BATTLEMODE::PORTALBATTLE) return 0;
  if (battleMode == BATTLEMODE::MAPBATTLE) return nowEnemyLevelInfo_ ? nowEnemyLevelInfo_->monsterExp : 0;
  // This is the reward for the enemy being fought, so it must be read before the defeated count
  // goes up. Only then does it agree with getNestMonsterExp(), which pays the first enemy by the
  // count 0.
  const MasterNestInfo* stage = nestStage(progress.deletedEnemy);
  return stage ? stage->monsterExp : 0;
}

std::vector<int> BattleManager::getNestMonsterExp() const {
  std::vector<int> gained;
  // With stages at 0 and 5 and seven defeated enemies, the list holds the first stage's experience
  // five times and the second's twice. The order matters to the caller, which applies the entries
  // one by one.
  for (int defeated = 0; battleMode == BATTLEMODE::WAVEBATTLE && defeated < progress.deletedEnemy; ++defeated)
    gained.push_back(nestStage(defeated)->monsterExp);
  return gained;
}

void BattleManager::makeReport(bool won) {
  // Reads the battle's data without a test, so beginBattle() must have been called.
  const BattleDataManager& data = *battleDamageManager.data;
  report = {.isNest = battleMode == BATTLEMODE::WAVEBATTLE,
            .won = won,
            .timelimit = nestChallengeTime,
            .difficulty = getNestDifficalty(),
            .defeated_enemies = progress.deletedEnemy,
            .info = getApiBattleInfo(),
            .stats = battleStats()};
  report->info.deck_power = static_cast<int>(data.getDeckPower());
  report->info.tap_coins = data.userData.coin;
  // Without a heal item there is no key for the count, and the entry is left out.
  if (!data.userData.healItemID.empty())
    report->info.used_items[data.userData.healItemID] = data.userData.usedHealCount;
}

Net::Api::BattleAPIRequestData::BattleStats BattleManager::battleStats() {
  if (!gameData().user) return {};
  const UserAchievementInfo& counted = gameData().user->achievement;
  return {counted.battleTapCount, counted.useSkillCount, static_cast<int>(counted.maxDamage)};
}

Net::Api::BattleAPIRequestData::BattleInfo BattleManager::getApiBattleInfo() const {
  Net::Api::BattleAPIRequestData::BattleInfo info;
  info.city_id = progress._city_id;
  info.latitude = progress._latitude;
  info.longitude = progress._longitude;
  info.platoon_group = progress._platoon_group;
  info.start_time = progress._BattleStartTime;
  // The end is the moment of this call, so the info should be built when the battle is over.
  info.end_time = Util::UnixNow();
  info.deck_no = progress.selectDeck;
  if (battleMode == BATTLEMODE::MAPBATTLE && nowEnemyInfo_) info.enemy_id.emplace({nowEnemyInfo_->id});
  // A nest is always 100. The rare flag matters on the map alone, where it gives 2; a portal
  // battle gives 1 either way.
  info.battle_type = progress.battleMode == BATTLEMODE::WAVEBATTLE                      ? 100
                     : progress.battleMode == BATTLEMODE::MAPBATTLE && progress._isRare ? 2
                                                                                        : 1;
  return info;
}

int BattleManager::getNestDifficalty() const {
  // Levels 11 to 13 become 1 to 3, so 12 gives 2; other levels have no difficulty and give 0.
  return nestChallengeLevel >= 11 && nestChallengeLevel <= 13 ? nestChallengeLevel - 10 : 0;
}

}  // namespace Orvane
