/*
 * Turns the touches, the wheel and the back key of a frame into calls on the listeners of objects.
 * Each finger keeps an entry from its first touch until it is lifted, with the objects it has
 * pressed, dragged and entered. press offers the touch to the topmost object, move turns it into a
 * drag beyond a threshold, and lift ends both and may click. Offers climb from an object to its
 * parents until one accepts, and that one gets the later calls directly. Listeners may change the
 * scene during a call, so the entries hold Refs that are tested again.
 */
#include "engine/ui/Pointers.h"

#include <algorithm>

#include "engine/draw/DrawOrder.h"
#include "engine/object/World.h"

namespace engine {
namespace {

// Calls the listeners of one object. They are collected first, because a listener may add or remove
// components.
template <class F>
void tell(Object& object, const char* what, F&& call) {
  std::vector<Ref<Component>> listeners;
  for (const auto& component : object.components())
    if (dynamic_cast<PointerListener*>(component.get())) listeners.push_back(component.get());
  for (const Ref<Component> component : listeners)
    if (component && component->enabled())
      world().guard(component.get(), what, [&] { call(dynamic_cast<PointerListener&>(*component)); });
}

// Offers an event to each object upwards, except those in a blocked group, until one accepts it.
template <class F>
Object* offer(Object* from, const char* what, F&& call) {
  for (Object* at = from; at; at = at->parent()) {
    // blockingGroup also looks at the parents, so everything inside a blocked group is passed
    // over, while an object above the group can still accept.
    if (blockingGroup(*at)) continue;
    bool taken = false;
    // All enabled listeners of one object hear the event, even after one of them has accepted it;
    // only the parents are spared.
    tell(*at, what, [&](PointerListener& listener) { taken |= call(listener); });
    if (taken) return at;
  }
  return nullptr;
}

bool filtered(const Object& object, Vec2 point) {
  // Filters on the parents count too, and a single one that does not stop the point is enough to
  // take the object out of the hits.
  for (const Object* at = &object; at; at = at->parent())
    for (const auto& component : at->components())
      if (const auto* filter = dynamic_cast<const TouchFilter*>(component.get());
          filter && component->enabled() && !filter->stopsTouch(point))
        return true;
  return false;
}

}  // namespace

std::vector<Object*> hitsAt(Vec2 point) {
  std::vector<Object*> hits;
  // The list is read from its end, where the object drawn last and thus in front stands; hitAt
  // relies on that one coming first.
  const std::vector<DrawEntry> order = drawOrder(world(), true);
  for (auto entry = order.rbegin(); entry != order.rend(); ++entry)
    if (hit(*entry, point) && !filtered(entry->drawable->object(), point))
      hits.push_back(&entry->drawable->object());
  return hits;
}

Object* hitAt(Vec2 point) {
  const std::vector<Object*> hits = hitsAt(point);
  return hits.empty() ? nullptr : hits.front();
}

CanvasGroup* blockingGroup(const Object& object) {
  for (const Object* at = &object; at; at = at->parent())
    if (auto* group = at->find<CanvasGroup>(); group && group->enabled() && group->blocked()) return group;
  return nullptr;
}

// press uses this so that a touch aimed at what was there before does not trigger something that
// has only just appeared.
bool isNew(const Object& object) {
  return std::ranges::any_of(object.components(), [](const auto& component) {
    const DrawingPart* part = component->drawingPart();
    return part && part->role == DrawingPart::Role::drawable && part->enabled() && !part->hasStarted();
  });
}

void Pointers::frame(Input& input) {
  for (const Touch& touch : input.touches()) {
    auto at = std::find_if(fingers_.begin(), fingers_.end(),
                           [&](const Finger& finger) { return finger.finger == touch.finger; });
    const Vec2 position = input.toWorld(touch.position);
    if (touch.phase == Touch::Phase::began) {
      if (at == fingers_.end()) at = fingers_.insert(at, {touch.finger, {}, {}, {}, {}});
      at->event = {.finger = touch.finger, .position = position, .pressPosition = position};
      press(*at);
      continue;
    }
    // A finger whose beginning was not seen has no entry and is ignored.
    if (at == fingers_.end()) continue;
    const Vec2 moved = position - at->event.position;
    // A finger that is lifted without moving keeps the movement of the frame before, so that a quick flick
    // stays a flick.
    if (moved != Vec2() || touch.phase != Touch::Phase::ended) at->event.moved = moved;
    at->event.position = position;
    // Comes before lift, so that a movement in the last frame can still begin a drag and rule out
    // a click.
    if (moved != Vec2()) move(*at);
    if (touch.phase == Touch::Phase::ended) {
      lift(*at, !input.dropped());
      fingers_.erase(at);
    }
  }
  if (input.wheel() != 0) wheel(input);
  if (input.keyUp(key::back)) input.backTaken = pressBack();
}

void Pointers::press(Finger& finger) {
  Object* over = hitAt(finger.event.position);
  finger.event.target = over;
  enter(finger, over);
  // The object still keeps the touch from what is behind it.
  if (over && (blockingGroup(*over) || isNew(*over))) return;
  finger.pressed = offer(over, "pointerDown", [&](auto& to) { return to.pointerDown(finger.event); });
}

void Pointers::move(Finger& finger) {
  if (!finger.moved && (finger.event.position - finger.event.pressPosition).length() > dragThreshold) {
    finger.moved = true;
    // The drag is offered once, from the object first touched and not from the one now under the
    // finger. moved stays true until the finger is lifted, so a refused drag does not end in a
    // click either.
    Object* target = finger.event.target.get();
    finger.dragged = offer(target, "dragBegan", [&](auto& to) { return to.dragBegan(finger.event); });
    // If another object takes the drag, the press ends for the object that had accepted it.
    if (finger.dragged && finger.pressed && finger.dragged != finger.pressed) {
      tell(*finger.pressed, "pointerUp", [&](auto& to) { to.pointerUp(finger.event); });
      finger.pressed = {};
    }
  }
  enter(finger, hitAt(finger.event.position));
  if (finger.dragged) tell(*finger.dragged, "dragged", [&](auto& to) { to.dragged(finger.event); });
}

void Pointers::lift(Finger& finger, bool mayClick) {
  const Ref<Object> pressed = finger.pressed;
  if (pressed) {
    const Object* hit = hitAt(finger.event.position);
    // A hit on a child, such as the caption of a button, counts as being over the pressed object.
    const bool over = hit && hit->isWithin(*pressed);
    tell(*pressed, "pointerUp", [&](auto& to) { to.pointerUp(finger.event); });
    // pointerUp may have destroyed, switched off or blocked the object, hence the new tests.
    if (mayClick && over && !finger.moved && pressed && pressed->active() && !blockingGroup(*pressed)) {
      endOtherPresses(finger);
      tell(*pressed, "clicked", [&](auto& to) { to.clicked(finger.event); });
    }
  }
  if (finger.dragged) tell(*finger.dragged, "dragEnded", [&](auto& to) { to.dragEnded(finger.event); });
  enter(finger, nullptr);
}

// Ends the presses of all other fingers before a click: what the click opens or changes must not be hit by a
// finger that was already on another button.
void Pointers::endOtherPresses(const Finger& finger) {
  // With pressed cleared, lifting such a finger later calls neither pointerUp nor clicked. Fingers
  // that drag go on undisturbed.
  for (Finger& other : fingers_)
    if (&other != &finger && other.pressed && !other.dragged) {
      tell(*other.pressed, "pointerUp", [&](auto& to) { to.pointerUp(other.event); });
      other.pressed = {};
    }
}

void Pointers::enter(Finger& finger, Object* over) {
  // Parents count as entered, so moving from a button's icon to its caption does not leave the
  // button. Objects in a blocked group still get their exit, in case they were entered before it
  // was blocked.
  std::vector<Ref<Object>> now;
  for (Object* at = over; at; at = at->parent()) now.push_back(at);
  const std::vector<Ref<Object>> before = std::exchange(finger.entered, now);
  for (const Ref<Object> left : before)
    if (left && std::find(now.begin(), now.end(), left) == now.end())
      tell(*left, "pointerExited", [&](auto& to) { to.pointerExited(finger.event); });
  for (const Ref<Object> come : now)
    if (come && std::find(before.begin(), before.end(), come) == before.end() && !blockingGroup(*come))
      tell(*come, "pointerEntered", [&](auto& to) { to.pointerEntered(finger.event); });
}

void Pointers::wheel(const Input& input) {
  const Vec2 position = input.worldPosition();
  Object* over = hitAt(position);
  const PointerEvent event{.position = position, .wheel = input.wheel(), .target = over};
  offer(over, "scrolled", [&](auto& to) { return to.scrolled(event); });
}

bool pressBack() {
  struct Taker {
    DrawPlace place;
    Ref<Component> component;
  };
  std::vector<Taker> takers;
  for (const auto& root : world().roots())
    for (Component* component : root->allInChildren<Component>())
      if (const auto place = placeOf(component->object());
          place && component->enabled() && dynamic_cast<BackListener*>(component))
        takers.push_back({*place, component});
  // The list is walked from its end, so the taker drawn in front is asked first, and of equal
  // places the one found later.
  std::stable_sort(takers.begin(), takers.end(),
                   [](const Taker& a, const Taker& b) { return a.place < b.place; });
  bool taken = false;
  for (auto taker = takers.rbegin(); taker != takers.rend() && !taken; ++taker)
    if (Component* component = taker->component.get()) {
      // Stays true for a component that is too new to react, and when the call throws: nothing behind it may
      // close instead.
      taken = true;
      if (component->hasStarted())
        world().guard(component, "backPressed",
                      [&] { taken = dynamic_cast<BackListener&>(*component).backPressed(); });
    }
  return taken;
}

}  // namespace engine
