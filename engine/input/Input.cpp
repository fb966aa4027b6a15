/*
 * Turns the queue of posted events into the state of one frame, which readers query until the next
 * frame() call. frame() first ages the old touches and clears what lasts one frame, then hands
 * events to take() in order until one has to wait. take() passes each on to the touch, key or
 * text-focus code. Positions are kept in screen units with y up, and the view converts them to
 * world units.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/draw/View.h"

namespace engine {
namespace {

Input* current = nullptr;
constexpr int mirrored = 1000;  // finger number of the mirrored touch

bool has(const std::vector<int>& keys, int key) {
  return std::find(keys.begin(), keys.end(), key) != keys.end();
}

}  // namespace

Input::Input() {
  if (current) throw std::logic_error("a second input");
  current = this;
}
Input::~Input() { current = nullptr; }

Input& input() {
  if (!current) throw std::logic_error("no input yet");
  return *current;
}

void Input::frame() {
  std::erase_if(touches_, [](const Touch& touch) { return touch.phase == Touch::Phase::ended; });
  if (touches_.empty()) primary_ = -1;
  for (Touch& touch : touches_) {
    touch.phase = Touch::Phase::stationary;
    touch.moved = {};
  }
  keysDown_.clear();
  keysUp_.clear();
  wheel_ = 0;
  backTaken = false;
  // The exchange makes a drop last for one frame: its touches end now and are removed at the start
  // of the next.
  dropped_ = std::exchange(dropping_, false);
  if (dropped_)
    for (Touch& touch : touches_) touch.phase = Touch::Phase::ended;

  // The first event that has to wait also holds back all behind it, so their order is kept. A
  // press and a lift posted together show as began in this frame and ended in the next.
  while (!pending_.empty() && !mustWait(pending_.front())) {
    // Moved out before it is handled, because a text taker may call drop() and clear the queue.
    const InputEvent event = std::move(pending_.front());
    pending_.pop_front();
    take(event);
  }
}

// True while the event has to wait for the next frame: a finger changes its phase only once a frame.
bool Input::mustWait(const InputEvent& event) {
  const Touch* touch = find(event.finger);
  if (event.kind == InputEvent::Kind::press) return touch && touch->phase == Touch::Phase::ended;
  if (event.kind == InputEvent::Kind::lift || event.kind == InputEvent::Kind::move)
    return touch && touch->phase == Touch::Phase::began;
  return false;
}

void Input::take(const InputEvent& event) {
  using Kind = InputEvent::Kind;
  // The point opposite the middle: in a window of 800 by 600, (100, 50) gives (700, 550).
  const Vec2 mirror = screen() - event.position;
  switch (event.kind) {
    case Kind::press:
      press(event.finger, event.position);
      // The key counts only at the press; after that the mirrored finger follows the mouse until
      // the lift, even if the key is let go. The mouse is pressed first so that it, not its
      // mirror, can become primary.
      if (event.finger == 0 && keyHeld(mirrorKey)) press(mirrored, mirror);
      break;
    case Kind::move:
      move(event.finger, event.position);
      if (event.finger == 0 && find(mirrored)) move(mirrored, mirror);
      break;
    case Kind::lift:
      move(event.finger, event.position);
      lift(event.finger);
      if (event.finger == 0) lift(mirrored);
      break;
    case Kind::wheel:
      wheel_ += event.wheel;
      position_ = event.position;
      break;
    case Kind::keyDown:
    case Kind::keyUp:
      takeKey(event);
      break;
    case Kind::text:
      if (focus_) focus_->typed(event.text);
      break;
    case Kind::composing:
      if (focus_) focus_->composing(event.text, event.caret);
      break;
  }
}

void Input::press(int finger, Vec2 position) {
  if (find(finger) || (!multiTouch && !touches_.empty())) return;
  // A press sets primary_ only when it finds no other touch. If that finger lifts first, the
  // others don't take over its role.
  if (touches_.empty()) {
    primary_ = finger;
    position_ = position;
  }
  touches_.push_back({finger, Touch::Phase::began, position, {}});
}

void Input::move(int finger, Vec2 position) {
  Touch* touch = find(finger);
  if (finger == primary_ || touches_.empty()) position_ = position;
  if (!touch || touch->position == position) return;
  touch->moved += position - touch->position;
  touch->position = position;
  // A touch that began or ended in this frame keeps that phase, or readers would miss the press or
  // the lift.
  if (touch->phase == Touch::Phase::stationary) touch->phase = Touch::Phase::moved;
}

void Input::lift(int finger) {
  if (Touch* touch = find(finger)) touch->phase = Touch::Phase::ended;
}

// While a text field has the focus, only the field gets key presses; screens and the map don't see them.
// Shift and Control are held together with other keys, so they still reach everybody.
void Input::takeKey(const InputEvent& event) {
  if (event.kind == InputEvent::Kind::keyUp) {
    // A release is reported only for a key whose press was recorded, so a key pressed only in a
    // text field causes no keyUp.
    if (std::erase(keysHeld_, event.key)) keysUp_.push_back(event.key);
  } else if (focus_ && event.key != key::shift && event.key != key::control) {
    focus_->keyPressed(event.key);
  } else if (!keyHeld(event.key)) {
    keysDown_.push_back(event.key);
    keysHeld_.push_back(event.key);
  }
}

void Input::drop() {
  pending_.clear();
  dropping_ = true;
}

Touch* Input::find(int finger) {
  for (Touch& touch : touches_)
    if (touch.finger == finger) return &touch;
  return nullptr;
}
const Touch* Input::touch(int finger) const { return const_cast<Input*>(this)->find(finger); }

bool Input::down() const {
  const Touch* touch = this->touch(primary_);
  return touch && touch->phase == Touch::Phase::began;
}
bool Input::held() const {
  const Touch* touch = this->touch(primary_);
  return touch && touch->phase != Touch::Phase::ended;
}
bool Input::up() const {
  const Touch* touch = this->touch(primary_);
  return touch && touch->phase == Touch::Phase::ended;
}

bool Input::keyDown(int key) const { return has(keysDown_, key); }
bool Input::keyHeld(int key) const { return has(keysHeld_, key); }
bool Input::keyUp(int key) const { return has(keysUp_, key); }

Vec2 Input::screen() const {
  const Rect world = view().world();
  return Vec2{world.w, world.h} * view().scale();
}
// The view counts y from the top of the window, so y is flipped: in a window 600 high, 50 becomes
// 550.
Vec2 Input::toWorld(Vec2 point) const { return view().toWorld({point.x, screen().y - point.y}); }
Vec2 Input::toScreen(Vec2 world) const {
  const Vec2 window = view().toWindow(world);
  return {window.x, screen().y - window.y};
}

void Input::setFocus(TextTaker* taker, Rect world) {
  focus_ = taker;
  if (!onKeyboard) return;
  const Vec2 low = toScreen({world.x, world.y}), high = toScreen({world.right(), world.top()});
  onKeyboard(taker != nullptr, {low.x, low.y, high.x - low.x, high.y - low.y});
}

}  // namespace engine
