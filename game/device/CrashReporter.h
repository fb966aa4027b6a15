#pragma once
#include <spdlog/spdlog.h>

#include <string>

namespace Orvane {

// What should be known when the game has crashed: who played, and how far he had come. On a desktop that is
// found in the log.
struct CrashReporter {
  static void setUserId(const std::string& id) { spdlog::info("player {}", id); }
  static void leaveBreadcrumb(const char* name) { spdlog::info("reached {}", name); }
};

}  // namespace Orvane
