#pragma once
#include <string>

#include "engine/text/Text.h"
#include "game/battle_view/productions/PopUpPlate.h"

namespace Orvane {

// The plate with the name of an enemy that has just appeared.
class MonsterNameAppearance : public PopUpPlate {
 public:
  enum class MONSTER_FRIEND_TYPE { GOOD_MONSTER, EVIL_MONSTER, EVENT_MONSTER };

  Ref<Text> m_monsterName;
  Ref<Object> m_goodMonster, m_evilMonster, m_eventMonster;
  FIELDS_OF(PopUpPlate, m_monsterName, m_goodMonster, m_evilMonster, m_eventMonster)

  static MonsterNameAppearance* Create(Object& parent);  // hidden; null when its template is missing
  void Init(const std::string& name, MONSTER_FRIEND_TYPE type);
};

}  // namespace Orvane
