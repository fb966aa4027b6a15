#pragma once
#include <string>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Flag.h"

// Waits until the running animation has ended.
inline Step<> endOfAnimation(Ref<Skeleton> skeleton) {
  const Orvane::Flag ended;
  const int listener = skeleton->on(Skeleton::Moment::end, ended.raise());
  co_await ended.raised();
  skeleton->off(listener);
}

// Shows the skeleton, plays the animation once and ends with it. The skeleton stays in its last pose.
inline Step<> playToEnd(Ref<Skeleton> skeleton, std::string animation) {
  skeleton->object().setActive(true);
  skeleton->play(animation, false);
  co_await endOfAnimation(skeleton);
}
