#pragma once
#include "engine/input/Input.h"

namespace Orvane {

// Keys for developers. They work only with --development-keys, and never while a text field has the focus.
struct DevelopmentKeys {
  static inline bool areOn = false;
  static bool down(char key) { return areOn && !engine::input().focus() && engine::input().keyDown(key); }
};

}  // namespace Orvane
