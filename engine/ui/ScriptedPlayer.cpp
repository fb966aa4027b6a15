/*
 * Plays scripted actions by posting input events and then running frames through frame_, so that
 * the program handles them like real input. Actions that name a path or a text first resolve it to
 * an object; reach() then checks that a touch would arrive there and gives a world point, which
 * toScreen() converts for the event. These checks throw before anything is posted, so a failed
 * target leaves no finger down. Posted events wait for the next frame, which is why every posting
 * method runs at least one afterwards.
 */
#include "engine/ui/ScriptedPlayer.h"

#include "engine/draw/DrawOrder.h"
#include "engine/draw/View.h"
#include "engine/object/World.h"
#include "engine/ui/BoxArea.h"
#include "engine/ui/Control.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

// The object that would accept a touch on this object.
const Object* takerOf(const Object& object) {
  // The search starts at the object itself. An enabled listener counts even if its pointerDown()
  // would decline the press.
  for (const Object* at = &object; at; at = at->parent())
    for (const auto& component : at->components())
      if (component->enabled() && dynamic_cast<const PointerListener*>(component.get())) return at;
  return nullptr;
}

// Looks through the component's fields instead of testing for a class, so whatever has a text
// field named "text" can be found. The kind must be checked before the cast, because the slot's
// address carries no type.
std::string* textOf(Component& component) {
  Slots slots;
  component.fields(slots);
  for (const Slot& slot : slots)
    if (slot.name == "text" && slot.type->kind == Type::Kind::text) return static_cast<std::string*>(slot.at);
  return nullptr;
}

// Finds inactive objects too, to tell a hidden object from one that does not exist.
const Object* findHidden(const Object& object, std::string_view path) {
  // For "Shop/Buy" this compares "Shop" and looks for "Buy" below it. Without a slash, both limits
  // fall back to the path's length, so that substr() gets a valid start and yields an empty rest.
  const std::size_t slash = std::min(path.find('/'), path.size());
  if (object.name == path.substr(0, slash))
    if (const Object* found = object.findChild(path.substr(std::min(slash + 1, path.size())))) return found;
  // The path may begin at any depth, so the children are tried with the whole path.
  for (const auto& child : object.children())
    if (const Object* found = findHidden(*child, path)) return found;
  return nullptr;
}

}  // namespace

Object& ScriptedPlayer::find(std::string_view path) {
  if (Object* found = world().find(path)) return *found;
  for (const auto& root : world().roots())
    if (findHidden(*root, path)) throw ScriptFailure(std::string(path) + " is hidden");
  throw ScriptFailure("there is no " + std::string(path));
}

Object& ScriptedPlayer::findText(std::string_view text) {
  Object* partly = nullptr;
  const std::vector<DrawEntry> order = drawOrder(world());
  // Runs backwards because the front-most entry is last. An exact match ends the search, while a
  // partial one is only remembered: for "Buy", a "Buy all" in front loses to a plain "Buy" behind
  // it.
  for (auto entry = order.rbegin(); entry != order.rend(); ++entry) {
    const std::string* shown = entry->alpha > 0 ? textOf(*entry->drawable) : nullptr;
    if (!shown) continue;
    if (*shown == text) return entry->drawable->object();
    if (!partly && shown->find(text) != std::string::npos) partly = &entry->drawable->object();
  }
  if (!partly) throw ScriptFailure("nothing shows the text 「" + std::string(text) + "」");
  return *partly;
}

