#pragma once
#include "game/base/Engine.h"

namespace Orvane {

// Fades as step routines. They end early when their object is destroyed. The game does not use them at present.
namespace Fade {

// Fades out the object's picture or figure.
Step<> FadeImage(Ref<Object> obj, float interval);
// Grows the object from 0 to `scale`, but never below its present scale.
Step<> FadeScale(Ref<Object> obj, float interval, float scale);

}  // namespace Fade

// The path of a thrown object, frame by frame. The game does not use it at present.
class ParabolicProjection {
 public:
  // An angle of 0 throws straight up, 90 throws to the right.
  ParabolicProjection(float angle, Vec2 scale, Vec2 acceleration) { Init(angle, scale, acceleration); }
  void Init(float angle, Vec2 scale, Vec2 acceleration);
  // Change a throw. A new angle or scale takes effect with the next Init.
  void SetAngle(float angle) { angle_ = angle; }
  void SetScale(Vec2 scale) { scale_ = scale; }
  void SetAcceleration(Vec2 acceleration) { acceleration_ = acceleration; }
  void Init();  // starts the throw again

  Vec2 ParabolicProjectionPower();                                // the movement in this frame
  Vec2 ParabolicProjectionPowerMagnification(int magnification);  // advances several frames
  void AccelaAdder(Vec2 aSecond);

 private:
  float angle_ = 0;
  Vec2 scale_, velocity_, acceleration_;
};

}  // namespace Orvane
