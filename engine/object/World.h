#pragma once
#include <cstdint>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Object.h"
#include "engine/object/Step.h"
#include "engine/tween/Tween.h"

namespace engine {

// All scene objects, and the fixed order of a frame: input, `started` of new components, frame calls,
// routines, timers and tweens, late frame calls, layout, end of frame (destruction, scene change, posted
// work). The caller draws after that. Time moves only through step(). Only one world exists at a time:
// world().
class World {
 public:
  World();
  ~World();
  World(const World&) = delete;
  World& operator=(const World&) = delete;

  // Advances everything by one frame.
  void step(float seconds);
  double time() const { return time_; }          // game seconds
  double realTime() const { return realTime_; }  // not slowed by the time scale
  float frameSeconds() const { return frameSeconds_; }
  float timeScale = 1;

  // Scenes. A load takes effect at the end of the frame and replaces all objects except those kept by
  // `keepAcrossScenes`. A second request in the same frame replaces the first.
  using SceneBuilder = std::function<void(const std::string& name)>;  // makes the scene's root objects
  void setSceneBuilder(SceneBuilder builder) { sceneBuilder_ = std::move(builder); }
  void loadScene(std::string name);
  // Whether the scene changes at the end of this frame.
  bool changesScene() const { return !nextScene_.empty(); }
  const std::string& activeScene() const { return scene_; }
  void keepAcrossScenes(Object& root);

  Object& create(std::string name, Object* parent = nullptr);
  const std::vector<std::unique_ptr<Object>>& roots() const { return roots_; }
  // Finds an active object by name or path ("FadeCanvas/Connecting(Clone)"), in the order of the tree. The
  // first name of a path may be at any depth. Object::findChild finds inactive ones too.
  Object* find(std::string_view nameOrPath) const;
  Object* findTagged(std::string_view tag) const;
  std::vector<Object*> allTagged(std::string_view tag) const;
  template <class T>
  T* findType() const {
    for (const auto& root : roots_)
      if (T* found = root->findInChildren<T>()) return found;
    return nullptr;
  }

  // Delivers a message from the device: calls the named operation on the named object. Logs a warning when
  // the object or the operation does not exist.
  void sendMessage(std::string_view objectName, std::string_view operation, std::string_view argument);
  void pause(bool paused);
  // Tells all components that the game ends. The loop that runs the frames asks over() and stops.
  void quit();
  bool over() const { return over_; }

  StepRunner& steps() { return steps_; }
  TweenRunner& tweens() { return tweens_; }

  // Runs a call that may throw. An exception is logged with its place and ends only that call.
  template <class F>
  void guard(const Entity* where, const char* what, F&& call) {
    try {
      call();
    } catch (...) {
      fault(where, what, std::current_exception());
    }
  }
  void fault(const Entity* where, const char* what, std::exception_ptr error);
  // Called with the text of each fault after it was logged.
  std::function<void(const std::string&)> onFault;

  // Hooks for the other parts of the engine. `onInput` runs before `started`, `onLayout` after the late frame
  // calls, `onEndOfFrame` when all destroyed objects are gone.
  std::function<void()> onInput, onLayout, onEndOfFrame;

 private:
  friend class Component;
  friend class Object;
  void startLater(Component& component);
  void startNew();
  void create(Component& component);
  template <class F>
  void forEachActive(const char* what, F call);
  void callDestroyed(Object& dying);
  void forget(Object& dead);
  void forget(Component& dead);
  void removeDestroyed();
  void changeScene();

  std::vector<std::unique_ptr<Object>> roots_;
  // All living components in the order they were made; null where one was destroyed.
  std::vector<Component*> components_;
  std::vector<Component*> fresh_;  // not yet started
  std::vector<Ref<Object>> dying_;
  std::vector<Ref<Component>> removed_;
  std::vector<Ref<Object>> kept_;
  SceneBuilder sceneBuilder_;
  std::string scene_, nextScene_;
  double time_ = 0, realTime_ = 0;
  float frameSeconds_ = 0;
  bool over_ = false;
  StepRunner steps_;
  TweenRunner tweens_;
};

World& world();

}  // namespace engine
