#pragma once
#include "game/base/Engine.h"

namespace Orvane {

// Fades as step routines, for whoever runs them. They end early when their object goes.
namespace Fade {

// The object's picture or figure, from opaque to clear.
Step<> FadeImage(Ref<Object> obj, float interval);
// As if from nothing to `scale`, but never smaller than it was.
Step<> FadeScale(Ref<Object> obj, float interval, float scale);

}  // namespace Fade

// The flight of a thrown thing, frame by frame.
class ParabolicProjection {
 public:
  // An angle of 0 throws straight up, one of 90 to the right.
  ParabolicProjection(float angle, Vec2 scale, Vec2 acceleration) { Init(angle, scale, acceleration); }
  void Init(float angle, Vec2 scale, Vec2 acceleration);
  // Changes a throw. Angle and scale hold from the next Init on.
  void SetAngle(float angle) { angle_ = angle; }
  void SetScale(Vec2 scale) { sc = scale; }
  void SetAcceleration(Vec2 acceleration) { ac = acceleration; }
  void Init();  // throws anew

  Vec2 ParabolicProjectionPower();                                // the way of this frame
  Vec2 ParabolicProjectionPowerMagnification(int magnification);  // so many frames on; the way of the last
  void AccelaAdder(Vec2 aSecond);

 private:
  float angle_ = 0;
  Vec2 sc, vi, ac;
};

}  // namespace Orvane
