/*
 * Counts or lists defeated enemies and draws the chance of scout time; `battleMode` steers both,
 * so it must be set beforehand.
 */
#include "game/battle/BattleProgressInfo.h"

#include <algorithm>

#include "game/base/Random.h"
#include "game/data/GameData.h"

namespace Orvane {

bool BattleProgressInfo::addHistory(const BattleHistory& history) {
  if (battleMode == BATTLEMODE::WAVEBATTLE || battleMode == BATTLEMODE::PORTALBATTLE) {
    ++deletedEnemy;
    return false;
  }
  if (std::any_of(battleHistoryList.begin(), battleHistoryList.end(),
                  [&](const BattleHistory& known) { return known.m_round == history.m_round; }))
    return false;
  battleHistoryList.push_back(history);
  return true;
}

void BattleProgressInfo::SetScoutChanceFlag(ACTOR_TEMPER pickupType, int giftRate) {
  scoutChanceFlag = false;
  if (pickupType == ACTOR_TEMPER::EVENT || battleMode == BATTLEMODE::WAVEBATTLE ||
      battleMode == BATTLEMODE::PORTALBATTLE)
    return;
  const auto& user = gameData().user;
  // Level 1 succeeds without a draw. Otherwise a giftRate of 30 wins with the numbers 0 to 29, so
  // 0 never wins and 100 always does.
  scoutChanceFlag = (user && user->level == 1) || Random::between(0, 99) < giftRate;
}

}  // namespace Orvane
