/*
 * Loads the production, creates the monster's figure and plays the join animation around it. Init
 * requests the figure, its arrival starts both skeletons in GetComplete, and an event of the
 * background skeleton leads to reveal. Until that event the figure stays switched off.
 */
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
  // A second call is ignored once a figure has been requested, so one production shows one
  // monster.
  if (!monster || figure_) return;
  const auto arrived = [this](Object* figure) {
    if (figure) GetComplete();
  };
  // GetComplete uses figure_, which is set when this call returns, so the figure has to arrive
  // after that.
  figure_ = game()
                .createMonsterActorObject(&object(), *monster, 0, 0, MONSTERTYPE::UI, whileAlive(arrived),
                                          MOTION::APPEAR)
                .object();
}

void ProductionBattleMonsterJoin::GetComplete() {
  figure_->setActive(false);
  m_productionMain->play("mon_join_rare0", false);
  // The loop is queued behind the opening, so the picture stays alive until Destroy.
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
  // Without the bone the monster appears at the world origin.
  figure_->setWorldPosition(m_productionBG->boneWorld("monster_point").value_or(Vec2{}));
  ActorDetector& view = figure_->get<ActorDetector>();
  view.setLayer(m_layername, -7);
  figure_->setActive(true);
  view.fadeOverlay({1, 1, 1, 1}, growth);
  // The lambda holds its own copy of the reference and does not need this component. Growth and
  // the fading of the white overlay take the same 0.3 seconds.
  tween(*figure_, 0, 1, growth, [monster = figure_](float size) { monster->setScale(size); });
}

}  // namespace Orvane
