#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/draw/Geometry.h"

namespace engine {

// Letter and digit keys are named by their character ('a', '1'); these are the others.
namespace key {
inline constexpr int back = 27;  // Escape on a desktop, the back key of a phone
inline constexpr int enter = 13, backspace = 8, tab = 9, remove = 127;
inline constexpr int right = 1 << 20, left = right + 1, down = right + 2, up = right + 3, home = right + 4,
                     end = right + 5, shift = right + 6, control = right + 7, alt = right + 8;
inline constexpr int secondButton = 1 << 21;  // the right mouse button, treated as a key
}  // namespace key

// An event from a device. Windows, tests and scripts all post this kind.
struct InputEvent {
  enum class Kind { press, move, lift, wheel, keyDown, keyUp, text, composing };
  Kind kind;
  int finger = 0;   // 0 is the mouse
  Vec2 position{};  // screen units, y up
  float wheel = 0;  // turns; positive is away from the player
  int key = 0;
  std::string text{};  // text that was typed, or that the input method shows while it is being composed
  int caret = 0;       // caret position in composed text, in characters
};

// A finger on the screen, or the mouse while its button is held.
struct Touch {
  enum class Phase { began, moved, stationary, ended };
  int finger = 0;
  Phase phase = Phase::began;
  Vec2 position;  // screen units, y up
  Vec2 moved;     // in this frame
};

// Receives typed text and keys while it has the focus: a text field.
class TextTaker {
 public:
  virtual void typed(const std::string& text) = 0;
  // Shows the text that an input method is composing and has not typed yet. An empty text ends this.
  virtual void composing(const std::string& text, int caret) = 0;
  virtual void keyPressed(int key) = 0;

 protected:
  ~TextTaker() = default;
};

// Touches, keys and typed text as they stand in the current frame.
class Input {
 public:
  Input();
  ~Input();
  Input(const Input&) = delete;
  Input& operator=(const Input&) = delete;

  void post(InputEvent event) { pending_.push_back(std::move(event)); }
  // Processes the posted events. A finger that touches and leaves within one frame is lifted in the next
  // frame, so that every reader sees the touch.
  void frame();
  // Forgets all posted events and lifts all fingers without causing a click.
  void drop();
  // Whether the touches that end in this frame end because of drop().
  bool dropped() const { return dropped_; }

  const std::vector<Touch>& touches() const { return touches_; }
  const Touch* touch(int finger) const;

  // The primary pointer: the mouse, or the first finger on the screen.
  bool down() const;  // went down in this frame
  bool held() const;
  bool up() const;  // was lifted in this frame
  // On the screen; keeps its last value after the finger is lifted.
  Vec2 position() const { return position_; }
  Vec2 worldPosition() const { return toWorld(position_); }
  float wheel() const { return wheel_; }

  bool keyDown(int key) const;
  bool keyHeld(int key) const;
  bool keyUp(int key) const;
  // Set by whoever handles the back key in this frame; others then ignore it.
  bool backTaken = false;

  // When off, a second finger is ignored until the first is lifted.
  bool multiTouch = true;
  // For testing two-finger gestures on a desktop: while this key is held, a second finger mirrors the mouse
  // about the middle of the screen.
  int mirrorKey = key::alt;

  // Screen positions start at the lower left of the window; the view converts them to world positions.
  Vec2 screen() const;  // size of the window
  Vec2 toWorld(Vec2 screen) const;
  Vec2 toScreen(Vec2 world) const;

  // Sends typed text to one taker at a time. The window is told where the text field lies, because it places
  // an on-screen keyboard or input method beside it.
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

// The current input; only one exists at a time.
Input& input();

}  // namespace engine
