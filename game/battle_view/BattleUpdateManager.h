#pragma once
#include <vector>

#include "game/base/Engine.h"
#include "game/battle/BattleHolds.h"

namespace Orvane {

class MapBattleManager;

// A part of the battle layer. Parts don't hold each other: they ask the battle for what they need.
class Y_BattleBase : public Component {
 public:
  virtual void MyUpdate() {}  // in every frame in which nothing holds the fight up

 protected:
  MapBattleManager& battle() const;
};

// Knows what holds the battle up, and steps its parts while nothing does.
class BattleUpdateManager : public Y_BattleBase {
 public:
  std::vector<Ref<Y_BattleBase>> updateList;
  FIELDS(updateList)

  bool isPause = true, isEnd = false, nowSkillPlay = false, isDialogMode = false;
  bool stops(BattleHolds::Activity activity) const;

 protected:
  void frame() override;
};

}  // namespace Orvane
