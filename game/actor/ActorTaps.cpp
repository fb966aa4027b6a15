// What an actor view does on the map: what a tap on it does, and what happens to its entry in the spawn list.
#include "engine/ui/BoxArea.h"
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/EffectManager.h"
#include "game/audio_fx/SoundManager.h"
#include "game/battle/BattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/data/PortalInfo.h"

namespace Orvane {

using MAPSTATE = StateManager::MAPSTATE;

// One set of callbacks, created at the first call and shared by all views. A callback may be
// unset, so the tap handlers below test it before they call it.
ActorDetector::TapTargets& ActorDetector::tapTargets() {
  static TapTargets targets;
  return targets;
}

// The touch area grows for a moment, so that a finger that slips is still lifted over the actor.
void ActorDetector::setTapAction() {
  // While the pulse from an earlier tap still runs, another tap changes nothing.
  if (!is({ACTORTYPE::MONSTER, ACTORTYPE::PORTAL, ACTORTYPE::MONSTER_NEST}) || pulse_.running()) return;
  if (touchArea_) {
    // The size is worked out from touchSize_ and not from the current size, so repeated taps don't
    // make the area grow further and further.
    touchArea_->size = touchSize_ * (is({ACTORTYPE::PORTAL}) ? CollisionSizeRatePortal : CollisionSizeRate);
    if (!collisionReset_.running())
      collisionReset_ = after(object(), CollisionActionTime, [this] { resetCollision(); });
  }
  // The view jumps to 1.3 times its size and shrinks back to 1 within 0.2 seconds.
  pulse_ = tween(object(), 1.3f, 1, 0.2f, [this](float scale) { object().setScale(scale); });
}

// Also cancels the timer, so that an early reset leaves none pending that could cut short the next
// enlargement.
void ActorDetector::resetCollision() {
  collisionReset_.cancel();
  if (touchArea_) touchArea_->size = touchSize_;
}

void ActorDetector::onMonsterEventClick() {
  if (game().state.isMapEvent() || holdsMap_ || object().dying()) return;
  game().state.setMapState(MAPSTATE::EVENT);
  // Notes that this view has put the map into EVENT. If the view goes away before beginBattle
  // runs, destroyed() uses this to give the map back.
  holdsMap_ = true;
  // The battle begins from the callback of the effect, so the flash is seen first.
  tapEffect_ =
      EffectManager::getInstance().setEffect(EffectManager::VANISH, object(), [this] { beginBattle(); });
  playSE("SE-13ENCOUNT_BOSS");
}

// Begins the battle. When that fails, the monster stays and the player can use the map again.
void ActorDetector::beginBattle() {
  if (object().dying()) return;
  // The vanish effect doesn't remove itself when its animation ends, so it is destroyed here.
  if (tapEffect_) tapEffect_->destroy();
  // Cleared before either outcome. A failure resets the map state below, and after a success
  // destroyed() must leave the state alone.
  holdsMap_ = false;
  const auto& start = tapTargets().startBattle;
  // The order matters: setBattleInfo() fills the BattleManager before start() runs, and start() is
  // skipped when that fails.
  if (!start || !setBattleInfo() || !start()) return game().state.setMapState(MAPSTATE::DEFAULT);
  game().state.isDialog = false;
  destroyActorObject(true);
}

void ActorDetector::onMonsterNestEventClick() {
  // The callback is tested before the state changes. Otherwise the map would stay in EVENT with
  // nothing opened.
  if (game().state.isMapEvent() || !tapTargets().openNest) return;
  game().state.setMapState(MAPSTATE::EVENT);
  tapTargets().openNest(*this);
}

void ActorDetector::onPortalEventClick() {
  resetCollision();
  // portal_ doesn't keep the portal alive. When the data is gone, lock() gives null and the tap
  // merely resets the touch area.
  const auto portal = std::static_pointer_cast<PortalInfo>(portal_.lock());
  if (portal && !portalDisposable.running() && !game().state.isMapEvent() && tapTargets().openPortalCard)
    tapTargets().openPortalCard(portal);
}

void ActorDetector::onPortalEventClick(const PointerEvent&) {
  AppManager::getInstance().createPrefab("Prefabs/AdventurePanel", "UIFPoint", true, true);
}

// Chooses the battle mode by how the enemy came: MONSTER and LEVELMONSTER give MAPBATTLE, NEST
// gives WAVEBATTLE, and other values give NOBATTLE. Returns false without an enemy, or when
// setNowMaster refuses the data; the position is then not copied.
bool ActorDetector::setBattleInfo() {
  const EnemyInfo* wild = enemy();
  if (!wild) return false;
  const auto came = static_cast<POPTYPE>(wild->popType);
  BattleManager& battle = *game().battle;
  battle.battleMode = came == POPTYPE::MONSTER || came == POPTYPE::LEVELMONSTER ? BATTLEMODE::MAPBATTLE
                      : came == POPTYPE::NEST                                   ? BATTLEMODE::WAVEBATTLE
                                                                                : BATTLEMODE::NOBATTLE;
  if (!battle.setNowMaster(wild->actorGuid, wild->id, wild->popType, wild->decisionValue, wild->isRare,
                           wild->platoonGroup, wild->roundGroup))
    return false;
  battle.progress._latitude = wild->lat;
  battle.progress._longitude = wild->lng;
  return true;
}

// Takes the enemy's values from the spawn list entry with the same guid instead of from the view.
// Returns false when the view has no enemy or the list no such entry. Unlike setBattleInfo, it
// leaves the battle mode and the position untouched.
bool ActorDetector::setBattleInfoFromMapSpawnList() {
  const auto* spawn = enemy() ? game().user->mapSpawnList.getMapSpawnInfo(enemy()->actorGuid) : nullptr;
  return spawn && game().battle->setNowMaster(spawn->m_actorGuid, spawn->m_enemyID, spawn->m_popType,
                                              spawn->m_decisionValue, spawn->m_bRare, spawn->m_platoonGroup,
                                              spawn->m_roundGroup);
}

void ActorDetector::destroyActorObject(bool removeFromSpawnList) {
  // Must be stored before destroy(), because destroyed() reads it.
  leavesSpawnList_ = removeFromSpawnList;
  destroy();
}

// A rare monster keeps its entry until its battle has ended.
void ActorDetector::destroyed() {
  // Gives the map back if this view still holds it, but not when something else has changed the
  // state in the meantime.
  if (holdsMap_ && game().state.mapState == MAPSTATE::EVENT) game().state.setMapState(MAPSTATE::DEFAULT);
  const bool spawned = monsterType == MONSTERTYPE::MAPPOP || monsterType == MONSTERTYPE::NESTPOP;
  // For a rare enemy the entry is left in the list, yet the save flag below is still raised.
  if (spawned && leavesSpawnList_) {
    if (enemy() && !enemy()->isRare) game().user->mapSpawnList.removeMapSpawn(*enemy());
    if (GameController* controller = GameController::getInstance()) controller->isUpdateSaveFlg = true;
  }
  if (const auto record = actor()) record->destroy();
}

}  // namespace Orvane
