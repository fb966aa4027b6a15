#include "engine/ui/ScrollRect.h"

#include <cmath>

#include "engine/ui/Layout.h"

namespace engine {

COMPONENT(ScrollRect)
COMPONENT(ScrollBar)

namespace {

constexpr float wheelStep = 60;

// How far the content follows a finger beyond its end: less and less, and never by a whole view.
float rubber(float over, float view) {
  if (over == 0 || view <= 0) return 0;
  const float length = view * (1 - 1 / (std::abs(over) * 0.55f / view + 1));
  return over < 0 ? -length : length;
}

// How far the content must move along one axis to lie correctly in the view. Content that is shorter than the
// view is placed by its pivot.
float wayBackAlong(float low, float length, float viewLow, float viewLength, float pivot) {
  if (length < viewLength) return viewLow + (viewLength - length) * pivot - low;
  if (low > viewLow) return viewLow - low;
  return std::max(0.f, viewLow + viewLength - low - length);
}

}  // namespace

// The viewport and the content, both in the coordinates of the content's parent.
Rect ScrollRect::view() const {
  const Object& window = viewport ? *viewport : object();
  const Object* frame = content->parent();
  return frame == &window ? window.rect()
                          : (frame->toWorld().inverse() * window.toWorld()).bounds(window.rect());
}
Rect ScrollRect::extent() const {
  return Affine::place(content->localPosition(), 0, content->scale()).bounds(content->rect());
}

Vec2 ScrollRect::hidden() const {
  if (!content) return {};
  const Rect seen = view(), whole = extent();
  return {std::max(0.f, whole.w - seen.w), std::max(0.f, whole.h - seen.h)};
}

// The correction that keeps the content between its ends when it makes this move.
Vec2 ScrollRect::wayBack(Vec2 move) const {
  const Rect seen = view(), whole = extent();
  const Vec2 pivot = content->pivot();
  return {horizontal ? wayBackAlong(whole.x + move.x, whole.w, seen.x, seen.w, pivot.x) : 0,
          vertical ? wayBackAlong(whole.y + move.y, whole.h, seen.y, seen.h, pivot.y) : 0};
}

void ScrollRect::moveContent(Vec2 by) {
  if (!(by == Vec2())) content->setAnchoredPosition(content->anchoredPosition() + by);
}

Vec2 ScrollRect::position() const {
  if (!content) return {};
  const Rect seen = view(), whole = extent();
  const Vec2 more = hidden();
  return {more.x > 0 ? (seen.x - whole.x) / more.x : 0, more.y > 0 ? (seen.y - whole.y) / more.y : 0};
}

void ScrollRect::setPosition(Vec2 normalised) {
  if (!content) return;
  layOut();  // takes newly added rows into account
  const Rect seen = view(), whole = extent();
  const Vec2 more = hidden();
  moveContent({horizontal && more.x > 0 ? seen.x - normalised.x * more.x - whole.x : 0,
               vertical && more.y > 0 ? seen.y - normalised.y * more.y - whole.y : 0});
  if (more.x <= 0 || more.y <= 0) {
    const Vec2 back = wayBack({});
    moveContent({more.x <= 0 ? back.x : 0, more.y <= 0 ? back.y : 0});
  }
  lastContent_ = content->anchoredPosition();
}

void ScrollRect::show(const Object& row) {
  if (!content) return;
  layOut();
  const Rect seen = view();
  const Rect wanted = (content->parent()->toWorld().inverse() * row.toWorld()).bounds(row.rect());
  const auto along = [](float low, float high, float viewLow, float viewHigh) {
    return low < viewLow ? viewLow - low : std::min(0.f, viewHigh - high);
  };
  moveContent({horizontal ? along(wanted.x, wanted.right(), seen.x, seen.right()) : 0,
               vertical ? along(wanted.y, wanted.top(), seen.y, seen.top()) : 0});
  moveContent(wayBack({}));
  stopMovement();
}

// --- fingers

// A touch stops gliding content, even when it lands on a button in a row.
void ScrollRect::pointerEntered(const PointerEvent& event) {
  if (event.position == event.pressPosition) stopMovement();
}

bool ScrollRect::dragBegan(const PointerEvent& event) {
  if (!content || !(horizontal || vertical)) return false;
  // A drag across this view's own direction goes to a scroll view around it that scrolls that way, such as a
  // page with a list on it.
  const Vec2 way = event.position - event.pressPosition;
  const bool across = std::abs(way.x) > std::abs(way.y);
  if (!(across ? horizontal : vertical))
    for (const Object* at = object().parent(); at; at = at->parent())
      if (const auto* outer = at->find<ScrollRect>(); outer && (across ? outer->horizontal : outer->vertical))
        return false;
  if (dragging_) return true;  // a second finger is ignored
  dragging_ = true;
  finger_ = event.finger;
  stopMovement();
  // The content starts from the point where the movement became a drag, so that a quick flick loses no
  // distance.
  fingerStart_ = event.pressPosition + way * (Pointers::dragThreshold / way.length());
  contentStart_ = lastContent_ = content->anchoredPosition();
  return true;
}

void ScrollRect::dragged(const PointerEvent& event) {
  if (!dragging_ || event.finger != finger_ || !content) return;
  const Affine toFrame = content->parent()->toWorld().inverse();
  const Vec2 finger = toFrame(event.position) - toFrame(fingerStart_);
  const Vec2 wanted = contentStart_ + Vec2{horizontal ? finger.x : 0, vertical ? finger.y : 0};
  const Vec2 move = wanted - content->anchoredPosition(), back = wayBack(move);
  const Rect seen = view();
  moveContent(move + back);
  if (elastic) moveContent({rubber(-back.x, seen.w), rubber(-back.y, seen.h)});
}

void ScrollRect::dragEnded(const PointerEvent& event) {
  if (event.finger == finger_) dragging_ = false;
}

bool ScrollRect::scrolled(const PointerEvent& event) {
  if (!content) return false;
  stopMovement();
  const float way = -event.wheel * wheelStep;
  const Vec2 move = vertical ? Vec2{0, way} : Vec2{-way, 0};
  moveContent(move + wayBack(move));
  return true;
}

// --- movement

void ScrollRect::lateFrame() {
  if (!content) return;
  if (const float seconds = world().frameSeconds(); seconds > 0) {
    if (dragging_) {
      const Vec2 now = (content->anchoredPosition() - lastContent_) / seconds;
      velocity += (now - velocity) * std::min(1.f, seconds * 10);
    } else {
      glide(seconds);
    }
  }
  lastContent_ = content->anchoredPosition();
  report();
}

void ScrollRect::glide(float seconds) {
  if (!inertia || velocity.length() < 1) velocity = {};
  if (!(velocity == Vec2())) {
    moveContent({horizontal ? velocity.x * seconds : 0, vertical ? velocity.y * seconds : 0});
    velocity = velocity * std::pow(slowdown, seconds);
  }
  const Vec2 back = wayBack({});
  if (back == Vec2()) return;
  // The last half unit is covered in one step, so that the content comes to rest.
  const float share = elastic && back.length() > 0.5f ? 1 - std::exp(-12 * seconds) : 1;
  moveContent(back * share);
  const float brake = elastic ? std::exp(-15 * seconds) : 0;
  velocity = {velocity.x * (back.x != 0 ? brake : 1), velocity.y * (back.y != 0 ? brake : 1)};
}

void ScrollRect::report() {
  const Vec2 now = position();
  const Rect seen = view(), whole = extent();
  if (verticalBar) verticalBar->show(*this, now.y, whole.h > 0 ? seen.h / whole.h : 1);
  if (horizontalBar) horizontalBar->show(*this, now.x, whole.w > 0 ? seen.w / whole.w : 1);
  if (now == reported_) return;
  onScroll.fire(now);
  reported_ = position();
}

void ScrollRect::switchedOff() {
  dragging_ = false;
  stopMovement();
}

// --- the bar

void ScrollBar::show(ScrollRect& view, float position, float visibleShare) {
  view_ = view;
  visible_ = std::min(1.f, std::max(0.08f, visibleShare));
  object().setActive(visibleShare < 0.999f);
  if (!handle) return;
  const float low = std::max(0.f, std::min(position, 1.f)) * (1 - visible_), high = low + visible_;
  handle->setAnchors(vertical ? Vec2{0, low} : Vec2{low, 0}, vertical ? Vec2{1, high} : Vec2{high, 1});
  handle->setSizeDelta({0, 0});
  handle->setAnchoredPosition({0, 0});
}

bool ScrollBar::dragBegan(const PointerEvent&) { return view_ && interactable; }

void ScrollBar::dragged(const PointerEvent& event) {
  const Object* way = handle ? handle->parent() : &object();
  const Vec2 moved = event.moved;
  const float length = (vertical ? way->size().y : way->size().x) * (1 - visible_);
  if (!view_ || length <= 0) return;
  const float step = (vertical ? moved.y : moved.x) / length;
  const Vec2 now = view_->position();
  const auto within = [](float share) { return std::max(0.f, std::min(share, 1.f)); };
  view_->stopMovement();
  view_->setPosition(vertical ? Vec2{now.x, within(now.y + step)} : Vec2{within(now.x + step), now.y});
}

}  // namespace engine
