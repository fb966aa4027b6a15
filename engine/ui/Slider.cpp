/*
 * Keeps a number within a range and shows it through the anchors of the fill and the handle.
 * Touches go through follow() to set(), as code may too; setSilently() then limits, stores and
 * draws the value, and set() fires onChanged only if the stored value differs.
 */
#include "engine/ui/Slider.h"

#include <cmath>

namespace engine {

COMPONENT(Slider)

void Slider::created() {
  Control::created();
  setSilently(value_);
}

void Slider::set(float value) {
  const float before = value_;
  setSilently(value);
  if (value_ != before) onChanged.fire(value_);
}

void Slider::setSilently(float value) {
  // Comes before the limits, so even positive infinity ends at minValue.
  if (!std::isfinite(value)) value = minValue;
  if (wholeNumbers) value = std::round(value);
  value_ = std::max(minValue, std::min(value, maxValue));
  refresh();
}

void Slider::setRange(float min, float max) {
  // The ends must be stored first, since set() limits by them. Narrowing 0 to 10 down to 0 to 5
  // turns 8 into 5 and fires onChanged.
  minValue = min;
  maxValue = max;
  set(value_);
  refresh();
}

float Slider::share() const { return maxValue > minValue ? (value_ - minValue) / (maxValue - minValue) : 0; }

void Slider::refresh() {
  const float at = share();
  if (fill) {
    fill->setAnchors({0, 0}, vertical ? Vec2{1, at} : Vec2{at, 1});
    fill->setSizeDelta({0, 0});
    fill->setAnchoredPosition({0, 0});
  }
  if (handle) {
    // Only the anchors along the track change; those across it stay as they were laid out.
    const Vec2 low = handle->anchorMin(), high = handle->anchorMax();
    handle->setAnchors(vertical ? Vec2{low.x, at} : Vec2{at, low.y},
                       vertical ? Vec2{high.x, at} : Vec2{at, high.y});
  }
}

bool Slider::pointerDown(const PointerEvent& event) {
  if (!draggable) return false;
  Control::pointerDown(event);
  follow(event.position);
  // The press is accepted even when follow() ignored it because the slider is not usable.
  return true;
}

bool Slider::dragBegan(const PointerEvent&) { return draggable && interactable; }
void Slider::dragged(const PointerEvent& event) { follow(event.position); }

// Sets the value by a touch. The handle's parent is the track; without a handle, the fill's parent.
void Slider::follow(Vec2 point) {
  if (!usable()) return;
  const Object* way = handle ? handle->parent() : fill ? fill->parent() : &object();
  const Vec2 local = way->toWorld().inverse()(point);
  const Rect rect = way->rect();
  // On a track from -100 with width 200, a touch at 50 gives 0.75. Touches beyond the ends count
  // as the ends.
  const float at = vertical ? (local.y - rect.y) / rect.h : (local.x - rect.x) / rect.w;
  set(minValue + (maxValue - minValue) * std::max(0.f, std::min(at, 1.f)));
}

}  // namespace engine
