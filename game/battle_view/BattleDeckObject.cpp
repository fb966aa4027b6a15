/*
 * Runs the team's side of a battle: timed attacks, skill gauges and the icons that show them.
 * UserDeckInit() builds the members and starts the gauge timer, after which MyUpdate() lets each
 * member attack when its interval is over. Time and landed hits both feed the gauge through
 * SkillGageCountUp(), and a full gauge leads to useSkill(), by a touch or by itself when automatic
 * skills are on.
 */
#include "game/battle_view/BattleDeckObject.h"

#include "game/battle_view/BattleEnemyObject.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/MovedManager.h"
#include "game/battle_view/effects/BattleBuffIconManager.h"
#include "game/battle_view/effects/BattleEffectManager.h"
#include "game/battle_view/effects/BattleOrderLayer.h"
#include "game/battle_view/hud/BattleMonsterIcon.h"
#include "game/battle_view/result/BattleResultMonsterLevelUp.h"

namespace Orvane {
namespace {

constexpr float gaugeTick = 1.5f;  // the interval in seconds, and also the points added each time
constexpr float pointsOfAHit = 1;

}  // namespace

COMPONENT(BattleDeckObject)

void BattleDeckObject::fields(Slots& slots) {
  detail::listFields(slots, "_CharIconPoint, _PlayerBuffPoint, _BattleMonsterIcon, _BuffIconManager",
                     _CharIconPoint, _PlayerBuffPoint, _BattleMonsterIcon, _BuffIconManager);
}

void BattleDeckObject::UserDeckInit() {
  const DeckMonsters& team = battle().battleDataManager->userDeckMonster;
  for (const auto& [place, data] : team)
    members_.push_back({data.get(), _BattleMonsterIcon.instantiate<BattleMonsterIcon>(&pointOf(place))});
  // This cannot be merged into the loop above: push_back may move the members, and the touch
  // callbacks set here keep their addresses.
  for (Member& member : members_) {
    member.icon->SetInit(*member.data);
    member.icon->onTouch = [this, &member] {
      if (battle().stops(BattleHolds::iconTouch) || !member.data->m_SkillOkFlag) return;
      battle().sound.SE_SKILL_PLAY();
      useSkill(member);
    };
    // Adding no points draws the gauge as the battle data has it, and a gauge that is full already
    // gets its animation or is used at once.
    SkillGageCountUp(member, 0);
  }
  _BuffIconManager->Init(*battle().activeSkillManager, team);
  _BuffIconManager->SetDeckBuffIconParents(_CharIconPoint);
  _BuffIconManager->SetPlayerBuffIconParent(*_PlayerBuffPoint);
  // 1.5 points every 1.5 seconds make one point a second. A tick that falls into a hold adds
  // nothing and is not made up for later.
  every(object(), gaugeTick, [this](std::int64_t) {
    if (battle().stops(BattleHolds::gaugeTick)) return;
    for (Member& member : members_) SkillGageCountUp(member, gaugeTick);
  });
}

void BattleDeckObject::MyUpdate() {
  for (Member& member : members_) {
    member.time += world().frameSeconds();
    // The interval is asked for in each frame, so a changed one also applies to the wait that is
    // already running.
    if (member.time <= battle().activeSkillManager->attackInterval(*member.data)) continue;
    member.time = 0;
    attack(member);
  }
}

// The damage is worked out now, but taken from the enemy when the shot arrives.
void BattleDeckObject::attack(Member& member) {
  MapBattleManager& fight = battle();
  const int place = member.data->deckIndex;
  const ACTOR_ATTRIBUTE element = member.data->attribute();
  const bool critical = BattleDamageManager::IsCritical(member.data->info.criticalRate);
  const int damage = fight.rules().Y_GetTotalMemberDamage(place, critical);
  member.icon->lunge();
  // The callback runs later and needs `member` to stay where it is. The gauge gets its point for
  // the hit only then, not when the shot is fired.
  fight.EnemyMonsterDamageEffectCreate(damage, place, element, [this, &member, damage, element] {
    battle().EnemyDamageADD(damage, true);
    battle().sound.SE_ATTACK_MONSTER(element);
    SkillGageCountUp(member, pointsOfAHit);
  });
}

void BattleDeckObject::SkillGageCountUp(Member& member, float points) {
  const bool full = member.data->ADDSKillGagePoint(points);
  // useSkill() draws the emptied gauge itself, so the lines below are skipped. During a hold the
  // full gauge is shown instead, and the next call after the hold uses it.
  if (full && battle().autoSystem.autoSkill && !battle().stops(BattleHolds::iconTouch))
    return useSkill(member);
  member.icon->UpdateSkillGage(member.data->nowSkillGage, full);
  if (full) member.icon->SkeletonAnimationStart(BattleMonsterIcon::AnimType::SkillStart);
}

void BattleDeckObject::useSkill(Member& member) {
  battle().activeSkillManager->ADDUseSkillQueue({member.data->deckIndex});
  // The gauge is emptied when the skill is queued, not when it is carried out. A second touch then
  // finds m_SkillOkFlag false and cannot queue the skill twice.
  member.data->nowSkillGage = 0;
  member.data->m_SkillOkFlag = false;
  member.icon->UpdateSkillGage(0, false);
  member.icon->SkeletonAnimationStart(BattleMonsterIcon::AnimType::SkillTap);
}

void BattleDeckObject::DeckDamageEffectStart() {
  battle().movedManager->CatchShake();
  for (const Member& member : members_)
    member.icon->SkeletonAnimationStart(BattleMonsterIcon::AnimType::Damage);
}

void BattleDeckObject::levelUp(const std::vector<int>& places) {
  float delay = 0;
  for (const int place : places) {
    // The icons start one after another: three places at 0, 0.05 and 0.1 seconds.
    after(object(), delay, [this, place] {
      BattleResultMonsterLevelUp::Create(pointOf(place), "Battle", BattleOrderLayer::UserDeckEffect);
    });
    delay += 0.05f;
  }
}

}  // namespace Orvane
