/*
 * Plays the pictures of a fight on skeletons and number templates. playOnce shows a skeleton and
 * hides it again at its end, and freeSlash reads that hidden state to find a pair it can use
 * again. Damage is not worked out here: the callbacks arrived and lands tell the caller when a
 * picture has reached its moment. SetInit supplies stopped_; once it returns true, tap numbers
 * stay away and the enemy's attack is broken off.
 */
#include "game/battle_view/effects/BattleEffectManager.h"

#include <numbers>

#include "game/actor/ActorDetector.h"
#include "game/battle_view/effects/BarrierSkillEffect.h"
#include "game/battle_view/effects/CoinProductionManager.h"
#include "game/battle_view/effects/DamageTextView.h"
#include "game/battle_view/effects/MathfUtils.h"
#include "game/core/LoadManager.h"

namespace Orvane {

COMPONENT(BattleEffectManager)

namespace {

constexpr Color NORMAL_ASSIST_DAMAGE_COLOR{1, 1, 1, 1}, RESIST_ASSIST_DAMAGE_COLOR{0, 0.8f, 1, 1},
    WEAK_ASSIST_DAMAGE_COLOR{1, 0.5f, 0.5f, 1};

// The suffixes stand in the numeric order of ACTOR_ATTRIBUTE: stage "bullet" with value 1 gives
// taptap_attack_bullet_FIRE. A value beyond the table makes at() throw.
std::string shotAnimation(const char* stage, ACTOR_ATTRIBUTE element) {
  static constexpr std::array suffixes{"_NONE", "_FIRE", "_COLD", "_THUNDER", "_LIGHT", "_DARK"};
  return std::string("taptap_attack_") + stage + suffixes.at(static_cast<std::size_t>(element));
}

// Between two uses an effect's object is switched off, so that it costs nothing.
void playOnce(Skeleton& effect, std::string_view animation) {
  effect.reset();
  effect.object().setActive(true);
  effect.play(animation, false);
  effect.on(Skeleton::Moment::end, [&effect](const auto&) { effect.object().setActive(false); });
}

void stop(Ref<Skeleton> effect) {
  effect->reset();
  effect->object().setActive(false);
}

}  // namespace

void BattleEffectManager::SetInit(std::function<bool()> stopped) {
  stopped_ = std::move(stopped);
  LoadManager::loadAsync(
      "ui/battle", "BattleBarrierEffect", "", AssetType::Prefab, whileAlive([this](LoadState& loaded) {
        // Set before the prefab is checked, so a failed load does not hold up a caller that waits
        // for it. barrierEffect_ then stays empty, and the barrier methods test for that.
        initialized_ = true;
        if (loaded.m_prefab)
          barrierEffect_ = loaded.m_prefab.instantiate<BarrierSkillEffect>(_UserEffectPoint.get());
      }));
}

DamageTextView* BattleEffectManager::number(const Template& kind, Vec2 place, int damage) {
  // While the battle is hidden, a number would never finish its animation and never disappear.
  if (!active() || !kind.exists()) return nullptr;
  auto& made = kind.instantiate<DamageTextView>(_DamageEffectCanvasPoint.get());
  made.object().setLocalPosition(place);
  made.Play(damage);
  return &made;
}

void BattleEffectManager::TapDamageEffectCreate(int damage) {
  constexpr Vec2 from{270, 440};
  constexpr float flight = 0.7f;  // seconds, until the number is gone
  DamageTextView* made = stopped_() ? nullptr : number(_TapDamageEffect, from, damage);
  if (!made) return;
  // The points are (270, 440), (150, 410), (270, 440) and (155, 590): the number swings to the
  // left and ends 150 higher than it began.
  const std::array path{from, from + Vec2{-120, -30}, from, from + Vec2{-115, 150}};
  tween(made->object(), 0, 1, flight, [made, path](float t) {
    made->object().setLocalPosition(MathfUtils::BezierCurve(path, t));
  }).ease(Ease::outQuint);
}

DamageTextView* BattleEffectManager::MonsterDamageEffectCreate(Vec2 place, int damage, bool isCritical,
                                                               float elementRate) {
  DamageTextView* made = number(isCritical ? _MonsterCriticalEffect : _MonsterDamageEffect, place, damage);
  // A critical hit ignores the element. Otherwise a rate of 0.5 gives the resist colour, 2 the
  // weak colour and exactly 1 the normal one.
  if (made)
    made->color = isCritical || elementRate == 1 ? NORMAL_ASSIST_DAMAGE_COLOR
                  : elementRate < 1              ? RESIST_ASSIST_DAMAGE_COLOR
                                                 : WEAK_ASSIST_DAMAGE_COLOR;
  return made;
}

void BattleEffectManager::SkillDamageEffectCreate(int damage, bool isCritical, Vec2 enemyCenter) {
  number(isCritical ? _SkillCriticalEffect : _SkillDamageEffect, enemyCenter, damage);
}

void BattleEffectManager::DeckAttackEffectStart(const Object& icon, Vec2 target, int deckIndex,
                                                ACTOR_ATTRIBUTE element, int damage, float elementRate,
                                                Call arrived) {
  Skeleton& shot = *_DeckMenberAttackEffeck.at(deckIndex);
  shot.object().setWorldPosition(icon.worldPosition() + Vec2{0, 54});
  // The number jumps in a different direction for each place, so that five at once can be read.
  const Vec2 leap{static_cast<float>(deckIndex - 2) * 58, deckIndex % 2 ? 120.f : 44.f};
  // arrived runs before the number is made, so the damage does not depend on the picture: in a
  // hidden battle number returns null and the move is skipped. For places 0 to 4 the leap is -116,
  // -58, 0, 58 and 116 sideways, and 120 upwards at odd places, 44 at the others.
  runLasting(shoot(shot, target, element, [=, this] {
    if (arrived) arrived();
    if (DamageTextView* made = MonsterDamageEffectCreate(target, damage, false, elementRate))
      moveTo(made->object(), target.x + leap.x, target.y + leap.y, 0.25f).ease(Ease::outCubic);
  }));
}

// The same skeleton plays the three stages in turn. It charges at the icon for 0.23 seconds and
// flies for 0.1, so arrived runs about a third of a second after the start.
Step<> BattleEffectManager::shoot(Ref<Skeleton> shot, Vec2 target, ACTOR_ATTRIBUTE element, Call arrived) {
  shot->object().setAngle(0);
  playOnce(*shot, shotAnimation("auto", element));
  co_await seconds(0.23);

  const Vec2 way = target - shot->object().localPosition();
  // atan2 gives 0 for a target to the right, while the bullet's picture points up at angle 0,
  // hence the 90 degrees. A way of (0, 300) gives angle 0, and (300, 0) gives -90.
  shot->object().setAngle(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> - 90);
  playOnce(*shot, shotAnimation("bullet", element));
  co_await moveTo(shot->object(), target.x, target.y, 0.1f);

  // Undoes the turn of the flight, so that the impact stands upright.
  shot->object().setAngle(0);
  playOnce(*shot, shotAnimation("impact", element));
  arrived();
}

void BattleEffectManager::CreateMoney(Call arrived) {
  _CoinManager->createCoin({270, 600}, std::move(arrived));
}

void BattleEffectManager::StartEnemyAttackForce(onMotionComplate callback) {
  playOnce(*_EnemyAttackEffect3, "zako_tame");
  // Calling an empty std::function throws, so a handler is added just for a real callback.
  if (callback)
    _EnemyAttackEffect3->on(Skeleton::Moment::end, [callback = std::move(callback)](const auto&) {
      callback(MOTIONSTATE::COMPLATE);
    });
  // stopped_ is asked when the animation sends an event, so the charge can run on for a moment
  // after the fight has stopped.
  _EnemyAttackEffect3->on(Skeleton::Moment::event, [this](const auto&) {
    if (stopped_()) stop(_EnemyAttackEffect3);
  });
}

// Both halves must be hidden, because each is switched off at the end of its own animation. The
// returned pointer leads into the vector and holds until the next emplace_back, which may move the
// elements.
const BattleEffectManager::EnemyAttackEffect* BattleEffectManager::freeSlash() {
  for (const EnemyAttackEffect& slash : enemyAttackEffects_)
    if (!slash.front->object().activeSelf() && !slash.back->object().activeSelf()) return &slash;
  const Template front = LoadManager::load("Prefabs/NewBattle/Effect/Enemy/Enemy_attack001"),
                 back = LoadManager::load("Prefabs/NewBattle/Effect/Enemy/Enemy_attack002");
  // Checked before either half is made, so that no incomplete pair enters the pool.
  if (!front || !back) return nullptr;
  return &enemyAttackEffects_.emplace_back(
      EnemyAttackEffect{front.instantiate<Skeleton>(_EnemyEffectPoint.get()),
                        back.instantiate<Skeleton>(_EnemyEffectPoint.get())});
}

void BattleEffectManager::StartEnemyAttackEffect(Call lands) {
  const EnemyAttackEffect* free = freeSlash();
  if (!free) return lands();  // without a picture the attack still does damage
  playOnce(*free->front, "zako_attack001");
  playOnce(*free->back, "zako_attack002");
  // The handler keeps a copy of the pair, because the vector may grow while the slash plays. At
  // zangeki_start a stopped fight does not yet break off the slash; at another event it does, and
  // lands is then not called.
  free->back->on(Skeleton::Moment::event, [this, slash = *free, lands](const Skeleton::Signal& signal) {
    if (stopped_() && signal.event != "zangeki_start") {
      stop(slash.front);
      stop(slash.back);
    } else if (signal.event == "deck_damage_start") {
      lands();
    }
  });
}

// The due flag is cleared even when count is 0, so a barrier that was used up unseen does not
// appear later. Without a new barrier, the call just shows again what HideBarrierEffect switched
// off.
void BattleEffectManager::BarrierEffect_START(int count) {
  if (!barrierEffect_) return;
  barrierEffect_->object().setActive(true);
  // All hits that a new barrier covers may be used up before it is shown.
  if (std::exchange(isBarrierDue_, false) && count > 0) barrierEffect_->BarrierStart(count);
}

void BattleEffectManager::BarrierEffect_HIT(int count) {
  if (barrierEffect_) barrierEffect_->BarrierHit(count);
}

void BattleEffectManager::BarrierEffect_END() {
  if (barrierEffect_) barrierEffect_->BarrierEnd();
}

// The barrier's own started flag stays as it is, so hits that come while it is hidden still pass
// the check in BarrierHit.
void BattleEffectManager::HideBarrierEffect() {
  if (barrierEffect_) barrierEffect_->object().setActive(false);
}

}  // namespace Orvane
