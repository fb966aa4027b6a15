#pragma once
#include <functional>
#include <string>

#include "engine/skeleton/Skeleton.h"
#include "game/base/Engine.h"

// Helpers for the skeletons of a production, which play one animation at a time. A new animation drops the
// listeners of the one before, so that a skipped animation triggers nothing any more.

inline void play(Skeleton& layer, const std::string& animation, bool loops) {
  layer.reset();
  layer.object().setActive(true);
  layer.play(animation, loops);
}

inline void hide(Skeleton& layer) {
  layer.reset();
  layer.object().setActive(false);
}

inline void onEnd(Skeleton& layer, std::function<void()> call) {
  layer.on(Skeleton::Moment::end, [call = std::move(call)](const Skeleton::Signal&) { call(); });
}

inline void onEvent(Skeleton& layer, std::string event, std::function<void()> call) {
  layer.on(Skeleton::Moment::event,
           [event = std::move(event), call = std::move(call)](const Skeleton::Signal& signal) {
             if (signal.event.find(event) != std::string::npos) call();
           });
}

inline void playOnce(Skeleton& layer, const std::string& animation, std::function<void()> ended = {}) {
  play(layer, animation, false);
  if (ended) onEnd(layer, std::move(ended));
}

inline void playLoop(Skeleton& layer, const std::string& animation) { play(layer, animation, true); }
