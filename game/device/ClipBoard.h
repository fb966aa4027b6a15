/*
 * Puts text on the device's clipboard through the current activity, and does nothing when no such
 * object can be made.
 */
#pragma once
#include <string>

#include "game/device/Plugin.h"

// The device's clipboard.
struct ClipBoard {
  static void Copy(const std::string& value) {
    if (const auto activity = Orvane::Plugin::create(Orvane::currentActivity))
      activity->call("setPrimaryClip", {"simple text", value});
  }
};
