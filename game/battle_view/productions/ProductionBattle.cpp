/*
 * Drives the skeleton animations of a battle. The words, the entrances and the exits all go
 * through play, which moves the object to its parent, restarts the skeleton and hides the object
 * when the animation ends. An entrance adds a second skeleton as background and listens to events
 * inside the animation to time what else appears.
 */
#include "game/battle_view/productions/ProductionBattle.h"

namespace Orvane {

COMPONENT(ProductionBattleCharacter)
COMPONENT(ProductionBattleEnemyPopOut)

void ProductionBattleBase::Init() {
  m_productionMain->play("ef_start", false);
  m_productionMain->on(Skeleton::Moment::end, [this](const auto&) { Destroy(); });
}

void ProductionBattleBase::Destroy() {
  // The callback leaves the member before it runs, so another Destroy cannot run it twice.
  if (const Call gone = std::exchange(onDestroy_, {})) gone();
  object().destroy();
}

void ProductionBattleBase::play(Object& parent, const char* animation) {
  // Because the callback is cleared here, setProductionEndCallBack has to come after the start of
  // an animation, not before it.
  onEnd_ = {};
  object().setParent(&parent);
  object().setWorldPosition({});
  object().setActive(true);
  m_productionMain->reset();
  m_productionMain->play(animation, false);
  m_productionMain->on(Skeleton::Moment::end, [this](const auto&) {
    object().setActive(false);  // before the callback, which may start it again
    // Emptying the member first lets the callback set a new one for the next run without it being
    // wiped afterwards.
    if (const Call ended = std::exchange(onEnd_, {})) ended();
  });
}

void ProductionBattleCharacter::Init(Object& parent, CHARACTER_TYPE type, int order) {
  // Same order as CHARACTER_TYPE: TIMEUP is 3 and picks ef_timeup. A new type needs an entry here,
  // as at() throws past the end.
  static constexpr std::array animations{"ef_start", "ef_win", "ef_lose", "ef_timeup", "ef_finish"};
  play(parent, animations.at(static_cast<std::size_t>(type)));
  m_productionMain->setSorting("Battle", order);
}

void ProductionBattleEnemyPopOut::Init_Come(Object& parent, APPEAR_TYPE type, Ref<Object> targetEnemy,
                                            Ref<Object> hpObject, Call named, Call started) {
  const auto showEnemy = [targetEnemy, hpObject](bool shown) {
    if (targetEnemy) targetEnemy->setActive(shown);
    if (hpObject) hpObject->setActive(shown);
  };
  showEnemy(false);

  const bool boss = type == APPEAR_TYPE::BOSS_ENEMY_FIRST || type == APPEAR_TYPE::BOSS_ENEMY;
  const bool next = type == APPEAR_TYPE::NORMAL_ENEMY;
  // PORTAL_ENEMY_FIRST is neither boss nor next, so it enters like NORMAL_ENEMY_FIRST, with the
  // dark background.
  play(parent, boss ? "battle_boss_come" : next ? "battle_zako_come02" : "battle_zako_come");
  m_productionBG->object().setActive(!boss && !next);
  m_productionBG->play("battle_zako_black", false);
  m_productionMain->on(Skeleton::Moment::event, [=](const Skeleton::Signal& signal) {
    if (signal.event == "come" || signal.event == "come_02") showEnemy(true);
    if (signal.event == "friendly_come" && named) named();
    if (signal.event == "start_c_come" && started) started();
  });
}

void ProductionBattleEnemyPopOut::Init_Out(Object& parent) {
  play(parent, "battle_zako_out");
  m_productionBG->object().setActive(false);
}

void ProductionBattleEnemyPopOut::setOrderInLayer(int front, int back) {
  m_productionMain->setSorting("Battle", front);
  m_productionBG->setSorting("Battle", back);
}

}  // namespace Orvane
