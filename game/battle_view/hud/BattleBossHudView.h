#pragma once
#include <string>

#include "game/base/Engine.h"

namespace Orvane {

// A plate with a boss's name and life, and a background for a boss. Not used at present: boss fights show the
// same plate and background as any other fight.
class BattleBossHudView : public Component {
 public:
  Ref<Object> m_objectBossName, m_objectBossHPBar, m_objectBossHPNum;
  FIELDS(m_objectBossName, m_objectBossHPBar, m_objectBossHPNum)

  void setBossName(const std::string& name);
  void setBossHPBar(int max, int value);
};

class BattleBossBGView : public Component {
 public:
  // Creates background 1 of the master tables, with its lower left corner at this object.
  // Null when it is missing.
  Object* createBG();
};

}  // namespace Orvane
