#pragma once

union SDL_Event;

namespace engine {

class Input;

// Passes the window's mouse, finger, key and text events to the input. False for other events.
bool postSdlEvent(Input& input, const SDL_Event& event);

// Connects the system's keyboard or input method, which shows while a text field has the focus, and the
// clipboard.
void connectKeyboard(Input& input);

}  // namespace engine
