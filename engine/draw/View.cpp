/*
 * Fits the fixed layout into a window, converts points both ways, and holds the one view that
 * setView() replaces and view() reads.
 */
#include "engine/draw/View.h"

namespace engine {
namespace {

View current;

}  // namespace

View::View(float windowWidth, float windowHeight, float density)
    : scale_(std::min(windowWidth / layoutWidth, windowHeight / layoutHeight)), density_(density) {
  if (!(scale_ > 0)) scale_ = 1;  // a minimised window
  // A window of 1080 by 2400 gives scale 2 and a world 540 by 1200 that starts at -270, -600.
  world_ = {-windowWidth / scale_ / 2, -windowHeight / scale_ / 2, windowWidth / scale_,
            windowHeight / scale_};
}

Vec2 View::toWorld(Vec2 window) const {
  return {world_.x + window.x / scale_, world_.top() - window.y / scale_};
}

Vec2 View::toWindow(Vec2 world) const {
  return {(world.x - world_.x) * scale_, (world_.top() - world.y) * scale_};
}

const View& view() { return current; }
void setView(const View& view) { current = view; }

}  // namespace engine
