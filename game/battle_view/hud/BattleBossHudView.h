#pragma once
#include <string>

#include "game/base/Engine.h"

namespace Orvane {

// A boss's head plate, and the place behind a boss. Boss fights use the plate and the street of every fight;
// these two stand by.
class BattleBossHudView : public Component {
 public:
  Ref<Object> m_objectBossName, m_objectBossHPBar, m_objectBossHPNum;
  FIELDS(m_objectBossName, m_objectBossHPBar, m_objectBossHPNum)

  void setBossName(const std::string& name);
  void setBossHPBar(int max, int value);
};

class BattleBossBGView : public Component {
 public:
  // The master tables' background 1, from this object's lower left on; null when it is missing.
  Object* createBG();
};

}  // namespace Orvane
