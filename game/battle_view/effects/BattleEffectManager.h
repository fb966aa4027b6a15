#pragma once
#include <functional>
#include <vector>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"
#include "game/battle_view/effects/CoinProductionManager.h"
#include "game/data/Enums.h"

namespace Orvane {

class BarrierSkillEffect;
class DamageTextView;
enum class MOTIONSTATE : int;

// Shows the short effects of a fight: damage numbers, the members' shots, the enemy's charge and slash, coins
// and the party's barrier. It contains no rules. Its template "Prefabs/NewBattle/Effect/BattleEffects" covers
// the layout and has its own canvases. Positions count from the layout's lower left corner.
class BattleEffectManager : public Component {
 public:
  using Call = std::function<void()>;
  using onMotionComplate = std::function<void(MOTIONSTATE)>;

  Ref<Object> _DamageEffectCanvasPoint, _EnemyEffectPoint, _UserEffectPoint;
  Template _TapDamageEffect, _MonsterDamageEffect, _MonsterCriticalEffect, _SkillDamageEffect,
      _SkillCriticalEffect;
  Ref<CoinProductionManager> _CoinManager;
  std::vector<Ref<Skeleton>> _DeckMenberAttackEffeck;  // by the member's place
  Ref<Skeleton> _EnemyAttackEffect3;                   // the enemy's charge
  FIELDS(_DamageEffectCanvasPoint, _EnemyEffectPoint, _UserEffectPoint, _TapDamageEffect,
         _MonsterDamageEffect, _MonsterCriticalEffect, _SkillDamageEffect, _SkillCriticalEffect, _CoinManager,
         _DeckMenberAttackEffeck, _EnemyAttackEffect3)

  // `stopped` returns true when the enemy is gone or the battle is over. The enemy's
  // attack is then broken off.
  void SetInit(std::function<bool()> stopped);
  bool isInitialized() const { return initialized_; }  // also when a load has failed

  void TapDamageEffectCreate(int damage);
  // The colour shows whether the elements make the damage stronger or weaker; critical hits are white. The
  // game marks no member's hit as critical.
  DamageTextView* MonsterDamageEffectCreate(Vec2 place, int damage, bool isCritical, float elementRate);
  void SkillDamageEffectCreate(int damage, bool isCritical, Vec2 enemyCenter);
  // Shows a member's shot, from its icon to the target. There `arrived` runs, which does the damage, and the
  // number appears.
  void DeckAttackEffectStart(const Object& icon, Vec2 target, int deckIndex, ACTOR_ATTRIBUTE element,
                             int damage, float elementRate, Call arrived);
  void CreateMoney(Call arrived);

  // The enemy's charge. The callback runs at its end, but not when the charge is broken off.
  void StartEnemyAttackForce(onMotionComplate callback = {});
  void StartEnemyAttackEffect(Call lands);  // the slash; `lands` runs when it does damage

  // The party's barrier. `count` is the number of hits that it still covers.
  void SetBarrierSkillCreate() { isBarrierDue_ = true; }
  void BarrierEffect_START(int count);
  void BarrierEffect_HIT(int count);
  void BarrierEffect_END();
  void HideBarrierEffect();  // while skills are shown; BarrierEffect_START shows it again

 private:
  struct EnemyAttackEffect {
    Ref<Skeleton> front, back;
  };
  DamageTextView* number(const Template& kind, Vec2 place, int damage);
  Step<> shoot(Ref<Skeleton> shot, Vec2 target, ACTOR_ATTRIBUTE element, Call arrived);
  const EnemyAttackEffect* freeSlash();  // null when its templates are missing

  std::function<bool()> stopped_ = [] { return false; };
  std::vector<EnemyAttackEffect> enemyAttackEffects_;  // one more for each slash that overlaps another
  Ref<BarrierSkillEffect> barrierEffect_;
  bool isBarrierDue_ = false;  // a new barrier waits to be shown
  bool initialized_ = false;
};

}  // namespace Orvane
