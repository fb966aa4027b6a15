/*
 * Keeps the one current world and runs it frame by frame. A step advances the clocks, starts new
 * components, runs the frame hooks, routines, tweens, late hooks and layout, and only then frees
 * what was destroyed and changes the scene. Until their turn comes, new components wait in
 * `fresh_`, dead objects and components in `dying_` and `removed_`, and the next scene in
 * `nextScene_`. Lookups by path or tag walk the active part of the tree, and errors of routines
 * end in `fault`.
 */
#include "engine/object/World.h"

#include <spdlog/spdlog.h>

#include <algorithm>

namespace engine {
namespace {

World* current = nullptr;

// Visits parents before their children and ends the whole walk at the first visit that returns
// true. An inactive object is skipped with everything below it, since nothing there can be active.
template <class Visit>
bool walkActive(const std::vector<std::unique_ptr<Object>>& siblings, Visit& visit) {
  for (const auto& object : siblings)
    if (object->active() && (visit(*object) || walkActive(object->children(), visit))) return true;
  return false;
}

std::string reason(const std::exception_ptr& error) {
  // An exception_ptr reveals its content only by being thrown again.
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& known) {
    return known.what();
  } catch (...) {
    return "unknown failure";
  }
}

}  // namespace

World& world() {
  if (!current) throw std::logic_error("there is no world");
  return *current;
}

World::World()
    : steps_([this](Component& owner, std::exception_ptr error) { fault(&owner, "routine", error); }),
      tweens_(*this) {
  // Throws before `current` is touched. The destructor of a world that failed here does not run,
  // so the existing world stays current.
  if (current) throw std::logic_error("there is a world already");
  current = this;
}

World::~World() {
  // All hooks run before the first root is freed, so they can still reach other objects.
  for (auto& root : roots_) callDestroyed(*root);
  while (!roots_.empty()) {
    forget(*roots_.back());
    roots_.pop_back();
  }
  // Cleared last, so that world() still works in the hooks and destructors above.
  current = nullptr;
}

Object& World::create(std::string name, Object* parent) {
  auto made = std::make_unique<Object>(*this, std::move(name));
  Object& object = *made;
  object.parent_ = parent;
  // A new object is switched on itself, so only the parent decides; a root starts active.
  object.active_ = !parent || parent->active_;
  (parent ? parent->children_ : roots_).push_back(std::move(made));
  return object;
}

void World::create(Component& component) {
  components_.push_back(&component);
  guard(&component, "created", [&] { component.created(); });
  // Both places that call `destroyed` check this mark, so a component whose `created` has not run
  // gets no `destroyed`.
  component.created_ = true;
  component.refreshOn();
}

void World::startLater(Component& component) { fresh_.push_back(&component); }

// Calls `started` of all new components, including those that these calls create or switch on.
void World::startNew() {
  // Goes by index and reads the size anew, because `started` may append to the list and move its
  // memory. A component listed twice is started once. One that is off leaves the list unstarted
  // and needs startLater again.
  for (std::size_t i = 0; i < fresh_.size(); ++i) {
    Component* component = fresh_[i];
    if (!component || component->started_ || !component->on_) continue;
    component->started_ = true;
    guard(component, "started", [&] { component->started(); });
  }
  fresh_.clear();
}

template <class F>
void World::forEachActive(const char* what, F call) {
  // The count is fixed first, so components added by a hook wait for the next pass. Entries can be
  // null while removeDestroyed is still running its rounds.
  for (std::size_t i = 0, count = components_.size(); i < count; ++i)
    if (Component* component = components_[i]; component && component->on_ && component->started_)
      guard(component, what, [&] { call(*component); });
}

void World::step(float seconds) {
  // With `seconds` 0.02 and a `timeScale` of 0.5, game time advances by 0.01 and real time by
  // 0.02.
  frameSeconds_ = seconds * timeScale;
  time_ += frameSeconds_;
  realTime_ += seconds;
  if (onInput) guard(nullptr, "input", onInput);
  startNew();
  forEachActive("frame", [](Component& component) { component.frame(); });
  steps_.update(frameSeconds_, seconds);
  tweens_.update(frameSeconds_, seconds);
  forEachActive("lateFrame", [](Component& component) { component.lateFrame(); });
  if (onLayout) guard(nullptr, "layout", onLayout);
  // Must come before the removal, so that routines waiting for the end of the frame can still use
  // what was destroyed in it.
  steps_.endFrame();
  removeDestroyed();
  if (!nextScene_.empty()) changeScene();
  if (onEndOfFrame) guard(nullptr, "end of frame", onEndOfFrame);
}

// --- the end

void World::callDestroyed(Object& dying) {
  for (std::size_t i = 0; i < dying.components_.size(); ++i) {
    Component& component = *dying.components_[i];
    if (!component.created_) continue;
    component.dying_ = true;
    component.refreshOn();
    // Cleared before the hook, so that an object reached twice, by itself and through a dying
    // parent, gets the hook once.
    component.created_ = false;
    guard(&component, "destroyed", [&] { component.destroyed(); });
  }
  for (std::size_t i = 0; i < dying.children_.size(); ++i) {
    dying.children_[i]->dying_ = true;
    callDestroyed(*dying.children_[i]);
  }
}

void World::forget(Component& dead) {
  // Routines end first, so that the destructors of their locals run while references to the
  // component still work.
  steps_.stopAll(dead);
  dead.retire();
}

