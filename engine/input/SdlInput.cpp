#include "engine/input/SdlInput.h"

#include <SDL.h>

#include "engine/input/Input.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

int keyOf(const SDL_Keysym& pressed) {
  switch (pressed.sym) {
    case SDLK_AC_BACK:
      return key::back;
    case SDLK_KP_ENTER:
      return key::enter;
    case SDLK_LEFT:
      return key::left;
    case SDLK_RIGHT:
      return key::right;
    case SDLK_UP:
      return key::up;
    case SDLK_DOWN:
      return key::down;
    case SDLK_HOME:
      return key::home;
    case SDLK_END:
      return key::end;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
      return key::shift;
    case SDLK_LCTRL:
    case SDLK_RCTRL:
      return key::control;
    case SDLK_LALT:
    case SDLK_RALT:
      return key::alt;
    default:
      if (pressed.sym < 128) return pressed.sym;
      // A keyboard that writes kana or Russian has the letters of the game's keys in the same places.
      return pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z
                 ? 'a' + pressed.scancode - SDL_SCANCODE_A
                 : 0;
  }
}

// Converts a window position, whose origin is the upper left, to one that starts at the lower left.
Vec2 mouseAt(const Input& input, int x, int y) {
  return {static_cast<float>(x) + 0.5f, input.screen().y - static_cast<float>(y) - 0.5f};
}

void postFinger(Input& input, Kind kind, const SDL_TouchFingerEvent& finger) {
  input.post({.kind = kind,
              .finger = static_cast<int>(finger.fingerId & 0xff) + 1,  // 0 is the mouse
              .position = {finger.x * input.screen().x, (1 - finger.y) * input.screen().y}});
}

}  // namespace

bool postSdlEvent(Input& input, const SDL_Event& event) {
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.which == SDL_TOUCH_MOUSEID) return false;
      if (event.button.button == SDL_BUTTON_RIGHT) {
        input.post({.kind = event.type == SDL_MOUSEBUTTONDOWN ? Kind::keyDown : Kind::keyUp,
                    .key = key::secondButton});
        return true;
      }
      if (event.button.button != SDL_BUTTON_LEFT) return false;
      input.post({.kind = event.type == SDL_MOUSEBUTTONDOWN ? Kind::press : Kind::lift,
                  .position = mouseAt(input, event.button.x, event.button.y)});
      return true;
    case SDL_MOUSEMOTION:
      if (event.motion.which == SDL_TOUCH_MOUSEID) return false;
      input.post({.kind = Kind::move, .position = mouseAt(input, event.motion.x, event.motion.y)});
      return true;
    case SDL_MOUSEWHEEL:
      input.post({.kind = Kind::wheel,
                  .position = mouseAt(input, event.wheel.mouseX, event.wheel.mouseY),
                  .wheel = event.wheel.preciseY});
      return true;
    case SDL_FINGERDOWN:
      postFinger(input, Kind::press, event.tfinger);
      return true;
    case SDL_FINGERMOTION:
      postFinger(input, Kind::move, event.tfinger);
      return true;
    case SDL_FINGERUP:
      postFinger(input, Kind::lift, event.tfinger);
      return true;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      input.post(
          {.kind = event.type == SDL_KEYDOWN ? Kind::keyDown : Kind::keyUp, .key = keyOf(event.key.keysym)});
      return true;
    case SDL_TEXTINPUT:
      input.post({.kind = Kind::text, .text = event.text.text});
      return true;
    case SDL_TEXTEDITING:
      input.post({.kind = Kind::composing, .text = event.edit.text, .caret = event.edit.start});
      return true;
    case SDL_TEXTEDITING_EXT:  // a long text, which belongs to its receiver
      input.post({.kind = Kind::composing, .text = event.editExt.text, .caret = event.editExt.start});
      SDL_free(event.editExt.text);
      return true;
    default:
      return false;
  }
}

void connectKeyboard(Input& input) {
  // Without this hint a long text comes in pieces while it is composed.
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  // SDL begins as if a text field had the focus: an input method would take the keys that walk.
  SDL_StopTextInput();
  input.readClipboard = [] {
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
  };
  input.writeClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
  input.onKeyboard = [&input](bool wanted, Rect place) {
    if (!wanted) {
      SDL_StopTextInput();
      return;
    }
    const SDL_Rect rect{static_cast<int>(place.x), static_cast<int>(input.screen().y - place.top()),
                        static_cast<int>(place.w), static_cast<int>(place.h)};
    SDL_SetTextInputRect(&rect);
    SDL_StartTextInput();
    // Some input methods type what they were composing when the last field was left, and that arrives only now.
    // The field has taken it over itself.
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTINPUT);
  };
}

}  // namespace engine
