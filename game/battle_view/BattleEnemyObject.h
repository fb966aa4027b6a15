#pragma once
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "game/battle/BattleDataManager.h"
#include "game/battle_view/BattleUpdateManager.h"

namespace Orvane {

class ActorDetector;
class BuffIconBase;
class EnemyHpObject;

// The enemy on the screen, one after the other in a nest: its figure, and the clock by which it winds up and
// strikes.
class BattleEnemyObject : public Y_BattleBase {
 public:
  Ref<Object> _EnemyHPObject;
  Ref<EnemyHpObject> _EnemyHPMeter;
  Ref<BuffIconBase> _TimeStopIcon;
  Ref<Object> effectPoint;          // where skills are shown on it
  Ref<Skeleton> _EnemyHitPosition;  // its bones are where the members aim
  Ref<Object> _SkillCutInObject;    // the banner that tells of its skill
  Ref<Text> _SkillCutInText;
  void fields(Slots& slots) override;

  void SetInit();  // for the enemy of the battle's data; its figure stays hidden for the entry
  bool isReady() const { return ready_; }  // also when the figure could not be loaded
  void MyUpdate() override;
  void ReceiveDamage(int damage);
  void EnemyFlashEffect();  // three white flashes; no enemy's rule asks for them at present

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
  Vec2 nowBattleEnemyPos;
  float _InitMonsterScale = 1;
  Tween scaling_, jolt_;
  bool ready_ = false;
  bool windingUp_ = false, _UsedSkill = false;
  Routine flashing_;
  bool _MotionStopFlag = false;  // by a time stop
};

}  // namespace Orvane