Vec2 ScriptedPlayer::reach(const Object& target) {
  const std::string name = target.path();
  if (!target.active()) throw ScriptFailure(name + " is hidden");
  // Shrinks to the part that the window and the clips above leave visible, so that the point is
  // the centre of that part. A row 100 high that shows only its lower 40 is touched 20 above its
  // lower edge.
  Rect seen = target.worldBounds().intersect(view().world());
  for (const Object* at = target.parent(); at; at = at->parent()) {
    if (const auto* clip = at->find<ClipRect>(); clip && clip->enabled())
      seen = seen.intersect(at->worldBounds());
    if (const auto* group = at->find<CanvasGroup>(); group && group->enabled() && group->alpha <= 0)
      throw ScriptFailure(name + " is hidden: " + at->path() + " is transparent");
  }
  if (seen.w <= 0 || seen.h <= 0) throw ScriptFailure(name + " lies outside of what can be seen");
  const Vec2 point = seen.center();
  if (target.findInChildren<BoxArea>())
    return point;  // a BoxArea is no widget: its screen looks for touches on it itself

  const Object* front = hitAt(point);
  if (!front) throw ScriptFailure(name + " lets touches through");
  const Object* taker = takerOf(*front);
  // Two cases pass: the hit lies within the target, such as a label on a button, or the target
  // lies within the object that takes the touch, such as a label named by the script while the
  // button's picture is in front.
  if (!front->isWithin(target) && !(taker && target.isWithin(*taker)))
    throw ScriptFailure(name + " is covered by " + front->path());
  if (isNew(*front)) throw ScriptFailure(name + " can't be seen yet");
  // Asks about the object that was hit, not the target, since the touch travels upwards from
  // there.
  if (const CanvasGroup* group = blockingGroup(*front)) {
    std::string owners;
    for (const std::string& owner : group->lockedBy()) owners += " " + owner;
    throw ScriptFailure(name + " takes no touches: " + group->object().path() + " is locked" +
                        (owners.empty() ? "" : " by" + owners));
  }
  if (const Control* control = taker ? taker->find<Control>() : nullptr; control && !control->interactable)
    throw ScriptFailure(name + " takes no touches: it is not interactable now");
  return point;
}

void ScriptedPlayer::tapPath(std::string_view path) { tapAt(reach(find(path))); }
void ScriptedPlayer::tapText(std::string_view text) { tapAt(reach(findText(text))); }

void ScriptedPlayer::tapAt(Vec2 point) {
  const Vec2 position = input().toScreen(point);
  input().post({.kind = Kind::press, .position = position});
  input().post({.kind = Kind::lift, .position = position});
  wait(2);
}

void ScriptedPlayer::holdPath(std::string_view path, float seconds) {
  const Vec2 position = input().toScreen(reach(find(path)));
  input().post({.kind = Kind::press, .position = position});
  const double end = world().realTime() + static_cast<double>(seconds);
  // Runs at least one frame even for zero seconds, so the press is handled before the lift is
  // posted. The loop relies on frame_ to advance realTime().
  do frame_();
  while (world().realTime() < end);
  input().post({.kind = Kind::lift, .position = position});
  wait(1);
}

void ScriptedPlayer::drag(Vec2 from, Vec2 to, int frames) {
  input().post({.kind = Kind::press, .position = input().toScreen(from)});
  wait(1);
  // Counting from 1 makes the last move land exactly on the end: 80 units in 8 frames give 10, 20
  // and so on up to 80.
  for (int i = 1; i <= frames; ++i) {
    const Vec2 point = from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames));
    input().post({.kind = Kind::move, .position = input().toScreen(point)});
    wait(1);
  }
  input().post({.kind = Kind::lift, .position = input().toScreen(to)});
  wait(1);
}

void ScriptedPlayer::dragPath(std::string_view path, Vec2 by, int frames) {
  const Vec2 from = reach(find(path));
  drag(from, from + by, frames);
}

void ScriptedPlayer::wheel(Vec2 point, float turns) {
  input().post({.kind = Kind::wheel, .position = input().toScreen(point), .wheel = turns});
  wait(1);
}

void ScriptedPlayer::type(std::string_view text) {
  if (!input().focus()) throw ScriptFailure("no field takes the text 「" + std::string(text) + "」");
  input().post({.kind = Kind::text, .text = std::string(text)});
  wait(1);
}

void ScriptedPlayer::pressKey(int key) {
  input().post({.kind = Kind::keyDown, .key = key});
  input().post({.kind = Kind::keyUp, .key = key});
  wait(1);
}

void ScriptedPlayer::pressBack() {
  // Read before the key is sent, because handling it may end the focus. If a field had the focus,
  // backTaken need not be set.
  const bool typing = input().focus() != nullptr;
  pressKey(key::back);
  if (!typing && !input().backTaken) throw ScriptFailure("nobody takes the back key");
}

void ScriptedPlayer::waitFor(const char* what, const std::function<bool()>& condition, int frames) {
  // The condition is tested before each frame, so one that already holds costs none, and it gets a
  // last test after the final frame.
  for (int i = 0; !condition(); ++i) {
    if (i == frames) throw ScriptFailure(std::string("waited in vain for ") + what);
    frame_();
  }
}

void ScriptedPlayer::wait(int frames) {
  for (int i = 0; i < frames; ++i) frame_();
}

}  // namespace engine
