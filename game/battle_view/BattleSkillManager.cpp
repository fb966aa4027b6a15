/*
 * Plays skills in two routines that run side by side: chain_ for the members' queue and
 * enemySkill_ for the enemy. MyUpdate starts a chain when a skill is queued and none is running.
 * The chain goes from the cut-in to the effects, and strike passes their damage to
 * MapBattleManager. While the chain runs it keeps nowSkillPlay raised, which other parts of the
 * battle wait for or are held by. BattleEnd stops both routines and undoes what a broken-off chain
 * has changed on the screen.
 */
#include "game/battle_view/BattleSkillManager.h"

#include "game/base/Flag.h"
#include "game/battle_view/BattleDeckObject.h"
#include "game/battle_view/BattleEnemyObject.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/MovedManager.h"
#include "game/battle_view/effects/BattleEffectManager.h"
#include "game/battle_view/effects/SkillEffectGenerator.h"
#include "game/battle_view/productions/SkillCutInProduction.h"

namespace Orvane {
namespace {

constexpr float cutInSeconds = 1.5f;
constexpr float longestEffect = 4;  // seconds; the next effect does not wait longer than that

// The damage of these types is a share of hit points. It comes from GetParcentageDamage instead of
// the attack formula.
bool isShare(SKILL_TYPE type) {
  return type == SKILL_TYPE::PERCENTAGE_NOWHP || type == SKILL_TYPE::PERCENTAGE_MAXHP;
}

}  // namespace

COMPONENT(BattleSkillManager)

void BattleSkillManager::SetInit() {
  effectGenerator_ = SkillEffectGenerator::create(object());
  skillCutIn_ = SkillCutInProduction::SkillCutInCreate(object());
  // Skills also play without a cut-in; SkillStart checks for it again.
  if (!skillCutIn_ || battle().nowBattleMode() == BATTLEMODE::MAPBATTLE) return;
  // Nest and boss fights go on during a cut-in, so it is smaller there and leaves most of the fight visible.
  skillCutIn_->object().setScale(0.66f);
  skillCutIn_->object().setWorldPosition({0, 40});
}

void BattleSkillManager::frame() {
  // This runs outside the update list, so the lifetimes obey their own hold and not the one that
  // stops MyUpdate.
  battle().activeSkillManager->SkillTimeCheck(world().frameSeconds(),
                                              battle().stops(BattleHolds::skillLifetimes));
}

void BattleSkillManager::MyUpdate() {
  // A skill queued during a chain is played by that chain. If a hold ended the chain first, the
  // skill waits in the queue until MyUpdate runs again.
  if (!chain_.running() && battle().activeSkillManager->SkillQueueCheck()) chain_ = run(playChain());
}

// Nest and boss fights go on during a skill, so they are darkened less.
void BattleSkillManager::dim(Image& image, bool on) const {
  const float dimmed = battle().nowBattleMode() == BATTLEMODE::MAPBATTLE ? 0.7f : 0.4f;
  // An older fade-out may still be running, and its last step would switch off the image that is
  // enabled here.
  cancelTweens(image.object());
  image.setEnabled(true);
  // The fade starts from the present alpha, so a change of direction halfway does not make the
  // picture jump.
  tween(image.object(), image.color.a, on ? dimmed : 0, 1, [&image](float alpha) { image.color.a = alpha; })
      .ease(Ease::outQuint)
      .then([&image, on] { image.setEnabled(on); });
}

// --- the members' skills

// Plays the skills of the queue until it is empty or the battle is held.
Step<> BattleSkillManager::playChain() {
  ActiveSkillManager& skills = *battle().activeSkillManager;
  battle().updateManager->nowSkillPlay = true;
  battle().effectManager->HideBarrierEffect();
  if (battle().nowBattleMode() == BATTLEMODE::MAPBATTLE) dim(*_SkillBackGround, true);
  // MyUpdate starts the chain only with a skill in the queue, so the first pass needs no check.
  do {
    co_await SkillStart();
  } while (skills.SkillQueueCheck() && !battle().stops(BattleHolds::nextSkill));
  endChain();
  // Brings back the barrier that was hidden at the start, for as many barrier skills as are active
  // now.
  battle().effectManager->BarrierEffect_START(static_cast<int>(skills.barrierSkillData.size()));
}

// Plays the first skill of the queue: the cut-in, then one effect after the other.
Step<> BattleSkillManager::SkillStart() {
  ActiveSkillManager& skills = *battle().activeSkillManager;
  const int place = skills.skillQueue.front().deckIndex;
  const DeckSkillData& skill = *skills.skillOf(place);
  // Puts the previous skill's member back before the next one comes to the front.
  ResetDeckIconPoint();
  battle().battleDeck->pointOf(place).setParent(_DeckFrontPoint.get());
  dim(*_SkillBackGround2, true);
  if (skillCutIn_)
    skillCutIn_->ProductionStart(skill.info->name,
                                 battle().battleDataManager->userDeckMonster.at(place)->attribute());
  co_await seconds(cutInSeconds);
  dim(*_SkillBackGround2, false);
  // The loop ends when the step just played is the last one, found by its address. The skill
  // therefore needs at least one step, and ReceiveUseSkillQueue must return elements of this same
  // list.
  for (const SkillStep* step = nullptr; step != &skill.steps.back();) {
    step = &skills.ReceiveUseSkillQueue();
    co_await playEffect(place, step->slot);
    if (step->delay > 0) co_await seconds(step->delay);
  }
}

// Starts one effect of the skill, shows it, and waits until the first of its pictures has faded.
Step<> BattleSkillManager::playEffect(int place, int slot) {
  const auto effect = battle().activeSkillManager->ADDUseSkillData(place, slot);
  const Flag shown;
  // All pictures share this callback, so the first to finish raises the flag. When there is
  // nothing to show, it is called directly and the wait below ends at once.
  const auto over = shown.raise();
  const std::vector<int> members = membersFor(*effect);
  if (effectGenerator_ && effect->_Target == SKILL_TARGET::ENEMY)
    effectGenerator_->setEffectToEnemy(*battle().battleEnemy->effectPoint, effect->_objID, 0, over);
  else if (effectGenerator_ && !members.empty())
    for (const int member : members)
      effectGenerator_->setEffectToDeck(battle().battleDeck->pointOf(member), effect->_objID, 0, over);
  else
    over();

  if (effect->_Type == SKILL_TYPE::BARRIER) battle().effectManager->SetBarrierSkillCreate();
  // The blow falls when the pictures start, not when they have faded.
  if (effect->_Type == SKILL_TYPE::DAMAGE || isShare(effect->_Type)) strike(place, *effect);
  const double giveUp = world().time() + longestEffect;
  co_await until([&shown, giveUp] { return shown.isRaised() || world().time() > giveUp; });
}

// A member is chosen when the effect is for the whole deck, names its place, or matches its
// attribute. The attribute counts only when no places are listed, so it cannot widen a list.
std::vector<int> BattleSkillManager::membersFor(const UsedSkillData& effect) const {
  std::vector<int> places;
  for (const auto& [place, member] : battle().battleDataManager->userDeckMonster)
    if (effect._TargetDeckALL || effect.checkTargetIndex(place) ||
        (effect._TargetDeckIndex.empty() && effect._Target_Attr != ACTOR_ATTRIBUTE::NONE &&
         member->attribute() == effect._Target_Attr))
      places.push_back(place);
  return places;
}

void BattleSkillManager::strike(int place, const UsedSkillData& effect) {
  MapBattleManager& fight = battle();
  // The remaining effects of a chain still show their pictures after the enemy has fallen, but do
  // no damage.
  if (fight.EnemyDeadCheck()) return;
  const BattleMonsterData& member = *fight.battleDataManager->userDeckMonster.at(place);
  // Shares of hit points are never critical, and for them the chance is not even rolled.
  const bool critical = !isShare(effect._Type) && BattleDamageManager::IsCritical(member.info.criticalRate);
  const int damage = isShare(effect._Type) ? fight.rules().GetParcentageDamage(effect)
                                           : fight.rules().Y_GetTotalSkillDamage(place, effect, critical);
  fight.effectManager->SkillDamageEffectCreate(damage, critical, fight.battleEnemy->getNowEnemyCenter());
  fight.sound.SE_ATTACK_MONSTER(member.attribute());
  fight.movedManager->shake();
  // Comes last, because this damage may defeat the enemy and end the battle.
  fight.EnemyDamageADD(damage, true);
}

// Also called for a chain that is broken off at any point, so it resets the flag, both darkenings
// and the icons, whichever of them were changed.
void BattleSkillManager::endChain() {
  battle().updateManager->nowSkillPlay = false;
  dim(*_SkillBackGround, false);
  dim(*_SkillBackGround2, false);
  ResetDeckIconPoint();
}

void BattleSkillManager::ResetDeckIconPoint() {
  for (const Ref<Object>& point : battle().battleDeck->_CharIconPoint)
    if (point->parent() != _DeckInitPoint.get()) point->setParent(_DeckInitPoint.get());
}

// --- the enemy's skill

void BattleSkillManager::EnemySkillStart() { enemySkill_ = run(playEnemySkill()); }

// Each effect does damage. The routine uses a copy of the skill, because in a nest the next enemy
// replaces the original.
Step<> BattleSkillManager::playEnemySkill() {
  // Needs a living enemy, because getNowBattleEnemy returns null for a dead one.
  const EnemySkillData skill = battle().getNowBattleEnemy()->skillData;
  for (const SkillStep& step : skill.steps) {
    MapBattleManager& fight = battle();
    // A hold does not delay the skill but ends it: the steps that are left are dropped.
    if (fight.stops(BattleHolds::hitOnParty)) co_return;
    if (effectGenerator_ && step.object) {
      if (static_cast<SKILL_TARGET>(step.state->target) == SKILL_TARGET::ENEMY)
        effectGenerator_->setEffectToEnemy(*fight.battleEnemy->effectPoint, step.object->id);
      else
        for (const int place : skill.targetList)
          effectGenerator_->setEffectToDeck(fight.battleDeck->pointOf(place), step.object->id);
    }
    // Each step hits the whole party's life once, also when it has no picture. A skill with three
    // steps hits three times.
    fight.UserDamageADD(isShare(static_cast<SKILL_TYPE>(step.state->type))
                            ? fight.rules().GetParcentageDamage(skill)
                            : fight.rules().Y_GetTotalEnemySkillDamage(skill));
    co_await seconds(step.delay);
  }
}

void BattleSkillManager::BattleEnd() {
  // Has to be asked before stop(), after which the chain no longer counts as running.
  if (chain_.running()) endChain();
  chain_.stop();
  enemySkill_.stop();
  // With an empty queue MyUpdate has no reason to start a new chain.
  battle().activeSkillManager->skillQueue.clear();
  battle().activeSkillManager->SkillDataClear();
}

}  // namespace Orvane
