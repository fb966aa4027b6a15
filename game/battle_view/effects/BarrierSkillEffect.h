#pragma once
#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

namespace Orvane {

// The shield over the party. A new one for one or two hits shows so at first; then it stands whole. A hit cracks it
// when two are left, more so at one, and the last one breaks it.
class BarrierSkillEffect : public Component {
 public:
  Ref<Skeleton> _Effect1, _Effect2;  // the shield, and the flash of a hit
  FIELDS(_Effect1, _Effect2)

  void BarrierStart(int count);
  void BarrierHit(int count);
  void BarrierEnd();

 private:
  bool isStarted_ = false;
};

}  // namespace Orvane
