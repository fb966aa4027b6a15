#pragma once
#include "engine/draw/Geometry.h"

namespace engine {

// How the layout lies in the window: always whole, in the middle, as large as it fits. What a longer or wider
// window shows beside it belongs to the world as well.
class View {
 public:
  static constexpr float layoutWidth = 540, layoutHeight = 960;

  View() = default;
  // Of a window of that size; touches come in its units, pictures have `density` pixels for each of them.
  View(float windowWidth, float windowHeight, float density = 1);

  Rect world() const { return world_; }   // what the window shows; the origin is the layout's middle
  float scale() const { return scale_; }  // window units a design unit
  float pixelsPerUnit() const { return scale_ * density_; }
  Vec2 toWorld(Vec2 window) const;  // window points count from the upper left
  Vec2 toWindow(Vec2 world) const;

 private:
  float scale_ = 1, density_ = 1;
  Rect world_{-layoutWidth / 2, -layoutHeight / 2, layoutWidth, layoutHeight};
};

// The view of the run. The screen sets it; without one it is the bare layout, or what a test sets.
const View& view();
void setView(const View& view);

}  // namespace engine
