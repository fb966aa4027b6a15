#pragma once
#include "engine/ui/Control.h"

namespace engine {

// A value between two ends, set by dragging or by code. Without `draggable` it serves as a gauge. The fill
// grows and the handle moves within their parents' rectangles.
class Slider : public Control {
 public:
  float minValue = 0, maxValue = 1;
  bool wholeNumbers = false;
  bool draggable = true;
  bool vertical = false;  // from bottom to top instead of from left to right
  Ref<Object> fill, handle;
  Event<float> onChanged{this};  // also when code changes the value
  FIELDS_OF_AS(Control, "minValue, maxValue, value, wholeNumbers, draggable, vertical, fill, handle, changed",
               minValue, maxValue, value_, wholeNumbers, draggable, vertical, fill, handle, onChanged)

  float value() const { return value_; }
  void set(float value);  // limits the value to the range
  void setSilently(float value);
  void setRange(float min, float max);
  float share() const;  // the value as a fraction of the range
  // Call this after changing the fields above, or the fill's size, from code.
  void refresh();

  bool pointerDown(const PointerEvent& event) override;
  bool dragBegan(const PointerEvent& event) override;
  void dragged(const PointerEvent& event) override;

 protected:
  void created() override;

 private:
  void follow(Vec2 world);
  float value_ = 0;
};

}  // namespace engine
