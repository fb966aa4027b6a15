#include <cmath>
#include <numbers>

#include "engine/draw/View.h"
#include "game/base/Engine.h"

// Moving backgrounds. They only change what is shown, and look the same at any frame rate.

// Makes its object sway gently around its place. Objects in the foreground should sway further.
class Sway : public Component {
 public:
  Vec2 way;           // maximum distance from the place
  float seconds = 8;  // duration of one cycle
  float begin = 0;    // starting point in the cycle, from 0 to 1
  FIELDS(way, seconds, begin)

 protected:
  void created() override;
  void frame() override;

 private:
  Vec2 place_;
};

// Drifts sideways, and comes in again on the other side of the window.
class Drift : public Component {
 public:
  float speed = 10;  // units per second; negative: to the left
  FIELDS(speed)

 protected:
  void frame() override;
};

COMPONENT(Sway)
COMPONENT(Drift)

void Sway::created() { place_ = object().localPosition(); }

void Sway::frame() {
  const double turns = world().time() / seconds + begin;
  const auto share = static_cast<float>(std::sin(turns * 2 * std::numbers::pi));
  object().setLocalPosition(place_ + way * share);
}

void Drift::frame() {
  const Rect bounds = object().worldBounds(), window = view().world();
  float x = speed * world().frameSeconds();
  if (speed > 0 && bounds.x > window.right()) x -= window.w + bounds.w;
  if (speed < 0 && bounds.right() < window.x) x += window.w + bounds.w;
  object().setLocalPosition(object().localPosition() + Vec2{x, 0});
}
