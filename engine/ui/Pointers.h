#pragma once
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/input/Input.h"
#include "engine/object/Object.h"

namespace engine {

// What a finger does on an object. Positions are in the world.
struct PointerEvent {
  int finger = 0;
  Vec2 position{};
  Vec2 moved{};          // in this frame
  Vec2 pressPosition{};  // where the finger went down
  float wheel = 0;       // turns away from the player
  Ref<Object> target{};  // what was hit in front
};

// Any component may listen to the fingers on its object and on what lies below it. A finger's press goes to
// the nearest object upwards that takes it; that object then gets all that follows. Objects in a group that
// is not interactable hear nothing new, but always the end of what they have begun.
class PointerListener {
 public:
  // True takes the press. The finger may have to move on to a scroll view: then `pointerUp` comes early and
  // no click.
  virtual bool pointerDown(const PointerEvent&) { return false; }
  virtual void pointerUp(const PointerEvent&) {}
  // After `pointerUp`, when the finger is lifted over the object that it pressed and has not moved away much.
  virtual void clicked(const PointerEvent&) {}

  // A finger that is down comes onto the object or what lies below it, or leaves it (also by being lifted).
  // For all objects upwards.
  virtual void pointerEntered(const PointerEvent&) {}
  virtual void pointerExited(const PointerEvent&) {}

  // Once the finger has moved a little way: true takes all further movement.
  virtual bool dragBegan(const PointerEvent&) { return false; }
  virtual void dragged(const PointerEvent&) {}
  virtual void dragEnded(const PointerEvent&) {}

  // The wheel; true takes it.
  virtual bool scrolled(const PointerEvent&) { return false; }

 protected:
  ~PointerListener() = default;
};

// Lets touches through to what lies behind, for the whole object with all below it.
class TouchFilter {
 public:
  virtual bool stopsTouch(Vec2 world) const = 0;

 protected:
  ~TouchFilter() = default;
};

// A component that may take the back key. Asked front-most first, by their objects' places in the draw order;
// the first that says true has taken it.
class BackListener {
 public:
  virtual bool backPressed() = 0;

 protected:
  ~BackListener() = default;
};

// All that stops touches at a point of the world, front first, with the tags of their objects for the game's
// own use.
std::vector<Object*> hitsAt(Vec2 world);
// The front-most, or null.
Object* hitAt(Vec2 world);

// The group above (or on) the object that keeps touches from it, or null.
CanvasGroup* blockingGroup(const Object& object);

// Offers the back key; true when somebody took it.
bool pressBack();

// Turns the input of a frame into calls of the listeners.
class Pointers {
 public:
  // A finger that moves further than this (design units) drags and clicks no more.
  static constexpr float dragThreshold = 10;

  void frame(Input& input);

 private:
  struct Finger {
    int finger;
    PointerEvent event;
    Ref<Object> pressed, dragged;      // who took the press and the movement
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
