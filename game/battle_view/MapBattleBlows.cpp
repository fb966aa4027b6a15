#include "engine/input/Input.h"
#include "game/battle_view/BattleDeckObject.h"
#include "game/battle_view/BattleEnemyObject.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/effects/BattleEffectManager.h"
#include "game/battle_view/hud/BattleUIUpdater.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/net/api/UseItem.h"

namespace Orvane {

// A tap anywhere on the screen damages the enemy and earns a coin.
class BattleUserAction : public Y_BattleBase {
 public:
  void MyUpdate() override {
    MapBattleManager& fight = battle();
    if (!fight._UserTapAction || !input().down()) return;
    const int damage = fight.rules().Y_GetTotalTapDamage();
    // Counts the tap before its damage, which may end the battle: the report made then includes this tap.
    game().user->achievement.addTap(true);
    if (fight.nowBattleMode() != BATTLEMODE::PORTALBATTLE)
      fight.AddCoin(1);  // boss fights pay no coins for taps
    fight.sound.SE_Tap();
    fight.effectManager->TapDamageEffectCreate(damage);
    fight.EnemyDamageADD(damage, true);
  }
};
COMPONENT(BattleUserAction)

void MapBattleManager::EnemyMonsterDamageEffectCreate(int damage, int deckIndex, ACTOR_ATTRIBUTE element,
                                                      Call arrived) {
  const float rate = BattleDamageManager::GetElementValue(element, getNowBattleEnemy()->attribute());
  effectManager->DeckAttackEffectStart(battleDeck->pointOf(deckIndex), battleEnemy->drawHitPoint(), deckIndex,
                                       element, damage, rate, std::move(arrived));
}

void MapBattleManager::EnemyDamageADD(int damage, bool isUser) {
  const bool isBoss = mode_ == BATTLEMODE::PORTALBATTLE;
  if (stops(isBoss ? BattleHolds::hitOnBoss : BattleHolds::hitOnEnemy)) return;
  if (isUser) dps_.add(damage);
  if (isUser && isBoss) session().portalProgressInfo->ADDDamage(damage);
  battleEnemy->ReceiveDamage(damage);
}

void MapBattleManager::UserDamageADD(int damage) {
  if (stops(BattleHolds::hitOnParty)) return;
  if (const auto covered = static_cast<int>(activeSkillManager->barrierSkillData.size())) {
    effectManager->BarrierEffect_HIT(covered);
  } else {
    effectManager->BarrierEffect_END();
    battleDeck->DeckDamageEffectStart();
  }
  party().hp = std::max(party().hp - damage, 0);
  uiUpdater->UserLifeUpdate();
  if (party().hp < 1) BattleEnd(EndPattern::Lose);
}

void MapBattleManager::UsedHealItem() {
  BattleUserData& user = party();
  if (stops(BattleHolds::heal) || user.hp >= user.maxHP || user.getNowItemValue() < 1 || user.healPower < 1)
    return;
  ++user.usedHealCount;
  --user.healItem()->value;
  user.hpUpdate(user.healPower);
  uiUpdater->UserLifeUpdate();
  uiUpdater->HealItemValueUpdate();
  sound.SE_USED_HEAL();
  autoSystem.usedHeal = true;
  after(object(), 1, [this] { autoSystem.usedHeal = false; });
  // The heal stays, whatever the server answers. Another one may be under way when it fails. When the items were loaded
  // meanwhile, they may still have held this one.
  const auto answered = [stack = std::weak_ptr(user.healItem())](const Net::Api::UseItemResponse& reply) {
    if (!reply.success || stack.expired()) doubtBelongings();
  };
  const auto call = std::make_shared<Net::Api::UseItem>(answered, user.healItemID, 1);
  call->SetUnawaited();
  call->Request();
}

// The coin counts for the report at once, but the counter on the screen waits until the coin has flown there.
void MapBattleManager::AddCoin(int count) {
  if (!_UserTapAction) return;
  party().coin += count;
  effectManager->CreateMoney(whileAlive([this, count] { uiUpdater->CoinTextUpdate(count); }));
  sound.SE_COIN_PICKUP();
}

}  // namespace Orvane
