#pragma once
#include <array>

#include "engine/draw/Geometry.h"

namespace Orvane {

struct MathfUtils {
  // The point of a cubic curve at t, from 0 to 1.
  static engine::Vec2 BezierCurve(const std::array<engine::Vec2, 4>& points, float t) {
    const float u = 1 - t;
    return points[0] * (u * u * u) + points[1] * (3 * u * u * t) + points[2] * (3 * u * t * t) +
           points[3] * (t * t * t);
  }
};

}  // namespace Orvane
