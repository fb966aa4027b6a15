/*
 * Fades the vertical bar in when a drag or a wheel movement is taken, and out again once the list
 * has come to rest. The event handlers call SetActive(true), which restarts the clock in since_;
 * frame() compares this clock with the world time and calls SetActive(false).
 */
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

COMPONENT(LogScrollRect)

void LogScrollRect::started() {
  if (!verticalBar) return;
  CanvasGroup* group = verticalBar->object().find<CanvasGroup>();
  barGroup_ = group ? group : &verticalBar->object().add<CanvasGroup>();
  barGroup_->alpha = 0;
}

void LogScrollRect::fade(float alpha) {
  if (!barGroup_) return;
  CanvasGroup& group = *barGroup_;
  // Ends a fade that is still running, so that two tweens do not write alpha at once. The new one
  // continues from the current alpha.
  cancelTweens(group.object());
  tween(group.object(), group.alpha, alpha, 0.1f, [&group](float now) { group.alpha = now; }).realTime();
}

void LogScrollRect::SetActive(bool active) {
  // Without this check, each wheel event would restart the fade; now it only restarts the clock.
  if (shown_ != active) fade(active ? 1 : 0);
  shown_ = active;
  since_ = world().time();
}

bool LogScrollRect::dragBegan(const PointerEvent& event) {
  const bool taken = ScrollRect::dragBegan(event);
  if (taken) SetActive(true);
  return taken;
}

void LogScrollRect::dragEnded(const PointerEvent& event) {
  ScrollRect::dragEnded(event);
  since_ = world().time();
}

bool LogScrollRect::scrolled(const PointerEvent& event) {
  const bool taken = ScrollRect::scrolled(event);
  if (taken) SetActive(true);
  return taken;
}

void LogScrollRect::frame() {
  // A drag that ends at 10.0 hides the bar at 10.5 or later, as long as velocity.y is within 1 of
  // zero by then.
  if (shown_ && !dragging() && world().time() - since_ >= 0.5 && std::abs(velocity.y) <= 1) SetActive(false);
}

}  // namespace Orvane
