#pragma once
#include <string>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

// Shows the skeleton, plays the animation once and ends with it. The skeleton stays in its last pose.
inline Step<> playToEnd(Ref<Skeleton> skeleton, std::string animation) {
  const auto ended = std::make_shared<bool>(false);
  skeleton->object().setActive(true);
  skeleton->play(animation, false);
  const int listener = skeleton->on(Skeleton::Moment::end, [ended](const auto&) { *ended = true; });
  co_await until([&ended] { return *ended; });
  skeleton->off(listener);
}
