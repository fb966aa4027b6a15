#pragma once
#include "engine/draw/Geometry.h"

namespace engine {

// How the layout lies in the window: always complete, centred, and as large as possible. A longer or wider
// window also shows the world beside the layout.
class View {
 public:
  static constexpr float layoutWidth = 540, layoutHeight = 960;

  View() = default;
  // For a window of that size. Touches use the window's units; each unit has `density` pixels.
  View(float windowWidth, float windowHeight, float density = 1);

  // The part that the window shows; the origin is the middle of the layout.
  Rect world() const { return world_; }
  float scale() const { return scale_; }  // window units for each design unit
  float pixelsPerUnit() const { return scale_ * density_; }
  Vec2 toWorld(Vec2 window) const;  // window points start at the upper left
  Vec2 toWindow(Vec2 world) const;

 private:
  float scale_ = 1, density_ = 1;
  Rect world_{-layoutWidth / 2, -layoutHeight / 2, layoutWidth, layoutHeight};
};

// The current view. The screen sets it; without a screen it shows exactly the layout, or what a test has set.
const View& view();
void setView(const View& view);

}  // namespace engine
