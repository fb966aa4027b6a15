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

// What gives a scene object its behaviour. Subclasses override the calls they need; a failure in one of them
// ends that one call, is logged with the object's path, and the frame goes on.
class Component : public Entity {
 public:
  Object& object() const { return *object_; }
  static World& world();

  // A component that is switched off gets no frame calls and draws nothing.
  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled);
  // Enabled, and its object active with all above it.
  bool active() const;

  // Starts a step routine: it runs at once to its first wait, and ends when this component is destroyed or
  // off. A switch-off that finds it waiting is logged as a fault: the rest of its work will never be done.
  Routine run(Step<> routine);
  // The same for what nobody misses once this component is off.
  Routine runWhileOn(Step<> routine);
  // Ends only when this component is destroyed: for timers and for the life of something still hidden.
  Routine runLasting(Step<> routine);
  void stopRoutines();
  // A callback that does nothing once this component has gone: for replies and loads that may outlive it.
  template <class Callback>
  auto whileAlive(Callback callback) {
    return [self = Ref<Component>(*this), callback = std::move(callback)](auto&&... arguments) mutable {
      if (self) callback(std::forward<decltype(arguments)>(arguments)...);
    };
  }

  // The fields and operations that templates may name: FIELDS(...) and OPERATIONS(...) in the class.
  virtual void fields(Slots&) {}
  virtual void operations(Operations&) {}

  // Itself when it takes part in drawing. All are asked in every frame, where a cast would take too long.
  virtual const DrawingPart* drawingPart() const { return nullptr; }

 protected:
  // Inside the instantiating call: the object stands with all its children and fields, the caller has not yet
  // set it up.
  virtual void created() {}
  // Before that, in a copy of a living object: takes over what the fields don't tell of its present state.
  virtual void copied(const Component& /*from*/) {}
  // Once, before the object's first frame, when it is active.
  virtual void started() {}
  virtual void switchedOn() {}
  virtual void switchedOff() {}
  virtual void frame() {}
  virtual void lateFrame() {}
  // At the end of the frame in which it was destroyed, also when its scene goes. Everything it refers to
  // still reads as before, but may be going as well.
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

// Component classes by name, for templates. COMPONENT(ShopScreen) stands in the source file of each.
class ComponentRegistry {
 public:
  using Make = std::unique_ptr<Component> (*)();
  static const char* add(const char* name, const std::type_info& type, Make make);  // returns the name
  static std::unique_ptr<Component> make(std::string_view name);                    // null for an unknown one
  static bool has(const Component& component);  // whether its class is registered
  static std::unique_ptr<Component> makeLike(const Component& component);
  static std::vector<std::string> names();
};

}  // namespace engine

#define COMPONENT(Class)                                                                          \
  [[maybe_unused]] static const char* const registered##Class = ::engine::ComponentRegistry::add( \
      #Class, typeid(Class),                                                                      \
      []() -> std::unique_ptr<::engine::Component> { return std::make_unique<Class>(); });
