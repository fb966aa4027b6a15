/*
 * Decides when a component counts as switched on, starts its step routines and keeps the registry
 * from which components are made by name or by type. refreshOn() combines the enabled flag, the
 * object's activity and dying_, and acts only when the result differs from on_. The registry fills
 * through add(), and make() and makeLike() call the functions stored there.
 */
#include "engine/object/Component.h"

#include <map>
#include <typeindex>
#include <unordered_map>

#include "engine/object/World.h"

namespace engine {
namespace {

// Built at the first call, because COMPONENT registers classes during static initialisation, when
// a map at namespace scope might not exist yet. std::less<> lets find() take a string_view.
std::map<std::string, ComponentRegistry::Make, std::less<>>& registry() {
  static std::map<std::string, ComponentRegistry::Make, std::less<>> classes;
  return classes;
}

std::unordered_map<std::type_index, ComponentRegistry::Make>& types() {
  static std::unordered_map<std::type_index, ComponentRegistry::Make> classes;
  return classes;
}

// True when the object, one of its parents or the whole scene is about to be destroyed.
bool leaves(const Object& object) {
  for (const Object* at = &object; at; at = at->parent())
    if (at->dying()) return true;
  return world().changesScene();
}

}  // namespace

World& Component::world() { return engine::world(); }

bool Component::active() const { return enabled_ && object_->active(); }

void Component::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  if (created_) refreshOn();
}

void Component::refreshOn() {
  const bool on = active() && !dying_;
  if (on == on_) return;
  // Set before the hooks run, so a hook that calls setEnabled() compares against the new state.
  on_ = on;
  if (on) {
    if (!started_) world().startLater(*this);
    world().guard(this, "switchedOn", [this] { switchedOn(); });
  } else {
    // A routine cut off is a fault only when the component lives on; if it, its object or the
    // scene is ending, the lost work is expected.
    if (!world().steps().switchOff(*this) && !dying_ && !leaves(*object_))
      world().fault(this, "switched off", std::make_exception_ptr(std::logic_error("a routine was cut off")));
    world().guard(this, "switchedOff", [this] { switchedOff(); });
  }
}

Routine Component::run(Step<> routine) {
  return world().steps().start(*this, std::move(routine), StepRunner::AtSwitchOff::ends);
}
Routine Component::runWhileOn(Step<> routine) {
  return world().steps().start(*this, std::move(routine), StepRunner::AtSwitchOff::mayEnd);
}
Routine Component::runLasting(Step<> routine) {
  return world().steps().start(*this, std::move(routine), StepRunner::AtSwitchOff::lasts);
}
void Component::stopRoutines() { world().steps().stopAll(*this); }

const char* ComponentRegistry::add(const char* name, const std::type_info& type, Make make) {
  if (!registry().emplace(name, make).second)
    throw std::logic_error(std::string("two components named ") + name);
  types().emplace(type, make);
  return name;
}

std::unique_ptr<Component> ComponentRegistry::make(std::string_view name) {
  const auto at = registry().find(name);
  return at == registry().end() ? nullptr : at->second();
}

bool ComponentRegistry::has(const Component& component) { return types().contains(typeid(component)); }

std::unique_ptr<Component> ComponentRegistry::makeLike(const Component& component) {
  // at() throws for a class that was not registered; has() tells beforehand.
  return types().at(typeid(component))();
}

}  // namespace engine
