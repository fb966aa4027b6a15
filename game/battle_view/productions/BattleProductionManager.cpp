/*
 * Loads the productions of a battle and plays them: an enemy's entrance and exit, its name and the
 * word START. The loaded references stay empty until their loads end, so they are tested before
 * use. In an entrance with START, the enemy's production calls back, half a second passes, and
 * startText runs before the caller's callback. entering_ links the two StartProduction functions:
 * starting a text clears it, which cancels an entrance's pending callback.
 */
#include "game/battle_view/productions/BattleProductionManager.h"

#include "game/battle_view/effects/BattleOrderLayer.h"
#include "game/core/LoadManager.h"

namespace Orvane {

template <class Production>
void BattleProductionManager::load(const char* asset, Ref<Production>& into) {
  // Counted before the load starts, so that a callback that comes at once cannot take the count
  // below 0.
  ++awaited_;
  LoadManager::loadAsync("ui/battle", asset, "", AssetType::Prefab,
                         whileAlive([this, &into](LoadState& loaded) {
                           --awaited_;
                           if (loaded.m_prefab)
                             into = loaded.m_prefab.instantiate(&object(), false).template get<Production>();
                         }));
}

void BattleProductionManager::created() {
  nameAppearance_ = MonsterNameAppearance::Create(object());
  load("BattleEnemyPopOut", enemyPopOut_);
  load("BattleCharacter", character_);
}

void BattleProductionManager::SetMonsterNameProduction(Object& parent, const std::string& name,
                                                       MonsterNameAppearance::MONSTER_FRIEND_TYPE type) {
  if (!nameAppearance_) return;
  nameAppearance_->object().setParent(&parent);
  nameAppearance_->object().setWorldPosition({0, -158});  // below the enemy's feet
  nameAppearance_->Init(name, type);
}

bool BattleProductionManager::StartProduction(Object& parent, CHARACTER_TYPE type, int sortingOrder,
                                              Call callback) {
  entering_ = false;
  if (!character_) return false;
  character_->Init(parent, type, sortingOrder);
  character_->setProductionEndCallBack(std::move(callback));
  return true;
}

// Shows the word "START". When its production is missing, the fight begins without it.
void BattleProductionManager::startText(Ref<Object> parent, Call callback) {
  // The callback is passed as a copy, because it is needed again when the production cannot start.
  if (!StartProduction(*parent, CHARACTER_TYPE::START, BattleOrderLayer::InfoEffect, callback) && callback)
    callback();
}

bool BattleProductionManager::StartProduction(Object& parent, APPEAR_TYPE type, int sortingOrder_Front,
                                              int sortingOrder_Back, Ref<Object> enemyObject,
                                              Ref<Object> enemyHPObject, Call callback) {
  using enum APPEAR_TYPE;
  // False means that nothing was started and the callback will not run, so the caller has to go on
  // by itself.
  if (!enemyPopOut_) return false;
  if (type == TEXT_EFFECT_START) {
    startText(parent, std::move(callback));
    return true;
  }
  const Call named = [this] {
    if (nameAppearance_) nameAppearance_->StartAppearance();
  };
  enemyPopOut_->setOrderInLayer(sortingOrder_Front, sortingOrder_Back);
  if (type == OUT) {
    if (enemyObject) enemyObject->setActive(false);
    enemyPopOut_->Init_Out(parent);
    enemyPopOut_->setProductionEndCallBack(std::move(callback));
  } else if (type == NORMAL_ENEMY || type == BOSS_ENEMY) {
    enemyPopOut_->Init_Come(parent, type, enemyObject, enemyHPObject, named, {});
    enemyPopOut_->setProductionEndCallBack(std::move(callback));
  } else {
    // The new function holds a copy of the caller's callback, so START is shown first and the
    // caller is told afterwards. PORTAL_ENEMY_FIRST leaves out START.
    if (type != PORTAL_ENEMY_FIRST)
      callback = [this, at = Ref(parent), callback] { startText(at, callback); };
    entering_ = true;
    enemyPopOut_->Init_Come(parent, type, enemyObject, enemyHPObject, named, [this, callback] {
      after(object(), 0.5f, [this, callback] {
        // The flag is read after the half second: a text started in the meantime has cleared it,
        // and the callback is dropped.
        if (entering_ && callback) callback();
      });
    });
  }
  return true;
}

}  // namespace Orvane
