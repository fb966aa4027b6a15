#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/object/Object.h"

namespace engine {

// What a scripted player could not do, and why: "Shop/Buy is covered by Dialog(Clone)/Curtain".
struct ScriptFailure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Plays as a person would: through the events of the input, on what can be seen and reached. For tests and
// scripts. Every call runs the frames that it needs and throws ScriptFailure when the target is missing,
// hidden, covered, outside the window or blocked.
class ScriptedPlayer {
 public:
  // `frame` runs one frame of the whole program.
  explicit ScriptedPlayer(std::function<void()> frame) : frame_(std::move(frame)) {}

  void tapPath(std::string_view path);
  void tapText(std::string_view text);  // the front-most object that shows this text, or a longer one with it
  void tapAt(Vec2 world);               // whatever lies there
  void holdPath(std::string_view path, float seconds);

  // A finger that goes down, moves and is lifted.
  void drag(Vec2 from, Vec2 to, int frames = 8);
  void dragPath(std::string_view path, Vec2 by, int frames = 8);
  void wheel(Vec2 world, float turns);

  void type(std::string_view text);  // into the field that has the focus
  void pressKey(int key);
  void pressBack();  // somebody has to take it

  // Lets frames pass until the condition holds; fails after so many.
  void waitFor(const char* what, const std::function<bool()>& condition, int frames = 300);
  void wait(int frames);

  // Where to touch an object. Throws the reason why it can't be touched.
  static Vec2 reach(const Object& target);
  static Object& find(std::string_view path);
  static Object& findText(std::string_view text);

 private:
  std::function<void()> frame_;
};

}  // namespace engine
