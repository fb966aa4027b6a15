/*
 * Fades the vertical bar in when a drag or scroll is accepted, and out from frame() once the view
 * has come to rest.
 */
#include "game/ui/LogScrollRect.h"

namespace Orvane {

COMPONENT(LogScrollRect)

void LogScrollRect::started() { fade(0); }

void LogScrollRect::fade(float alpha) {
  if (!verticalBar) return;
  Object& bar = verticalBar->object();
  CanvasGroup* group = bar.find<CanvasGroup>();
  if (!group) group = &bar.add<CanvasGroup>();
  // Stops a fade still under way; the new one starts from the alpha reached so far, so the bar
  // doesn't jump.
  cancelTweens(bar);
  tween(bar, group->alpha, alpha, 0.1f, [group](float now) { group->alpha = now; }).realTime();
}

void LogScrollRect::SetActive(bool active) {
  // Fades only on a change, but each call restarts the waiting time.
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
  // After a drag that ends at second 10 the bar goes at 10.5 at the earliest, and later if the
  // content still glides faster than 1.
  if (shown_ && !dragging() && world().time() - since_ >= 0.5 && std::abs(velocity.y) <= 1) SetActive(false);
}

}  // namespace Orvane
