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

// All scene objects, and the one order of a frame: input, `started` of what is new, frame calls, routines and
// timers and tweens, late frame calls, layout, end of frame (destruction, scene change, posted work); the
// caller draws after it. Time comes from step() alone. One world exists at a time: world().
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
  std::uint64_t frameCount() const { return frames_; }
  float timeScale = 1;

  // Scenes. A load takes effect at the end of the frame and replaces all but the kept objects; a second
  // request in the frame replaces the first.
  using SceneBuilder = std::function<void(const std::string& name)>;  // makes the scene's root objects
  void setSceneBuilder(SceneBuilder builder) { sceneBuilder_ = std::move(builder); }
  void loadScene(std::string name);
  bool changesScene() const { return !nextScene_.empty(); }  // at the end of this frame
  const std::string& activeScene() const { return scene_; }
  void keepAcrossScenes(Object& root);

  Object& create(std::string name, Object* parent = nullptr);
  const std::vector<std::unique_ptr<Object>>& roots() const { return roots_; }
  // Active objects by name or path ("FadeCanvas/Connecting(Clone)"; a path starts anywhere), in the order of
  // the tree.
  Object* find(std::string_view nameOrPath) const;
  Object* findTagged(std::string_view tag) const;
  std::vector<Object*> allTagged(std::string_view tag) const;
  template <class T>
  T* findType() const {
    for (const auto& root : roots_)
      if (T* found = root->findInChildren<T>()) return found;
    return nullptr;
  }

  // A device's answer: calls the named operation on the object of that name. Logged when nobody takes it.
  void sendMessage(std::string_view objectName, std::string_view operation, std::string_view argument);
  void pause(bool paused);
  // Tells everybody that the game ends; whoever runs the frames then stops.
  void quit();
  bool over() const { return over_; }

  StepRunner& steps() { return steps_; }
  TweenRunner& tweens() { return tweens_; }

  // Runs a call that may fail: a failure is logged with its place, and ends only that call.
  template <class F>
  void guard(const Entity* where, const char* what, F&& call) {
    try {
      call();
    } catch (...) {
      fault(where, what, std::current_exception());
    }
  }
  void fault(const Entity* where, const char* what, std::exception_ptr error);
  // Called with each fault's text, after it was logged.
  std::function<void(const std::string&)> onFault;

  // Hooks into the frame for the other parts of the engine: before `started` (input), after the late frame
  // calls (layout), and at its end, when all destroyed objects are gone (posted work).
  std::function<void()> onInput, onLayout, onEndOfFrame;

 private:
  friend class Component;
  friend class Object;
  void startLater(Component& component);
  void startNew();
  void create(Component& component);
  template <class F>
  void forEachActive(const char* what, F call);
  void sayGoodbye(Object& dying);
  void forget(Object& dead);
  void forget(Component& dead);
  void bury();
  void changeScene();

  std::vector<std::unique_ptr<Object>> roots_;
  std::vector<Component*> components_;  // alive, in the order of their making; null where one has gone
  std::vector<Component*> fresh_;       // not yet started
  std::vector<Ref<Object>> dying_;
  std::vector<Ref<Component>> removed_;
  std::vector<Ref<Object>> kept_;
  SceneBuilder sceneBuilder_;
  std::string scene_, nextScene_;
  double time_ = 0, realTime_ = 0;
  float frameSeconds_ = 0;
  std::uint64_t frames_ = 0;
  bool over_ = false;
  StepRunner steps_;
  TweenRunner tweens_;
};

World& world();

}  // namespace engine
