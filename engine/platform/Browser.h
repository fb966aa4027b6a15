#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace engine {

// Opens addresses outside the game, in the system's browser, mail program or store. Addresses may come from
// the server, so only web pages, mails and the store are allowed, and no shell is involved.
class Browser {
 public:
  static Browser& instance();
  static bool allowed(std::string_view address);
  // False when the address is not allowed or no program could be started.
  bool open(const std::string& address);

  // Replaces the system's opener in tests and in a game without a window.
  std::function<bool(const std::string& address)> opener;
};

}  // namespace engine
