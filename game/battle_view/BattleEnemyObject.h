#pragma once
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "game/battle/BattleDataManager.h"
#include "game/battle_view/BattleUpdateManager.h"

namespace Orvane {

class ActorDetector;
class BuffIconBase;
class EnemyHpObject;

// Shows the enemy: its figure, its life bar, and its attacks, which follow a timer. In a nest it shows one
// enemy after the other.
class BattleEnemyObject : public Y_BattleBase {
 public:
  Ref<Object> _EnemyHPObject;
  Ref<EnemyHpObject> _EnemyHPMeter;
  Ref<BuffIconBase> _TimeStopIcon;
  Ref<Object> effectPoint;          // where skill effects are shown on the enemy
  Ref<Skeleton> _EnemyHitPosition;  // its bones are the points that the members aim at
  Ref<Object> _SkillCutInObject;    // the banner with the name of the enemy's skill
  Ref<Text> _SkillCutInText;
  void fields(Slots& slots) override;

  void SetInit();  // shows the enemy of `battleDataManager`; the figure stays hidden until its entrance
  bool isReady() const { return ready_; }  // true also when the figure could not be loaded
  void MyUpdate() override;
  void ReceiveDamage(int damage);
  void EnemyFlashEffect();  // three white flashes

  ActorDetector* getNowBattleActor() const;  // null between two enemies, and without a figure
  Ref<Object> actorObject() const { return actor_; }
  Vec2 getNowEnemyCenter() const;
  Vec2 drawHitPoint() const;

 private:
  Skeleton* figure() const;
  bool followTimeStop();
  void windUp(const BattleEnemyData& enemy);
  void attack(BattleEnemyData& enemy);
  void EnemyAttack();
  void showBanner(bool shown);
  Tween scale(float from, float to, float seconds);
  void jolt(float strength);
  Step<> flash();
  void RemoveEnemy();

  Ref<Object> actor_;
  Vec2 enemyPosition_;
  float initMonsterScale_ = 1;
  Tween scaling_, jolt_;
  bool ready_ = false;
  bool windingUp_ = false, usedSkill_ = false;
  Routine flashing_;
  bool isStopped_ = false;  // a time stop holds the enemy
};

}  // namespace Orvane
