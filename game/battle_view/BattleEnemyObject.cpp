/*
 * Shows the enemy now being fought, times its attacks and plays what happens to it. SetInit()
 * places the life bar and begins to load the figure, which arrives later through a callback. From
 * then on MyUpdate() moves the attack clock, first to windUp(), which decides between skill and
 * plain attack, and then to attack(), which carries that out. ReceiveDamage() works on the same
 * battle data and ends with RemoveEnemy() when the life is used up. That hands the old figure over
 * to its own fade-out, so that actor_ is free for the next enemy.
 */
#include "game/battle_view/BattleEnemyObject.h"

#include "game/actor/ActorDetector.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Random.h"
#include "game/battle_view/BattleSkillManager.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/MovedManager.h"
#include "game/battle_view/effects/BattleEffectManager.h"
#include "game/battle_view/effects/BattleOrderLayer.h"
#include "game/battle_view/effects/BuffIconBase.h"
#include "game/battle_view/hud/EnemyHpObject.h"
#include "game/core/GameManager.h"

namespace Orvane {
namespace {

constexpr Vec2 nomalEnemyPos{270, 370}, portalEnemyPos{270, 400};
constexpr float windUpSeconds = 1, bossSize = 1.3f;
constexpr float overheads[] = {282, 320, 358, 396, 404.6f};  // life bar above the enemy, by rarity
constexpr float highestPlate = 748;                          // the life bar must not cover the counters
constexpr engine::Color frozen{0.62f, 0.78f, 1, 1};

// The clamp keeps the index into `overheads` between 0 and 4 and the animation names between 1 and
// 5.
int sizeOf(const EnemyInfo& enemy) { return std::clamp(enemy.rarity, 1, 5); }

float overheadOf(const EnemyInfo& enemy) {
  const MonsterObjectInfo* look = game().master.getMonsterObject(enemy.objid);
  // A height given for the figure itself comes before the table; without one, rarity 3 gets 358.
  return look && look->overhead > 0 ? static_cast<float>(look->overhead) : overheads[sizeOf(enemy) - 1];
}

}  // namespace

COMPONENT(BattleEnemyObject)

void BattleEnemyObject::fields(Slots& slots) {
  detail::listFields(slots,
                     "_EnemyHPObject, _EnemyHPMeter, _TimeStopIcon, effectPoint, _EnemyHitPosition, "
                     "_SkillCutInObject, _SkillCutInText",
                     _EnemyHPObject, _EnemyHPMeter, _TimeStopIcon, effectPoint, _EnemyHitPosition,
                     _SkillCutInObject, _SkillCutInText);
}

void BattleEnemyObject::SetInit() {
  const BattleEnemyData& enemy = *battle().getNowBattleEnemy();
  ready_ = false;
  enemyPosition_ = enemy.isPortal ? portalEnemyPos : nomalEnemyPos;
  // A portal boss of rarity 5 gets 0.9 * 1.3 = 1.17. The tweens below add to this scale or
  // multiply it, so it must be set before they run.
  initMonsterScale_ = (enemy.info.rarity >= 5 ? 0.9f : 1) * (enemy.isPortal ? bossSize : 1);
  _EnemyHPObject->setActive(false);
  // Rarity 3 puts the bar at 370 + 358 = 728. Rarity 4 would give 766 and is held at 748. A portal
  // boss has its bar at 772 whatever its size.
  _EnemyHPObject->setLocalPosition(
      {enemyPosition_.x, enemy.isPortal ? highestPlate + 24
                                        : std::min(enemyPosition_.y + overheadOf(enemy.info), highestPlate)});
  _EnemyHPMeter->SetInit(enemy);
  _EnemyHitPosition->play("hit_position_" + std::to_string(sizeOf(enemy.info)), false);
  // A step of no time puts the bones into the pose for this size, so drawHitPoint() need not wait
  // for a frame.
  _EnemyHitPosition->step(0);
  ActorDetector& view = game().createEnemyActorObject(
      battle().canvasManager->_EnemyActorPoint.get(), enemy.info, enemyPosition_.x, enemyPosition_.y,
      MONSTERTYPE::ENEMY,
      [this](Object* loaded) {
        ready_ = true;
        actor_->setActive(false);
        // A failed load counts as ready too. actor_ becomes null, and from then on figure() gives
        // null.
        if (!loaded) std::exchange(actor_, nullptr)->destroy();
      },
      MOTION::IDLE);
  actor_ = view.object();
  actor_->setScale(initMonsterScale_);
}

ActorDetector* BattleEnemyObject::getNowBattleActor() const {
  return actor_ ? actor_->find<ActorDetector>() : nullptr;
}

Skeleton* BattleEnemyObject::figure() const {
  ActorDetector* view = getNowBattleActor();
  return view ? view->skeletonAnimation() : nullptr;
}

Vec2 BattleEnemyObject::getNowEnemyCenter() const {
  Skeleton* skeleton = figure();
  const std::optional<Vec2> center = skeleton ? skeleton->boneWorld("p_center") : std::nullopt;
  // The bone's place is turned from world coordinates into those of the figure's parent, which
  // enemyPosition_ uses as well. Without a figure or such a bone, the enemy's base position
  // serves.
  return center ? actor_->parent()->toWorld().inverse()(*center) : enemyPosition_;
}

Vec2 BattleEnemyObject::drawHitPoint() const {
  const std::string bone = "point" + std::to_string(Random::between(1, 9));
  // One of nine bones is drawn; a missing one counts as no offset.
  return enemyPosition_ + _EnemyHitPosition->boneLocal(bone).value_or(Vec2{});
}

// --- the enemy's attacks

void BattleEnemyObject::MyUpdate() {
  effectPoint->setLocalPosition(getNowEnemyCenter());
  // Returning before the clock moves is what delays the attack: it goes on from the same time when
  // the stop is over.
  if (followTimeStop()) return;
  BattleEnemyData& enemy = *battle().getNowBattleEnemy();
  enemy.attackTime += world().frameSeconds();
  // With a speed of 5, the wind-up begins once the clock passes 4 and the attack comes once it
  // passes 5. windingUp_ keeps the wind-up from starting again in the frames between.
  if (!windingUp_ && enemy.speed - enemy.attackTime < windUpSeconds) windUp(enemy);
  if (enemy.attackTime > enemy.speed) attack(enemy);
}

// True while a time stop holds the enemy. Its figure then stands still and turns blue.
bool BattleEnemyObject::followTimeStop() {
  const ActiveSkillManager& skills = *battle().activeSkillManager;
  isStopped_ = skills.CheckNowUsedTimeStop();
  _TimeStopIcon->follow(isStopped_, skills.CheckNowBlinkTimeStop());
  // Speed and colour are set in every frame, so the figure recovers in the first one without a
  // time stop.
  figure()->timeScale = isStopped_ ? 0 : 1;
  figure()->color = isStopped_ ? frozen : engine::Color();
  return isStopped_;
}

void BattleEnemyObject::windUp(const BattleEnemyData& enemy) {
  windingUp_ = true;
  // Decided here and not in attack(), because the banner announces the skill ahead. A rate of 0
  // has to be ruled out first: a draw of 0 would pass the comparison.
  usedSkill_ =
      enemy.skillData.info && enemy.info.skillRate > 0 && Random::between(0, 100) <= enemy.info.skillRate;
  if (usedSkill_) {
    _SkillCutInText->text = enemy.skillData.info->name;
    showBanner(true);
  }
  battle().effectManager->StartEnemyAttackForce();
  battle().sound.SE_ATTACK_ENEMY();
  figure()->play(OrvaneCommon::MonsterAnim_Attack, false);
  figure()->queue(OrvaneCommon::MonsterAnim_Idle, true);
  scale(0, 0.1f, 0.25f);
}

void BattleEnemyObject::attack(BattleEnemyData& enemy) {
  windingUp_ = false;
  enemy.attackTime = 0;
  // Each movement begins where the last one ends, so the size does not jump: at a normal scale of
  // 1 it goes to 1.1 in the wind-up, then to 1.3, and back to 1.
  scale(0.1f, 0.3f, 0.15f).delay(0.17f).ease(Ease::outQuint).then([this] {
    scale(0.3f, 0, 0.1f).ease(Ease::outExpo);
  });
  if (usedSkill_) {
    showBanner(false);
    // The targets must be chosen before the skill starts. If there are none, this turn passes
    // without a plain attack in its place.
    if (enemy.skillData.SetTarget(battle().battleDataManager->places()))
      battle().skillManager->EnemySkillStart();
    return;
  }
  // The team's damage is worked out and taken in the callback, not at this moment.
  battle().effectManager->StartEnemyAttackEffect([this] { EnemyAttack(); });
}

void BattleEnemyObject::EnemyAttack() { battle().UserDamageADD(battle().rules().Y_GetTotalEnemyAttack()); }

void BattleEnemyObject::showBanner(bool shown) {
  // A banner still growing would otherwise go on against the new movement.
  cancelTweens(*_SkillCutInObject);
  scaleTo(*_SkillCutInObject, shown ? 1 : 0, 0.25f).ease(shown ? Ease::outBack : Ease::linear);
}

// Changes the figure's scale. `from` and `to` are added to its normal scale.
Tween BattleEnemyObject::scale(float from, float to, float seconds) {
  // One scale tween runs at a time. It holds the figure itself rather than reading actor_, which
  // may be null or another enemy's by then.
  scaling_.cancel();
  Object& actor = *actor_;
  return scaling_ = tween(actor, initMonsterScale_ + from, initMonsterScale_ + to, seconds,
                          [&actor](float size) { actor.setScale(size); });
}

// --- damage to the enemy

void BattleEnemyObject::ReceiveDamage(int damage) {
  BattleEnemyData& enemy = *battle().getNowBattleEnemy();
  enemy.hp -= damage;
  _EnemyHPMeter->AddDamage(enemy);
  if (enemy.hp < 1) {
    enemy.isDead = true;
    // The old figure has to be let go before the next enemy is asked for, because SetInit()
    // overwrites actor_.
    RemoveEnemy();
    battle().NextEnemyCreate();
    return;
  }
  if (!figure()) return;
  // Damage of a tenth of the enemy's life already gives the strongest jolt.
  jolt(std::clamp(10.f * static_cast<float>(damage) / static_cast<float>(enemy.maxHp), 0.35f, 1.f));
  // The jolt above is shown in any case, but the damage animation must not break off an attack,
  // move a stopped enemy or restart itself.
  if (windingUp_ || isStopped_ || figure()->current() == OrvaneCommon::MonsterAnim_Damage) return;
  figure()->play(OrvaneCommon::MonsterAnim_Damage, false);
  figure()->queue(OrvaneCommon::MonsterAnim_Idle, true);
}

// Pushes the enemy aside and lights it up for a moment.
void BattleEnemyObject::jolt(float strength) {
  const Vec2 push{(Random::between(0, 1) ? 18.f : -18.f) * strength, 10 * strength};
  jolt_.cancel();
  // `left` runs from 1 to 0: the figure jumps to the full push and slides back. Positions are
  // counted from enemyPosition_, so jolts that interrupt each other do not add up.
  jolt_ = tween(*actor_, 1, 0, 0.2f, [this, push](float left) {
            actor_->setLocalPosition(enemyPosition_ + push * left);
          }).ease(Ease::outQuad);
  getNowBattleActor()->fadeOverlay({1, 1, 1, 0.6f * strength}, 0.12f);
}

void BattleEnemyObject::EnemyFlashEffect() {
  // Calls during a running flash are ignored.
  if (getNowBattleActor() && !flashing_.running()) flashing_ = run(flash());
}

Step<> BattleEnemyObject::flash() {
  // The figure is asked for again before each flash, as the enemy may be defeated during the wait.
  for (int times = 0; times < 3 && getNowBattleActor(); ++times) co_await getNowBattleActor()->WhiteFlash();
}

// Shows the enemy's defeat: its figure turns white, grows and fades out.
void BattleEnemyObject::RemoveEnemy() {
  if (Skeleton* skeleton = figure()) {
    Object& fallen = *actor_;
    // Ends the jolt and scaling of this figure; it must come before the fade-out starts, or it
    // would cancel that too.
    cancelTweens(fallen);
    getNowBattleActor()->SetRenderStep(ActorDetector::RENDERSTEP::START);
    // A time stop may have left the figure at speed 0, and the animation would not move.
    skeleton->timeScale = 1;
    skeleton->play(OrvaneCommon::MonsterAnim_Damage, false);
    // The scale is copied because SetInit() may change the member for the next enemy during the
    // fade. Halfway, the figure is still 87.5 per cent opaque and 12.5 per cent larger.
    tween(fallen, 0, 1, 0.45f, [&fallen, skeleton, size = initMonsterScale_](float gone) {
      skeleton->color.a = 1 - gone * gone * gone;
      fallen.setScale(size * (1 + 0.25f * gone));
    }).then([&fallen] { fallen.destroy(); });
  } else if (actor_) {  // the enemy was defeated before its figure was loaded
    actor_->destroy();
    ready_ = true;
  }
  actor_ = nullptr;
  battle().movedManager->shake();
  // A defeat during the wind-up of a skill means that attack() will not come to hide the banner.
  showBanner(false);
  _TimeStopIcon->cancelAnimation();
  after(*_EnemyHPObject, 0.3f, [this] { _EnemyHPObject->setActive(false); });
  // The next enemy must not begin in the middle of this one's wind-up.
  windingUp_ = isStopped_ = false;
}

}  // namespace Orvane
