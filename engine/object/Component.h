#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/fields/Fields.h"
#include "engine/object/Operations.h"
#include "engine/object/Ref.h"
#include "engine/object/Step.h"

namespace engine {

class DrawingPart;
class Object;
class World;

// The behaviour of a scene object. Subclasses override the hooks that they need. An exception in a hook ends
// only that call: it is logged with the object's path, and the frame goes on.
class Component : public Entity {
 public:
  Object& object() const { return *object_; }
  static World& world();

  // A component that is switched off gets no frame calls and draws nothing.
  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled);
  // True when the component is enabled and its object and all the object's parents are active.
  bool active() const;

  // Starts a step routine: it runs at once up to its first wait, and ends when this component is destroyed or
  // switched off. A routine that still waits at the switch-off is logged as a fault, because the rest of its
  // work will never be done.
  Routine run(Step<> routine);
  // Like `run`, for a routine that may be cut off by the switch-off without a fault.
  Routine runWhileOn(Step<> routine);
  // Like `run`, but the routine ends only when this component is destroyed: for timers, and for work of an
  // object that is still hidden.
  Routine runLasting(Step<> routine);
  void stopRoutines();
  // Wraps a callback so that it does nothing once this component is destroyed: for server replies and loads
  // that may outlive the component.
  template <class Callback>
  auto whileAlive(Callback callback) {
    return [self = Ref<Component>(*this), callback = std::move(callback)](auto&&... arguments) mutable {
      if (self) callback(std::forward<decltype(arguments)>(arguments)...);
    };
  }

  // The fields and operations that templates may name: FIELDS(...) and OPERATION(...) in the class.
  virtual void fields(Slots&) {}
  virtual void operations(Operations&) {}

  // Returns this component when it takes part in drawing. A virtual call, because every component is asked in
  // every frame and a dynamic_cast would be too slow.
  virtual const DrawingPart* drawingPart() const { return nullptr; }

 protected:
  // Runs inside the call that makes the object: all children and fields are there, but the caller has not set
  // the object up yet.
  virtual void created() {}
  // Runs before `created` in a copy of a living object: takes over the state that is not held in fields.
  virtual void copied(const Component& /*from*/) {}
  // Runs once, before the first frame in which the object is active.
  virtual void started() {}
  virtual void switchedOn() {}
  virtual void switchedOff() {}
  virtual void frame() {}
  virtual void lateFrame() {}
  // Runs at the end of the frame in which the component was destroyed, also when its scene ends. References
  // to other objects still work here, but those objects may be about to go as well.
  virtual void destroyed() {}
  virtual void paused(bool /*paused*/) {}
  virtual void quitting() {}

 private:
  friend class Object;
  friend class World;
  void refreshOn();

  Object* object_ = nullptr;
  bool enabled_ = true;
  bool created_ = false, started_ = false, on_ = false, dying_ = false;

 public:
  bool hasStarted() const { return started_; }
};

// All component classes by name, for templates. Each component's source file registers its class with
// COMPONENT(ShopScreen).
class ComponentRegistry {
 public:
  using Make = std::unique_ptr<Component> (*)();
  static const char* add(const char* name, const std::type_info& type, Make make);  // returns the name
  // Creates a component by its class name; null for an unknown name.
  static std::unique_ptr<Component> make(std::string_view name);
  static bool has(const Component& component);  // whether the component's class is registered
  static std::unique_ptr<Component> makeLike(const Component& component);
};

}  // namespace engine

#define COMPONENT(Class)                                                                          \
  [[maybe_unused]] static const char* const registered##Class = ::engine::ComponentRegistry::add( \
      #Class, typeid(Class),                                                                      \
      []() -> std::unique_ptr<::engine::Component> { return std::make_unique<Class>(); });
