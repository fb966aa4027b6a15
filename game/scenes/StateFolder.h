#pragma once
#include <filesystem>
#include <string>

namespace Orvane {

// What the game keeps for one server between runs: the account there, the preferences and the cache. A visit
// to another server finds a folder of its own, so that no server ever hears of another one's account. While a
// game holds the folder, no second one gets it.
class StateFolder {
 public:
  // The server is known by the key in its certificate `trust`, or by its address when it needs none. Throws
  // when another game holds the folder.
  StateFolder(const std::filesystem::path& state, const std::string& server,
              const std::filesystem::path& trust);
  ~StateFolder();
  StateFolder(const StateFolder&) = delete;
  StateFolder& operator=(const StateFolder&) = delete;

  const std::filesystem::path path;

 private:
  int held_ = -1;
};

}  // namespace Orvane
