#pragma once
#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

namespace Orvane {

// The shield over the party. It cracks when two hits are left, more so at one, and breaks at the last.
class BarrierSkillEffect : public Component {
 public:
  Ref<Skeleton> _Effect1, _Effect2;  // the shield, and the flash of a hit
  FIELDS(_Effect1, _Effect2)

  void BarrierStart(int count);
  void BarrierHit(int count);
  void BarrierEnd();

 private:
  bool isStart = false;
};

}  // namespace Orvane
