#pragma once
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"

namespace Orvane {

// A scroll view whose vertical bar shows only while it scrolls, and a moment longer.
class LogScrollRect : public ScrollRect {
 public:
  void SetActive(bool active);

  bool dragBegan(const PointerEvent& event) override;
  void dragEnded(const PointerEvent& event) override;
  bool scrolled(const PointerEvent& event) override;

 protected:
  void started() override;
  void frame() override;

 private:
  void fade(float alpha);
  Ref<CanvasGroup> barGroup_;
  bool shown_ = false;
  double since_ = 0;
};

}  // namespace Orvane
