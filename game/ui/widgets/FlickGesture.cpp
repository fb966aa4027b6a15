/*
 * Turns the pointer's state into press, move, release and flick callbacks for one area. Each frame
 * first looks for a reason to cancel, then handles press, hold and release in that order. isClick
 * is set only by an accepted press, so a movement that began elsewhere is never reported.
 * FixPositon is separate and makes its object follow another.
 */
#include "game/ui/widgets/FlickGesture.h"

#include "engine/draw/Drawable.h"
#include "engine/input/Input.h"
#include "engine/ui/Pointers.h"
#include "game/core/GameManager.h"

COMPONENT(FlickGesture)
COMPONENT(FixPositon)

void FlickGesture::frame() {
  // While ignore_ is set this branch runs every frame, so cancelEvent_ can be called repeatedly,
  // even without a gesture.
  if (mustCancel()) {
    isClick = false;
    gestureInfo_ = {};
    OnCancel();
    return;
  }
  const Vec2 point = input().worldPosition();
  if (input().down()) press(point);
  if (isClick && input().held()) follow(point);
  if (isClick && input().up()) release(point);
}

bool FlickGesture::mustCancel() const {
  const Orvane::StateManager& state = game().state;
  return ignore_ || (isClick && (state.isConnect || state.isMapEvent() || input().touches().size() > 1));
}

void FlickGesture::OnCancel() {
  if (cancelEvent_) cancelEvent_();
}

bool FlickGesture::onArea(Vec2 point) const {
  // The rectangle takes precedence over the box area. Box areas are compared by object name, so
  // those with equal names count as one.
  if (hitRectTransformArea_) return hitRectTransformArea_->containsWorldPoint(point);
  if (!hitArea_) return false;
  const BoxArea* front = areaAt(point);
  return front && front->object().name == hitArea_->object().name;
}

// Whether a curtain, a dialog or anything else on a canvas further in front is at this point.
bool FlickGesture::isCovered(Vec2 point) const {
  const Object* touched = hitAt(point);
  // Needs one of the two areas; press() calls onArea() first, which is false without them.
  const Object& area = hitRectTransformArea_ ? *hitRectTransformArea_ : hitArea_->object();
  const auto* front = touched ? touched->findInParents<Canvas>() : nullptr;
  const auto* own = area.findInParents<Canvas>();
  return front && own && Sorting{own->sortingLayer, own->order} < Sorting{front->sortingLayer, front->order};
}

void FlickGesture::press(Vec2 point) {
  downTime_ = world().realTime();
  // Returning here leaves isClick false, so the rest of this touch is ignored too.
  for (const Ref<Object>& ignored : ignoreRectTransformAreas_)
    if (ignored && ignored->active() && ignored->containsWorldPoint(point)) return;
  if (!onArea(point) || isCovered(point)) return;
  isClick = true;
  downPoint_ = point;
  gestureInfo_ = {.pos = point, .isClick = true, .inRect = true};
  tell(downEvent_);
}

void FlickGesture::follow(Vec2 point) {
  gestureInfo_ = {.pos = point,
                  .deltaPos = downPoint_ - point,
                  .isClick = true,
                  .elapseTime = static_cast<float>(world().realTime() - downTime_),
                  .inRect = onArea(point)};
  tell(moveEvent_);
}

// Horizontal movement takes precedence. UP means that the finger moved down, which scrolls a page up.
void FlickGesture::release(Vec2 point) {
  using enum GestureDirection;
  // From x 300 to x 100 this is 200, which is LEFT if flickLength is smaller.
  const Vec2 way = downPoint_ - point;
  isClick = false;
  gestureInfo_ = {.pos = point,
                  .deltaPos = way,
                  .direction = way.x > flickLength    ? LEFT
                               : way.x < -flickLength ? RIGHT
                               : way.y > flickLength  ? UP
                               : way.y < -flickLength ? DOWN
                                                      : NONE,
                  .elapseTime = static_cast<float>(world().realTime() - downTime_),
                  .inRect = onArea(point)};
  const bool flicked = gestureInfo_.elapseTime < flickSeconds && gestureInfo_.direction != NONE;
  // Only one of the two is called. A slow or short movement, or a flick without a flickEvent_,
  // ends in upEvent_.
  tell(flicked && flickEvent_ ? flickEvent_ : upEvent_);
}

// Called on a copy, because the callback may replace itself.
void FlickGesture::tell(const OnEvent& call) {
  if (const OnEvent now = call) now(gestureInfo_);
}

void FixPositon::lateFrame() {
  if (!m_Target) return;
  object().setWorldPosition(m_Target->worldPosition());
  object().setAngle(m_Target->angle());
}
