/*
 * Opens addresses outside the game by starting xdg-open, after checking the scheme and characters.
 * No shell is involved: the address is passed as a single argument.
 */
#include "engine/platform/Browser.h"

#include <spawn.h>
#include <spdlog/spdlog.h>
#include <sys/wait.h>

#include <algorithm>
#include <thread>

extern char** environ;

namespace engine {

Browser& Browser::instance() {
  static Browser browser;
  return browser;
}

bool Browser::allowed(std::string_view address) {
  const bool known = address.starts_with("https://") || address.starts_with("http://") ||
                     address.starts_with("mailto:") || address.starts_with("market://");
  // Control characters are not valid in an address; some programs would read a second line after them.
  return known && std::none_of(address.begin(), address.end(),
                               [](unsigned char character) { return character < ' ' || character == 127; });
}

bool Browser::open(const std::string& address) {
  if (!allowed(address)) {
    spdlog::warn("not opened outside the game: an address of an unknown kind");
    return false;
  }
  // A set `opener` replaces the program start, but only for addresses that passed the check.
  if (opener) return opener(address);
  std::string program = "xdg-open", argument = address;
  char* const arguments[] = {program.data(), argument.data(), nullptr};
  pid_t child = 0;
  if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) return false;
  // A finished child stays in the process table until someone waits for it; the detached thread
  // does so without holding up the caller.
  std::thread([child] { waitpid(child, nullptr, 0); }).detach();
  return true;
}

}  // namespace engine
