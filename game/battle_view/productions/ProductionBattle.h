#pragma once
#include <functional>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

namespace Orvane {

// A skeleton animation that plays once in the middle of the layout, calls back, and hides until it is needed
// again. When it is started again while it plays, the earlier callback is dropped. `Init` instead plays it once
// and for all; the game does not use that at present.
class ProductionBattleBase : public Component {
 public:
  using Call = std::function<void()>;

  Ref<Skeleton> m_productionMain;
  FIELDS(m_productionMain)

  void Init();
  void Destroy();
  void setProductionEndCallBack(Call callback) { onEnd_ = std::move(callback); }
  void setDestoryCallBack(Call callback) { onDestroy_ = std::move(callback); }

 protected:
  void play(Object& parent, const char* animation);

 private:
  Call onEnd_, onDestroy_;
};

// The large words at the start and at the end of a battle.
class ProductionBattleCharacter : public ProductionBattleBase {
 public:
  enum class CHARACTER_TYPE { START, WIN, LOSE, TIMEUP, NESTEND };

  using ProductionBattleBase::Init;
  void Init(Object& parent, CHARACTER_TYPE type, int order);
};

// The entrance and the exit of an enemy.
class ProductionBattleEnemyPopOut : public ProductionBattleBase {
 public:
  enum class APPEAR_TYPE {
    NORMAL_ENEMY_FIRST,
    NORMAL_ENEMY,
    BOSS_ENEMY_FIRST,
    BOSS_ENEMY,
    PORTAL_ENEMY_FIRST,
    TEXT_EFFECT_START,
    OUT
  };

  Ref<Skeleton> m_productionBG;  // darkens what is behind the enemy
  FIELDS_OF(ProductionBattleBase, m_productionBG)

  // The enemy and its life bar are hidden until the animation reaches their entrance. `named` runs when the
  // name plate has to appear, `started` when a first entrance ends and the fight can start.
  void Init_Come(Object& parent, APPEAR_TYPE type, Ref<Object> targetEnemy, Ref<Object> hpObject, Call named,
                 Call started);
  void Init_Out(Object& parent);
  void setOrderInLayer(int front, int back);
};

}  // namespace Orvane
