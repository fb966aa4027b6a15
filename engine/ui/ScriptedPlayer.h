#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/object/Object.h"

namespace engine {

// Says what a scripted player could not do, and why: "Shop/Buy is covered by Dialog(Clone)/Curtain".
struct ScriptFailure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Plays as a person would: by input events, on what can be seen and reached. For tests and scripts. Every
// call runs the frames that it needs, and throws ScriptFailure when the target is missing, hidden, covered,
// outside the window or blocked.
class ScriptedPlayer {
 public:
  // `frame` runs one frame of the whole program.
  explicit ScriptedPlayer(std::function<void()> frame) : frame_(std::move(frame)) {}

  void tapPath(std::string_view path);
  // The front-most object with this text, or else with a text that contains it.
  void tapText(std::string_view text);
  void tapAt(Vec2 world);  // taps whatever lies there
  void holdPath(std::string_view path, float seconds);

  // A finger that goes down, moves and is lifted.
  void drag(Vec2 from, Vec2 to, int frames = 8);
  void dragPath(std::string_view path, Vec2 by, int frames = 8);
  void wheel(Vec2 world, float turns);

  void type(std::string_view text);  // into the field that has the focus
  void pressKey(int key);
  void pressBack();  // fails when nothing takes the key

  // Runs frames until the condition holds; fails after `frames` of them.
  void waitFor(const char* what, const std::function<bool()>& condition, int frames = 300);
  void wait(int frames);

  // The world point at which to touch an object. Throws with the reason when it can't be touched.
  static Vec2 reach(const Object& target);
  static Object& find(std::string_view path);
  static Object& findText(std::string_view text);

 private:
  std::function<void()> frame_;
};

}  // namespace engine
