#include "game/battle_view/productions/ProductionBattleMonsterJoin.h"

#include "game/actor/ActorDetector.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"

namespace Orvane {

COMPONENT(ProductionBattleMonsterJoin)

void ProductionBattleMonsterJoin::create(std::function<void(ProductionBattleMonsterJoin*)> callback) {
  LoadManager::loadAsync(
      "ui/battle", "BattleMonsterJoin", "", AssetType::Prefab,
      [callback = std::move(callback)](LoadState& load) {
        callback(load.m_prefab ? &load.m_prefab.instantiate<ProductionBattleMonsterJoin>() : nullptr);
      });
}

void ProductionBattleMonsterJoin::Init(const std::string& monsterID) {
  const MonsterInfo* monster = game().master.getMonsterInfo(monsterID);
  if (!monster || m_skeleton) return;
  const auto arrived = [this](Object* figure) {
    if (figure) GetComplete();
  };
  m_skeleton = game()
                   .createMonsterActorObject(&object(), *monster, 0, 0, MONSTERTYPE::UI, whileAlive(arrived),
                                             MOTION::APPEAR)
                   .object();
}

void ProductionBattleMonsterJoin::GetComplete() {
  m_skeleton->setActive(false);
  m_productionMain->play("mon_join_rare0", false);
  m_productionMain->queue("mon_join_rare0_loop", true);
  m_productionBG->play("mon_join_rare0bg", false);
  m_productionBG->queue("mon_join_rare0bg_loop", true);
  m_productionBG->on(Skeleton::Moment::event, [this](const Skeleton::Signal& signal) {
    if (signal.event == "monster_come") reveal();
  });
}

// The monster grows out of the light and is white at first.
void ProductionBattleMonsterJoin::reveal() {
  constexpr float growth = 0.3f;
  m_skeleton->setWorldPosition(m_productionBG->boneWorld("monster_point").value_or(Vec2{}));
  ActorDetector& view = m_skeleton->get<ActorDetector>();
  view.setLayer(m_layername, -7);
  m_skeleton->setActive(true);
  view.fadeOverlay({1, 1, 1, 1}, growth);
  tween(*m_skeleton, 0, 1, growth, [monster = m_skeleton](float size) { monster->setScale(size); });
}

}  // namespace Orvane
