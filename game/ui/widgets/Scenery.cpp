#include <cmath>
#include <numbers>

#include "engine/draw/View.h"
#include "game/base/Engine.h"

// Backgrounds that live. Both move only what is seen, and look the same at any frame rate.

// Sways softly around its place. What is nearer to the player sways further.
class Sway : public Component {
 public:
  Vec2 way;           // the furthest that it gets from its place
  float seconds = 8;  // to and fro
  float begin = 0;    // where in that time it starts, 0 to 1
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
  float speed = 10;  // units a second; to the left when negative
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
