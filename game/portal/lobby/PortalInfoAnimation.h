#pragma once
#include <string>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

namespace Orvane {

// Two animations over a portal's page, during which touches are blocked: the portal's level has risen, and
// the player has a new title there. Unused at present, because no reply tells that either has happened.
class PortalInfoAnimation : public Component {
 public:
  static PortalInfoAnimation& Create();

  Ref<Skeleton> portalLevelSkeletion, portalPositionSkeletion;
  FIELDS(portalLevelSkeletion, portalPositionSkeletion)

  // Plays the animations whose names are not empty, then destroys itself.
  void setAnimation(const std::string& level, const std::string& position) { run(play(level, position)); }

 private:
  Step<> play(std::string level, std::string position);
  Step<> playOne(Ref<Skeleton> skeleton, std::string animation);
};

}  // namespace Orvane
