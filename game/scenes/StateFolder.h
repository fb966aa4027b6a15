#pragma once
#include <filesystem>
#include <string>

namespace Orvane {

// The folder in which the game keeps, for one server, the account, the preferences and the cache. Each server
// has its own, so that no server ever hears of another server's account. Only one game at a time can use it.
class StateFolder {
 public:
  // The server is known by the key in its certificate `trust`, or by its address when `trust` is empty.
  // Throws when another game uses the folder.
  StateFolder(const std::filesystem::path& state, const std::string& server,
              const std::filesystem::path& trust);
  ~StateFolder();
  StateFolder(const StateFolder&) = delete;
  StateFolder& operator=(const StateFolder&) = delete;

  const std::filesystem::path path;

 private:
  int lockedFolder_ = -1;
};

}  // namespace Orvane
