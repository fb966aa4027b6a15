/*
 * Eases an object's alpha or scale over an interval and integrates the path of a thrown object.
 * The fades are step routines that look at their object again after each frame, while the throw
 * keeps its velocity between calls, so each call advances it by one frame's time.
 */
#include "game/audio_fx/SpecialEffects.h"

#include "engine/draw/Drawable.h"

namespace Orvane {

Step<> Fade::FadeImage(Ref<Object> obj, float interval) {
  for (float time = 0; obj; time += world().frameSeconds()) {
    // Testing before dividing lets an interval of 0 give alpha 0 at once and makes the last step
    // land on exactly 0.
    obj->get<Drawable>().color.a = time < interval ? 1 - time / interval : 0;
    if (time >= interval) break;
    co_await nextFrame();
  }
}

Step<> Fade::FadeScale(Ref<Object> obj, float interval, float scale) {
  const float start = obj->scale().x;
  for (float time = 0; obj; time += world().frameSeconds()) {
    obj->setScale(std::max(start, time < interval ? scale * time / interval : scale));
    if (time >= interval) break;
    co_await nextFrame();
  }
}

void ParabolicProjection::Init(float angle, Vec2 scale, Vec2 acceleration) {
  angle_ = angle, scale_ = scale, acceleration_ = acceleration;
  Init();
}

void ParabolicProjection::Init() { velocity_ = Affine::place({}, -angle_, {1, 1})({0, 1}) * scale_; }

Vec2 ParabolicProjection::ParabolicProjectionPower() {
  const float seconds = world().frameSeconds();
  const Vec2 before = std::exchange(velocity_, velocity_ + acceleration_ * seconds);
  // The mean of old and new velocity is exact under constant acceleration: going from 0 to 2
  // within one second moves 1.
  return (before + velocity_) * (seconds / 2);
}

Vec2 ParabolicProjection::ParabolicProjectionPowerMagnification(int magnification) {
  Vec2 way;
  for (int i = 0; i < magnification; ++i) way = ParabolicProjectionPower();
  return way;
}

void ParabolicProjection::AccelaAdder(Vec2 aSecond) { acceleration_ += aSecond * world().frameSeconds(); }

}  // namespace Orvane
