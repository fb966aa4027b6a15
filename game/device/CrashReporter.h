#pragma once
#include <spdlog/spdlog.h>

#include <string>

namespace Orvane {

// Notes who is playing and how far the game got, for the case that it crashes. On a desktop the notes go to
// the log.
struct CrashReporter {
  static void setUserId(const std::string& id) { spdlog::info("player {}", id); }
  static void leaveBreadcrumb(const char* name) { spdlog::info("reached {}", name); }
};

}  // namespace Orvane
