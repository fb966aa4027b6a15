#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <thread>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "engine/platform/BundleCache.h"
#include "engine/platform/Dispatcher.h"
#include "engine/platform/Http.h"

namespace Orvane {

// Downloads the asset bundles from the asset server. The assets of a finished bundle can be read everywhere
// as "bundle:<name>/<asset>". A scene starts the downloads and polls their progress once a frame.
class AssetBundleManager {
 public:
  // The folder on the server, and the bundle that lists all others.
  static constexpr const char* platform = "Android";
  static constexpr int tries = 3;
  using List = engine::OrderedMap<std::string, std::string>;  // checksums by bundle name

  // `http` and `dispatcher` must outlive the downloads: call stop() before destroying them.
  static void start(engine::Http& http, engine::Dispatcher& dispatcher, std::filesystem::path folder);
  static void stop();
  static AssetBundleManager& getInstance();

  // Forgets all bundles; the results of running downloads are ignored.
  void reset();
  void setList(std::string baseAddress, List list);

  // Mounts, on a worker thread, the bundles that earlier runs have stored. Call load() only once isReady() is
  // true.
  void lookUp(std::vector<std::string> names);
  bool isReady() const { return !lookingUp_; }

  void load(const std::string& name);  // does nothing when the bundle is loaded or loading
  bool isLoaded(const std::string& name) const { return loaded_.contains(name); }
  int downloading() const { return static_cast<int>(underWay_.size()); }
  int finished() const { return static_cast<int>(loaded_.size() - loaded_.count(platform)); }
  // The errors by bundle name.
  const engine::OrderedMap<std::string, std::string>& failed() const { return failed_; }
  bool isDeviceFull() const;

  // The names of all bundles; nullopt until the manifest is loaded.
  std::optional<std::vector<std::string>> manifest() const;
  void removeOld();   // deletes stored bundles that are not in the list
  void clearCache();  // deletes all, so that everything is downloaded again

 private:
  AssetBundleManager(engine::Http& http, engine::Dispatcher& frames, std::filesystem::path folder)
      : http_(http), frames_(frames), cache_(std::make_shared<engine::BundleCache>(std::move(folder))) {}

  struct Source {
    std::string address;
    std::uint32_t crc = 0;  // 0: unchecked
  };
  std::optional<Source> sourceOf(const std::string& name) const;
  void download(const std::string& name, int attempt);
  // When the server is away, the next attempt waits a while, as calls do.
  void arrived(const std::string& name, int attempt, const std::string& error, bool isAway = false);

  engine::Http& http_;
  engine::Dispatcher& frames_;
  const std::shared_ptr<const engine::BundleCache> cache_;  // shared with the workers
  std::string base_;
  List list_;
  std::set<std::string> loaded_, underWay_;
  engine::OrderedMap<std::string, std::string> failed_;
  // By address, what has come of files whose line broke. The next attempt goes on there, also after the title.
  std::map<std::string, std::string> begun_;
  int round_ = 0;  // counts resets; results of earlier rounds are ignored
  bool lookingUp_ = false;
  std::jthread worker_;
};

}  // namespace Orvane
