/*
 * Turns touches, keys and the mouse into pan, turn and zoom of the map, and passes taps on to the
 * actors. Turn and zoom act on this object, pan on the plane inside it. Each frame reads the
 * fingers, then keys and mouse, then applies the momentum, and limits the pan last, so that a drag
 * and its momentum stay in bounds. A touch that begins on a widget is foreign and cannot move the
 * map until all fingers are up.
 */
#include "game/map/MapTouches.h"

#include <numbers>

#include "engine/platform/Location.h"
#include "engine/ui/Pointers.h"
#include "game/core/GameManager.h"
#include "game/map/MapController.h"
#include "game/map/PortalWorld.h"

namespace Orvane {

COMPONENT(MapTouches)

namespace {

constexpr float dragFrom = 10;  // design units
constexpr float glideSeconds = 0.5f;
constexpr double longestTap = 0.75, longHold = 0.5;
// Factor per wheel notch; factor and degrees per second.
constexpr float wheelZoom = 1.15f, keyZoom = 2.5f, keyTurn = 120;

// Slow at both ends: 0.25 gives 0.125, 0.5 gives 0.5 and 0.75 gives about 0.87.
float glideEase(float t) { return std::pow(t, 2 * (1 - t)); }
float degreesOf(Vec2 way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }
Vec2 turned(Vec2 way, float degrees) { return Affine::place({}, degrees, {1, 1})(way); }
Object& plane() { return *MapController::instance->mapPlane; }

}  // namespace

void MapTouches::frame() {
  const std::vector<Touch>& touches = input().touches();
  if (game().state.isMapTouchControl()) {
    readFingers();
    readDesktop();
    coast();
  } else {
    // Fingers that stay down while the map has no control must not start dragging when it gets
    // control back.
    mode_ = Mode::foreign;
  }
  if (std::ranges::all_of(touches, [](const Touch& touch) { return touch.phase == Touch::Phase::ended; }))
    mode_ = Mode::idle;
  limitPan();
  Location::instance().viewAngle = object().angle();
}

// Whether a widget takes touches at this point. Actors on the map don't count.
bool MapTouches::isCovered(Vec2 point) {
  return std::ranges::any_of(hitsAt(point), [](const Object* hit) {
    return hit->tag != "Perforate" && !hit->findInParents<MapTouches>();
  });
}

// --- fingers

void MapTouches::readFingers() {
  const std::vector<Touch>& touches = input().touches();
  if (touches.empty()) return;
  if (mode_ == Mode::idle) {
    const Vec2 at = input().toWorld(touches[0].position);
    mode_ = isCovered(at) || PortalWorld::doCardsHoldTouches() ? Mode::foreign : Mode::pressed;
    if (mode_ == Mode::foreign) return;
    touchAt_ = world().realTime();
    startTouchPos_ = moveTouchPos_ = at;
    mapInertiaVec_ = {};
    mapInertiaAt_.reset();
    selectActor = {};
    if (touches.size() == 1) updateActorTouch(at, false);
  }
  if (mode_ == Mode::foreign) return;
  // After a pinch the finger that stays down is suspended, since only a pressed or dragging one
  // may pan. Two fingers are ignored while a glide runs, because both would set the view.
  if (touches.size() == 2 && !northGlide_.running() && !returnGlide_.running())
    pinch(touches[0], touches[1]);
  else if (touches.size() == 1 && (mode_ == Mode::pressed || mode_ == Mode::dragging))
    followFinger(touches[0]);
  else
    mode_ = Mode::suspended;
}

void MapTouches::followFinger(const Touch& touch) {
  const Vec2 at = input().toWorld(touch.position), step = at - std::exchange(moveTouchPos_, at);
  // From here on the touch can no longer become a tap, even if it returns to its start.
  if ((at - startTouchPos_).length() > dragFrom) mode_ = Mode::dragging;
  const bool lifted = touch.phase == Touch::Phase::ended && !input().dropped();
  if (mode_ == Mode::pressed) {
    if (lifted && world().realTime() - touchAt_ < longestTap) updateActorTouch(at, true);
    return;
  }
  // The glide would overwrite the finger's pan in its next step.
  returnGlide_.cancel();
  mapInertiaVecPrev_ = std::exchange(mapInertiaVec_, step);
  pan(step);
  // A finger slows down as it lifts, so the movement of the frame before sets the map's momentum.
  if (lifted && mapInertiaVecPrev_.length() > 1) mapInertiaAt_ = world().realTime();
}

void MapTouches::pinch(const Touch& one, const Touch& other) {
  const Vec2 before = std::exchange(span_, other.position - one.position);
  // Two fingers on one point have neither a direction nor a distance.
  if (mode_ == Mode::pinching && before != Vec2{} && span_ != Vec2{}) {
    object().setAngle(std::remainder(object().angle() + degreesOf(span_) - degreesOf(before), 360.f));
    // A span growing from 100 to 120 gives 0.8 and thus 1.25 times the scale. When it at least
    // doubles within one frame, the divisor is not positive and the zoom is skipped.
    const float divisor = 2 - span_.length() / before.length();
    if (divisor > 0) scaleMap(getMapScale() / divisor);
  }
  const bool ends = one.phase == Touch::Phase::ended || other.phase == Touch::Phase::ended;
  mode_ = ends ? Mode::suspended : Mode::pinching;
}

void MapTouches::readDesktop() {
  const auto held = [](int more, int less) {
    return static_cast<float>(input().keyHeld(more) - input().keyHeld(less)) * world().frameSeconds();
  };
  object().setAngle(std::remainder(object().angle() + held('e', 'q') * keyTurn, 360.f));
  // Held time is the exponent: half a second gives a factor of about 1.58, and no key or both
  // together give 1.
  scaleMap(getMapScale() * std::pow(keyZoom, held('z', 'x')));

  const bool pointsAtGoal = input().keyDown(key::secondButton) || input().keyHeld(key::secondButton);
  if ((input().wheel() == 0 && !pointsAtGoal) || isCovered(input().worldPosition())) return;
  // With the wheel at rest the factor is 1. Zooming comes before the goal is looked up, so the
  // goal matches the pointer in the new scale.
  scaleMap(getMapScale() * std::pow(wheelZoom, input().wheel()));
  if (!pointsAtGoal) return;
  const GeoPos goal = MapController::instance->ScreenToCoord(input().worldPosition());
  Location::instance().walkTo({goal.Latitude, goal.Longitude});
}

// --- the view

void MapTouches::scaleMap(float scale) {
  object().setScale(std::clamp(scale, m_scaleMinScale, m_scaleMaxScale));
}

void MapTouches::pan(Vec2 way) {
  // The plane lies inside the turned and zoomed view, so the movement is converted back: at scale
  // 2, 20 units on the screen shift it by 10.
  plane().setLocalPosition(plane().localPosition() + turned(way, -object().angle()) / getMapScale());
}

// Lets the map move on after a drag, longer when it is zoomed in.
void MapTouches::coast() {
  if (!mapInertiaAt_) return;
  const float time = static_cast<float>(world().realTime() - *mapInertiaAt_);
  const float nearness = (getMapScale() - m_scaleMinScale) / (m_scaleMaxScale - m_scaleMinScale);
  // Lasts from 0.5 seconds at the smallest scale to 1 at the largest; after 0.25 seconds a step is
  // three quarters of the drag's.
  if (time >= 0.5f + 0.5f * nearness) return mapInertiaAt_.reset();
  pan(mapInertiaVecPrev_ * (1 - time));
}

// Keeps the screen within the map's picture.
void MapTouches::limitPan() {
  const MapController& map = *MapController::instance;
  const Vec2 at = map.GetPlanePos();
  if (at == Vec2{}) return;
  // With a picture of 2000 and a view of 1000 at scale 1, 530 units are free along that side.
  const Vec2 room = (map.mapImageSize - map.mapViewScreenSize / getMapScale()) / 2 + Vec2{30, 30};
  const float limit = (turned(at / at.length(), object().angle()) * room).length();
  if (at.length() <= limit) return;
  plane().setLocalPosition(at * (limit / at.length()));
  mapInertiaAt_.reset();
}

void MapTouches::endGesture() {
  // A finger that is still down loses the map, so it cannot pull against the reset.
  if (mode_ != Mode::idle) mode_ = Mode::foreign;
  mapInertiaAt_.reset();
}

void MapTouches::ResetDirection(bool bSmooth) {
  endGesture();
  northGlide_.cancel();
  if (!bSmooth) return object().setAngle(0);
  northGlide_ = tween(object(), 0, 1, glideSeconds, [this, from = object().angle()](float t) {
    // Gestures keep the angle within 180 degrees either way, so shrinking it to 0 is the short way
    // round.
    object().setAngle(from * (1 - glideEase(t)));
  });
}

void MapTouches::ResetPosition(bool bSmooth) {
  endGesture();
  returnGlide_.cancel();
  if (!bSmooth) {
    plane().setLocalPosition({});
    return PortalWorld::refresh();
  }
  returnGlide_ = tween(object(), 0, 1, glideSeconds, [from = plane().localPosition()](float t) {
                   plane().setLocalPosition(from * (1 - glideEase(t)));
                 }).then([] { PortalWorld::refresh(); });
}

bool MapTouches::isAwayFromPlayer() const {
  // Two fingers, or a touch held for over half a second, count as busy; a short tap does not.
  const bool busy = mode_ != Mode::idle && mode_ != Mode::foreign &&
                    (input().touches().size() > 1 || world().realTime() - touchAt_ > longHold);
  return plane().localPosition() != Vec2{} && !returnGlide_.running() && !busy;
}

}  // namespace Orvane