void World::forget(Object& dead) {
  for (auto& component : dead.components_) forget(*component);
  for (auto& below : dead.children_) forget(*below);
  dead.retire();
}

// Destroys everything marked for destruction. All `destroyed` hooks run first, while every reference still
// works; then the references are cleared, then the memory is freed. What the hooks destroy goes in the next
// round.
void World::removeDestroyed() {
  while (!dying_.empty() || !removed_.empty()) {
    const auto objects = std::exchange(dying_, {});
    const auto components = std::exchange(removed_, {});
    for (const Ref<Object>& object : objects)
      if (object) callDestroyed(*object);
    // Components of dying objects have lost `created_` in the loop above and are passed over here.
    for (const Ref<Component>& component : components)
      if (component && component->created_) {
        component->refreshOn();
        guard(component.get(), "destroyed", [&] { component->destroyed(); });
      }
    // keeps the memory until all lists have been cleaned in one pass
    std::vector<std::unique_ptr<Entity>> removed;
    const auto takeOut = [&](auto& siblings, auto& dead) {
      forget(dead);
      const auto at = std::ranges::find(siblings, &dead, [](const auto& one) { return one.get(); });
      removed.push_back(std::move(*at));
      siblings.erase(at);
    };
    for (const Ref<Component>& component : components)
      if (component) takeOut(component->object().components_, *component);
    // An object below one already taken out reads as gone here, because `forget` covers the whole
    // subtree; it is freed together with its ancestor.
    for (const Ref<Object>& object : objects)
      if (object) takeOut(object->parent_ ? object->parent_->children_ : roots_, *object);
    // A retired component yields an empty Ref, which marks the entries to clear. The test reads
    // the component itself, so `removed` must still hold its memory.
    for (std::vector<Component*>* list : {&components_, &fresh_})
      for (Component*& component : *list)
        if (component && !Ref<Component>(component)) component = nullptr;
  }
  std::erase(components_, nullptr);
}

// --- scenes

void World::loadScene(std::string name) { nextScene_ = std::move(name); }

// Only roots are compared with this list, so listing an object that has a parent does not save it
// from the scene change.
void World::keepAcrossScenes(Object& root) {
  if (std::find(kept_.begin(), kept_.end(), Ref<Object>(root)) == kept_.end()) kept_.push_back(root);
}

void World::changeScene() {
  for (const auto& root : roots_)
    if (std::find(kept_.begin(), kept_.end(), Ref<Object>(*root)) == kept_.end()) root->destroy();
  removeDestroyed();
  std::erase_if(kept_, [](const Ref<Object>& object) { return !object; });
  // The name is taken out before the builder runs, so a loadScene call from the builder stays
  // pending until the end of the next step.
  scene_ = std::exchange(nextScene_, {});
  if (sceneBuilder_) guard(nullptr, scene_.c_str(), [this] { sceneBuilder_(scene_); });
}

// --- finding

Object* World::find(std::string_view nameOrPath) const {
  // "A/B/C" gives `first` "A" and `rest` "B/C". Without a slash both positions are clamped to the
  // length, as substr throws beyond it.
  const std::size_t slash = std::min(nameOrPath.find('/'), nameOrPath.size());
  const std::string_view first = nameOrPath.substr(0, slash),
                         rest = nameOrPath.substr(std::min(slash + 1, nameOrPath.size()));
  Object* found = nullptr;
  auto visit = [&](Object& object) {
    Object* const named = object.name == first ? object.findChild(rest) : nullptr;
    // findChild also returns inactive objects. Such a match is passed over, and the walk goes on
    // to other objects named `first`, at any depth.
    if (named && named->active()) found = named;
    return found != nullptr;
  };
  walkActive(roots_, visit);
  return found;
}

std::vector<Object*> World::allTagged(std::string_view tag) const {
  std::vector<Object*> found;
  auto visit = [&](Object& object) {
    if (object.tag == tag) found.push_back(&object);
    return false;
  };
  walkActive(roots_, visit);
  return found;
}

Object* World::findTagged(std::string_view tag) const {
  const auto found = allTagged(tag);
  return found.empty() ? nullptr : found.front();
}

// --- messages and faults

void World::sendMessage(std::string_view objectName, std::string_view operation, std::string_view argument) {
  Object* target = find(objectName);
  guard(target, "message", [&] {
    if (!target || !target->callIfTaken(operation, argument))
      spdlog::warn("nobody takes the message {}.{}", objectName, operation);
  });
}

void World::pause(bool paused) {
  forEachActive("paused", [paused](Component& component) { component.paused(paused); });
}

void World::quit() {
  // Set before the hooks run, so a hook that calls quit() again does not start a second round.
  if (std::exchange(over_, true)) return;
  forEachActive("quitting", [](Component& component) { component.quitting(); });
}

void World::fault(const Entity* where, const char* what, std::exception_ptr error) {
  // Stays when `where` is null: an error "bad key" from the input callback reads "game, input: bad
  // key".
  std::string place = "game";
  if (const auto* component = dynamic_cast<const Component*>(where))
    place = component->object().path() + " " + typeid(*component).name();
  else if (const auto* object = dynamic_cast<const Object*>(where))
    place = object->path();
  const std::string text = place + ", " + what + ": " + reason(error);
  spdlog::error("{}", text);
  if (onFault) onFault(text);
}

}  // namespace engine
