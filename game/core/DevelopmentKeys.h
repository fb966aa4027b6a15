#pragma once
#include "engine/input/Input.h"

namespace Orvane {

// Keys for the developers: they act only with --development-keys, and never while somebody types.
struct DevelopmentKeys {
  static inline bool areOn = false;
  static bool down(char key) { return areOn && !engine::input().focus() && engine::input().keyDown(key); }
};

}  // namespace Orvane
