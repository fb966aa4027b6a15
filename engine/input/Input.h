#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/draw/Geometry.h"

namespace engine {

// Keys are named by the letter on them ('a', '1'), the others here.
namespace key {
inline constexpr int back = 27;  // Escape on a desktop, the back key of a phone
inline constexpr int enter = 13, backspace = 8, tab = 9, remove = 127;
inline constexpr int right = 1 << 20, left = right + 1, down = right + 2, up = right + 3, home = right + 4,
                     end = right + 5, shift = right + 6, control = right + 7, alt = right + 8;
inline constexpr int secondButton = 1 << 21;  // of the mouse
}  // namespace key

// What a device reports. Windows, tests and scripts post the same events.
struct InputEvent {
  enum class Kind { press, move, lift, wheel, keyDown, keyUp, text, composing };
  Kind kind;
  int finger = 0;   // 0 is the mouse
  Vec2 position{};  // screen units, y up
  float wheel = 0;  // turns away from the player
  int key = 0;
  std::string text{};  // typed, or what the input method shows before it is typed
  int caret = 0;       // in a text being composed, in characters
};

// A finger on the screen, or the mouse while its button is held.
struct Touch {
  enum class Phase { began, moved, stationary, ended };
  int finger = 0;
  Phase phase = Phase::began;
  Vec2 position;  // screen units, y up
  Vec2 moved;     // in this frame
};

// Takes what is typed while it has the focus: a text field.
class TextTaker {
 public:
  virtual void typed(const std::string& text) = 0;
  virtual void composing(const std::string& text, int caret) = 0;  // shown, not yet typed; empty: no more
  virtual void keyPressed(int key) = 0;

 protected:
  ~TextTaker() = default;
};

// Touches, keys and typed text, as they stand in this frame.
class Input {
 public:
  Input();
  ~Input();
  Input(const Input&) = delete;
  Input& operator=(const Input&) = delete;

  void post(InputEvent event) { pending_.push_back(std::move(event)); }
  // Takes over what was posted. A finger that comes and goes within a frame is lifted in the next one, so
  // that nobody misses it.
  void frame();
  // Forgets what was posted, and lifts all fingers without a click.
  void drop();
  bool dropped() const { return dropped_; }  // the fingers that ended in this frame did so by drop()

  const std::vector<Touch>& touches() const { return touches_; }
  const Touch* touch(int finger) const;

  // The primary pointer: the mouse or the finger that came first.
  bool down() const;  // went down in this frame
  bool held() const;
  bool up() const;                             // was lifted in this frame
  Vec2 position() const { return position_; }  // on the screen; stays when the finger has gone
  Vec2 worldPosition() const { return toWorld(position_); }
  float wheel() const { return wheel_; }

  bool keyDown(int key) const;
  bool keyHeld(int key) const;
  bool keyUp(int key) const;
  // Somebody has taken the back key in this frame.
  bool backTaken = false;

  // Off: a second finger is ignored until the first has left.
  bool multiTouch = true;
  // On a desktop a second finger mirrors the first about the middle of the screen while this key is held.
  int mirrorKey = key::alt;

  // Screen positions count from the lower left of the window; the view says what of the world lies there.
  Vec2 screen() const;  // its size
  Vec2 toWorld(Vec2 screen) const;
  Vec2 toScreen(Vec2 world) const;

  // Typed text goes to one taker at a time. The window is told, as it brings up a keyboard or an input method
  // beside the given part of the world.
  void setFocus(TextTaker* taker, Rect world = {});
  TextTaker* focus() const { return focus_; }
  std::function<void(bool wanted, Rect onScreen)> onKeyboard;
  std::function<std::string()> readClipboard;
  std::function<void(const std::string&)> writeClipboard;

 private:
  Touch* find(int finger);
  bool mustWait(const InputEvent& event);
  void take(const InputEvent& event);
  void press(int finger, Vec2 position);
  void move(int finger, Vec2 position);
  void lift(int finger);
  void takeKey(const InputEvent& event);

  std::deque<InputEvent> pending_;
  std::vector<Touch> touches_;
  std::vector<int> keysDown_, keysHeld_, keysUp_;
  Vec2 position_;
  float wheel_ = 0;
  int primary_ = -1;
  bool dropped_ = false, dropping_ = false;
  TextTaker* focus_ = nullptr;
};

// The one in use; there is one at a time.
Input& input();

}  // namespace engine
