/*
 * Plays up to two skeleton animations in sequence and then destroys the object that carries them.
 * play waits for playOne twice, so the second animation starts only when the first has ended or
 * was skipped.
 */
#include "game/portal/lobby/PortalInfoAnimation.h"

#include "game/audio_fx/playToEnd.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/navigation/LayerSet.h"

namespace Orvane {

COMPONENT(PortalInfoAnimation)

namespace {

// Blocks all touches while it exists.
struct TouchBlocker {
  TouchBlocker() {
    if (catcher) catcher->showNoImage();
  }
  ~TouchBlocker() {
    if (catcher) catcher->hideNoImage();
  }
  const Ref<Connecting_Anim> catcher = Connecting_Anim::getInstance();
};

}  // namespace

PortalInfoAnimation& PortalInfoAnimation::Create() {
  return Template("Prefabs/Production/PortalInfoAnimation")
      .instantiate<PortalInfoAnimation>(LayerSet::getParentCanvasPanel("UIFPanel"));
}

// The names are taken by value because the step can outlive the strings of its caller.
Step<> PortalInfoAnimation::play(std::string level, std::string position) {
  co_await playOne(portalLevelSkeletion, level);
  co_await playOne(portalPositionSkeletion, position);
  object().destroy();
}

Step<> PortalInfoAnimation::playOne(Ref<Skeleton> skeleton, std::string animation) {
  // Returns before the blocker exists, so an empty name never interrupts touches.
  if (animation.empty()) co_return;
  // Lives in the coroutine's frame, so it holds across the wait below and is released when the
  // step ends.
  const TouchBlocker blocker;
  skeleton->object().setActive(true);
  skeleton->play(animation, false);
  co_await endOfAnimation(skeleton);
  skeleton->object().setActive(false);
}

}  // namespace Orvane
