#pragma once
#include <vector>

#include "game/base/Engine.h"
#include "game/battle/BattleHolds.h"

namespace Orvane {

class MapBattleManager;

// Base class for the parts of the battle layer. Parts don't keep references to each other, they reach each
// other through `battle()`.
class Y_BattleBase : public Component {
 public:
  virtual void MyUpdate() {}  // called each frame, unless something holds the battle

 protected:
  MapBattleManager& battle() const;
};

// Knows what holds the battle at the moment, and updates the parts while nothing does.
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
