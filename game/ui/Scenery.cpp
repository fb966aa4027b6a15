/*
 * Moves scenery: Sway swings around its starting place, Drift runs sideways and comes back in on
 * the other side.
 */
#include "game/ui/Scenery.h"

#include <cmath>
#include <numbers>

#include "engine/draw/View.h"

COMPONENT(Sway)
COMPONENT(Drift)

void Sway::created() { place_ = object().localPosition(); }

void Sway::frame() {
  // begin counts in whole turns: at time 0, 0.25 starts at the far end of way.
  const double turns = world().time() / seconds + begin;
  const auto share = static_cast<float>(std::sin(turns * 2 * std::numbers::pi));
  object().setLocalPosition(place_ + way * share);
}

void Drift::frame() {
  const Rect bounds = object().worldBounds(), window = view().world();
  float x = speed * world().frameSeconds();
  // With a window of 800 and an object of 100, going back 900 puts it just outside the left edge.
  if (speed > 0 && bounds.x > window.right()) x -= window.w + bounds.w;
  if (speed < 0 && bounds.right() < window.x) x += window.w + bounds.w;
  object().setLocalPosition(object().localPosition() + Vec2{x, 0});
}
