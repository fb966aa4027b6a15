/*
 * Checks how events become touches, keys and text. Events are posted first and take effect in
 * frame(), which may spread them over several frames so that none of a tap's phases is lost. Some
 * tests post the game's own events, others go through SDL's. Text goes to the TextTaker that has
 * the focus.
 */
#include "engine/input/Input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/input/SdlInput.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;
using Phase = Touch::Phase;

struct Device : testing::Test {
  void post(Kind kind, int finger, Vec2 position) {
    input.post({.kind = kind, .finger = finger, .position = position});
  }
  // Each call runs one more frame, so the order of the checks is part of the test.
  std::vector<Phase> phases() {
    input.frame();
    std::vector<Phase> now;
    for (const Touch& touch : input.touches()) now.push_back(touch.phase);
    return now;
  }
  Input input;
};
using Phases = std::vector<Phase>;

// A slow device may receive a complete tap between two frames.
TEST_F(Device, AQuickTapIsSeenWhole) {
  for (int i = 0; i < 2; ++i) {
    post(Kind::press, 0, {100, 100});
    post(Kind::move, 0, {104, 100});
    post(Kind::lift, 0, {110, 100});
  }
  EXPECT_EQ(phases(), Phases{Phase::began});
  EXPECT_TRUE(input.down());
  EXPECT_EQ(phases(), Phases{Phase::ended});
  EXPECT_TRUE(input.up());
  // The move to 104 and the lift at 110 are joined in this frame, so the way from 100 is counted
  // in full.
  EXPECT_EQ(input.touches()[0].moved, (Vec2{10, 0}));
  EXPECT_EQ(phases(), Phases{Phase::began});  // the second tap
  EXPECT_EQ(phases(), Phases{Phase::ended});
  EXPECT_EQ(phases(), Phases{});
  EXPECT_EQ(input.position(), (Vec2{110, 100}));
}

TEST_F(Device, TheFirstFingerIsThePointer) {
  post(Kind::press, 7, {10, 10});
  post(Kind::press, 8, {50, 50});
  EXPECT_EQ(phases(), (Phases{Phase::began, Phase::began}));
  post(Kind::lift, 7, {10, 10});
  EXPECT_EQ(phases(), (Phases{Phase::ended, Phase::stationary}));
  EXPECT_TRUE(input.up());
  EXPECT_EQ(phases(), Phases{Phase::stationary});
  EXPECT_FALSE(input.held());  // the second finger does not become the primary one
  // The pointer stays where the first finger left, though the second still rests at (50, 50).
  EXPECT_EQ(input.position(), (Vec2{10, 10}));
}

TEST_F(Device, OneFingerOnlyWhenTheGameSaysSo) {
  input.multiTouch = false;
  post(Kind::press, 1, {10, 10});
  post(Kind::press, 2, {50, 50});
  EXPECT_EQ(phases(), Phases{Phase::began});
  // The finger was never accepted, so its lift must not end the touch of the first one.
  post(Kind::lift, 2, {50, 50});
  EXPECT_EQ(phases(), Phases{Phase::stationary});
}

TEST_F(Device, AKeyGivesTheMouseASecondFinger) {
  // The key has to be down before the press for the second finger to appear.
  input.post({.kind = Kind::keyDown, .key = key::alt});
  post(Kind::press, 0, {170, 480});
  input.frame();
  ASSERT_EQ(input.touches().size(), 2u);
  // The second finger mirrors the mouse at the window's middle, (270, 480): 540 - 170 = 370.
  // Further down, 960 - 580 = 380.
  EXPECT_EQ(input.touches()[1].position, (Vec2{370, 480}));
  post(Kind::move, 0, {270, 580});
  post(Kind::lift, 0, {270, 580});
  input.frame();
  EXPECT_EQ(input.touches()[1].position, (Vec2{270, 380}));
  EXPECT_EQ(input.touches()[1].phase, Phase::ended);
}

