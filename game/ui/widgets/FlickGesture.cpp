#include "game/ui/widgets/FlickGesture.h"

#include "engine/draw/Drawable.h"
#include "engine/input/Input.h"
#include "engine/ui/Pointers.h"
#include "game/core/GameManager.h"

COMPONENT(FlickGesture)
COMPONENT(FixPositon)

void FlickGesture::frame() {
  if (mustCancel()) {
    isClick = false;
    m_gestureInfo = {};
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
  return m_ignore || (isClick && (state.isConnect || state.isMapEvent() || input().touches().size() > 1));
}

void FlickGesture::OnCancel() {
  if (m_cancelEvent) m_cancelEvent();
}

bool FlickGesture::onArea(Vec2 point) const {
  if (m_hitRectTransformArea) return m_hitRectTransformArea->containsWorldPoint(point);
  if (!m_hitArea) return false;
  const BoxArea* front = areaAt(point);
  return front && front->object().name == m_hitArea->object().name;
}

// Whether a curtain, a dialog or anything else on a canvas further in front is at this point.
bool FlickGesture::isCovered(Vec2 point) const {
  const Object* touched = hitAt(point);
  const Object& area = m_hitRectTransformArea ? *m_hitRectTransformArea : m_hitArea->object();
  const auto* front = touched ? touched->findInParents<Canvas>() : nullptr;
  const auto* own = area.findInParents<Canvas>();
  return front && own && Sorting{own->sortingLayer, own->order} < Sorting{front->sortingLayer, front->order};
}

void FlickGesture::press(Vec2 point) {
  tap_downTime = world().realTime();
  for (const Ref<Object>& ignored : m_ignoreRectTransformAreas)
    if (ignored && ignored->active() && ignored->containsWorldPoint(point)) return;
  if (!onArea(point) || isCovered(point)) return;
  isClick = true;
  m_downPoint = point;
  m_gestureInfo = {.pos = point, .isClick = true, .inRect = true};
  tell(m_downEvent);
}

void FlickGesture::follow(Vec2 point) {
  m_gestureInfo = {.pos = point,
                   .deltaPos = m_downPoint - point,
                   .isClick = true,
                   .elapseTime = static_cast<float>(world().realTime() - tap_downTime),
                   .inRect = onArea(point)};
  tell(m_moveEvent);
}

// Horizontal movement takes precedence. UP means that the finger moved down, which scrolls a page up.
void FlickGesture::release(Vec2 point) {
  using enum GestureDirection;
  const Vec2 way = m_downPoint - point;
  isClick = false;
  m_gestureInfo = {.pos = point,
                   .deltaPos = way,
                   .direction = way.x > flickLength    ? LEFT
                                : way.x < -flickLength ? RIGHT
                                : way.y > flickLength  ? UP
                                : way.y < -flickLength ? DOWN
                                                       : NONE,
                   .elapseTime = static_cast<float>(world().realTime() - tap_downTime),
                   .inRect = onArea(point)};
  const bool flicked = m_gestureInfo.elapseTime < flickSeconds && m_gestureInfo.direction != NONE;
  tell(flicked && m_flickEvent ? m_flickEvent : m_upEvent);
}

// Called on a copy, because the callback may replace itself.
void FlickGesture::tell(const OnEvent& call) {
  if (const OnEvent now = call) now(m_gestureInfo);
}

void FixPositon::lateFrame() {
  if (!m_Target) return;
  object().setWorldPosition(m_Target->worldPosition());
  object().setAngle(m_Target->angle());
}
