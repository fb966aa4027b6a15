#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace engine {

// Opens addresses outside the game: the system's browser, mail program or store. Addresses may come from the
// server, so only web pages, mails and the store are opened, and never through a shell.
class Browser {
 public:
  static Browser& instance();
  static bool allowed(std::string_view address);
  bool open(const std::string& address);  // false when it is not allowed or nobody took it

  // In place of the system, for tests and for a game without a window.
  std::function<bool(const std::string& address)> opener;
};

}  // namespace engine
