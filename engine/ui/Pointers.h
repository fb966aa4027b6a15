#pragma once
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/input/Input.h"
#include "engine/object/Object.h"

namespace engine {

// A finger's action on an object. Positions are in the world.
struct PointerEvent {
  int finger = 0;
  Vec2 position{};
  Vec2 moved{};          // in this frame
  Vec2 pressPosition{};  // where the finger went down
  float wheel = 0;       // turns; positive is away from the player
  Ref<Object> target{};  // the front-most object that was hit
};

// Base class for components that react to fingers on their object and on everything below it. A press goes to
// the nearest object upwards that accepts it, and that object gets all later events of the finger. Objects in
// a blocked group get no new events, but they always get the end of what has begun.
class PointerListener {
 public:
  // Returns true to accept the press. If a scroll view takes the finger over later, `pointerUp` comes early
  // and no click follows.
  virtual bool pointerDown(const PointerEvent&) { return false; }
  virtual void pointerUp(const PointerEvent&) {}
  // Called after `pointerUp` when the finger was lifted over the pressed object and has hardly moved.
  virtual void clicked(const PointerEvent&) {}

  // A pressed finger moves onto the object or something below it, or leaves it, also by being lifted. All
  // objects upwards get these calls.
  virtual void pointerEntered(const PointerEvent&) {}
  virtual void pointerExited(const PointerEvent&) {}

  // Called when the finger has moved a little way. Returning true accepts all further movement.
  virtual bool dragBegan(const PointerEvent&) { return false; }
  virtual void dragged(const PointerEvent&) {}
  virtual void dragEnded(const PointerEvent&) {}

  // The mouse wheel. Returning true accepts the event.
  virtual bool scrolled(const PointerEvent&) { return false; }

 protected:
  ~PointerListener() = default;
};

// Lets touches at some points pass through its object and everything below it.
class TouchFilter {
 public:
  virtual bool stopsTouch(Vec2 world) const = 0;

 protected:
  ~TouchFilter() = default;
};

// A component that may react to the back key. The components are asked in draw order, front-most first; the
// first one that returns true ends the search. A component that has not started ends it too.
class BackListener {
 public:
  virtual bool backPressed() = 0;

 protected:
  ~BackListener() = default;
};

// All objects that stop touches at a world point, front first. Objects that were made since the last frame do so
// already.
std::vector<Object*> hitsAt(Vec2 world);
// The first of hitsAt(), or null.
Object* hitAt(Vec2 world);

// The nearest blocked group on or above the object, which keeps touches from it; null when there is none.
CanvasGroup* blockingGroup(const Object& object);

// Whether the object has come since the last frame. It can't be seen yet and takes no touches, but stops them.
bool isNew(const Object& object);

// Offers the back key to the BackListeners; true when one of them took it.
bool pressBack();

// Turns the input of a frame into calls of PointerListeners.
class Pointers {
 public:
  // A finger that moves further than this (in design units) drags and no longer clicks.
  static constexpr float dragThreshold = 10;

  void frame(Input& input);

 private:
  struct Finger {
    int finger;
    PointerEvent event;
    Ref<Object> pressed, dragged;      // the objects that accepted the press and the drag
    std::vector<Ref<Object>> entered;  // innermost first
    bool moved = false;
  };
  void press(Finger& finger);
  void move(Finger& finger);
  void lift(Finger& finger, bool mayClick);
  void endOtherPresses(const Finger& finger);
  void enter(Finger& finger, Object* over);
  void wheel(const Input& input);

  std::vector<Finger> fingers_;
};

}  // namespace engine
