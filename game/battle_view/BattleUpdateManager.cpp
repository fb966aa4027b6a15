/*
 * Turns the flags of the battle and the state of the enemy into holds, and updates the listed
 * parts while none of them applies.
 */
#include "game/battle_view/BattleUpdateManager.h"

#include "game/battle_view/MapBattleManager.h"

namespace Orvane {

COMPONENT(BattleUpdateManager)
COMPONENT(BattleCanvasManager)

MapBattleManager& Y_BattleBase::battle() const { return *Ref(object().findInParents<MapBattleManager>()); }

// An activity is a bit mask of the holds that stop it, so a single hold in common is enough.
bool BattleUpdateManager::stops(BattleHolds::Activity activity) const {
  using enum BattleHolds::Hold;
  unsigned holds = 0;
  if (isPause) holds |= paused;
  if (isEnd) holds |= ended;
  if (isDialogMode) holds |= dialog;
  if (nowSkillPlay && battle().nowBattleMode() == BATTLEMODE::MAPBATTLE) holds |= skillOnMap;
  if (battle().EnemyDeadCheck()) holds |= enemyGone;
  return (holds & activity) != 0;
}

// Checked again for each part, because the part before may have ended the fight.
void BattleUpdateManager::frame() {
  for (const Ref<Y_BattleBase>& part : updateList)
    if (!stops(BattleHolds::frameSteps)) part->MyUpdate();
}

}  // namespace Orvane