// Window positions start at the upper left, the game's at the lower left.
TEST_F(Device, TakesTheWindowsEvents) {
  SDL_Event event{};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button.button = SDL_BUTTON_LEFT;
  event.button.x = 269;
  event.button.y = 959;
  EXPECT_TRUE(postSdlEvent(input, event));
  // The event is a union, so the values of the button must be cleared before it serves as a key.
  event = {};
  event.type = SDL_KEYDOWN;
  event.key.keysym.sym = SDLK_AC_BACK;
  EXPECT_TRUE(postSdlEvent(input, event));
  event.type = SDL_KEYUP;
  EXPECT_TRUE(postSdlEvent(input, event));
  input.frame();
  // A position means the middle of its pixel: 269 + 0.5, and 960 - 959 - 0.5 = 0.5 from below. In
  // the world (270, 480) is taken off.
  EXPECT_EQ(input.position(), (Vec2{269.5f, 0.5f}));
  EXPECT_EQ(input.worldPosition(), (Vec2{-0.5f, -479.5f}));
  // Key down and key up fell into the same frame. The release must still be seen, and the key is
  // no longer held.
  EXPECT_TRUE(input.keyUp(key::back));
  EXPECT_FALSE(input.keyHeld(key::back));
  event.type = SDL_MOUSEBUTTONUP;
  event.button.which = SDL_TOUCH_MOUSEID;  // the finger has its own event
  EXPECT_FALSE(postSdlEvent(input, event));
}

TEST_F(Device, AKeyboardWithoutLatinLettersWalksToo) {
  SDL_Event event{};
  event.type = SDL_KEYDOWN;
  // This code is no key of the game, so the place of the key on the keyboard must decide.
  event.key.keysym.sym = 0x0432;  // the Russian letter on the key D
  event.key.keysym.scancode = SDL_SCANCODE_D;
  EXPECT_TRUE(postSdlEvent(input, event));
  input.frame();
  EXPECT_TRUE(input.keyHeld('d'));
}

// Joins everything it receives into one text, with the caret's place after a composed piece.
struct Reader final : TextTaker {
  void typed(const std::string& text) override { seen += text; }
  void composing(const std::string& text, int caret) override { seen += text + std::to_string(caret); }
  void keyPressed(int) override {}
  std::string seen;
};

// An input method takes the keys while it is on, also those that walk.
TEST_F(Device, TheInputMethodIsOnForATextFieldAlone) {
  ASSERT_EQ(SDL_VideoInit("offscreen"), 0);
  // SDL 2 may begin with text input switched on, so connecting must switch it off. It also has to
  // come before the first setFocus().
  connectKeyboard(input);
  EXPECT_FALSE(SDL_IsTextInputActive());
  SDL_Event late{};
  late.type = SDL_TEXTINPUT;
  // Left in SDL's queue on purpose. Taking the focus must throw it away, or the new field would
  // receive it.
  SDL_PushEvent(&late);
  Reader reader;
  input.setFocus(&reader);
  EXPECT_TRUE(SDL_IsTextInputActive());
  EXPECT_FALSE(SDL_HasEvent(SDL_TEXTINPUT)) << "typed for the field before";
  input.setFocus(nullptr);
  EXPECT_FALSE(SDL_IsTextInputActive());
  SDL_VideoQuit();
}

TEST_F(Device, ALongTextIsComposedInOnePiece) {
  Reader reader;
  input.setFocus(&reader);
  SDL_Event event{};
  event.type = SDL_TEXTEDITING_EXT;
  // These 14 characters take 42 bytes in UTF-8, more than the 32 of SDL's ordinary editing event.
  // The long form carries a pointer that the receiver frees with SDL_free, hence the copy by
  // SDL_strdup.
  event.editExt.text = SDL_strdup("さくらですこんにちはみなさん");
  // Counted in characters, not bytes, so this is the end of the text.
  event.editExt.start = 14;
  EXPECT_TRUE(postSdlEvent(input, event));
  input.frame();
  EXPECT_EQ(reader.seen, "さくらですこんにちはみなさん14");
}

}  // namespace
}  // namespace engine
