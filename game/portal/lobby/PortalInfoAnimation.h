#pragma once
#include <string>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

namespace Orvane {

// Tells over a portal's page that its level has risen, then of the player's new title there, while nothing
// takes touches. The game does not use it at present: no reply says that either has just happened.
class PortalInfoAnimation : public Component {
 public:
  static PortalInfoAnimation& Create();

  Ref<Skeleton> portalLevelSkeletion, portalPositionSkeletion;
  FIELDS(portalLevelSkeletion, portalPositionSkeletion)

  // Plays those that have a name, and goes.
  void setAnimation(const std::string& level, const std::string& position) { run(play(level, position)); }

 private:
  Step<> play(std::string level, std::string position);
  Step<> playOne(Ref<Skeleton> skeleton, std::string animation);
};

}  // namespace Orvane
