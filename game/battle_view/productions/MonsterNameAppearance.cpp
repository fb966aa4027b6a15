/*
 * Builds the plate from its template and fills it in; Init ends by hiding it, so it stays unseen
 * until StartAppearance runs.
 */
#include "game/battle_view/productions/MonsterNameAppearance.h"

#include "game/core/LoadManager.h"

namespace Orvane {

COMPONENT(MonsterNameAppearance)

MonsterNameAppearance* MonsterNameAppearance::Create(Object& parent) {
  const Template plate = LoadManager::load("Prefabs/Battle/ProductionEffect/Appearance");
  return plate ? &plate.instantiate(&parent, false).get<MonsterNameAppearance>() : nullptr;
}

void MonsterNameAppearance::Init(const std::string& name, MONSTER_FRIEND_TYPE type) {
  // An empty name leaves the text that the plate already shows.
  if (!name.empty()) m_monsterName->text = name;
  m_goodMonster->setActive(type == MONSTER_FRIEND_TYPE::GOOD_MONSTER);
  m_evilMonster->setActive(type == MONSTER_FRIEND_TYPE::EVIL_MONSTER);
  m_eventMonster->setActive(type == MONSTER_FRIEND_TYPE::EVENT_MONSTER);
  Hide();
}

}  // namespace Orvane
