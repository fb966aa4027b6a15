#pragma once

union SDL_Event;

namespace engine {

class Input;

// Hands the window's mouse, finger, key and text events to the input. False for other events.
bool postSdlEvent(Input& input, const SDL_Event& event);

// Brings up the keyboard or the input method of the system while something has the focus, and gives the
// clipboard.
void connectKeyboard(Input& input);

}  // namespace engine
