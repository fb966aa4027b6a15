#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The files that come with the game, by resource path: without extension and without regard to letter case
// ("Textures/UI/uicommon" and "textures/ui/UICommon" are the same). The entries of mounted asset bundles are
// read the same way. May be used from any thread.
class Resources {
 public:
  // Adds all files below a folder. A file of a later folder replaces one of the same path.
  void addFolder(const std::filesystem::path& folder);
  // Makes a bundle's entries readable as "bundle:<bundle name>/<entry>". Throws when the file is damaged.
  void mountBundle(const std::string& bundle, const std::filesystem::path& file);
  void unmountBundles();
  // For tests: makes a resource read as missing until its folder or bundle is added again.
  void forget(std::string_view path, std::string_view extension);
  // Registers a cache of read resources. Its `forget` is called when the bundles are unmounted, because the
  // next bundles may hold other files with the same names.
  void onUnmount(std::function<void()> forget) { caches_.push_back(std::move(forget)); }

  // The bytes of the resource with this extension (".xml", ".sheet", ".png", ".ogg", ".skel", ".txt"), or
  // nothing.
  std::optional<std::string> read(std::string_view path, std::string_view extension) const;
  bool exists(std::string_view path, std::string_view extension) const;
  // The file of a resource, for libraries that read files themselves; empty for an entry of a bundle.
  std::filesystem::path file(std::string_view path, std::string_view extension) const;
  // The paths of all resources with this extension below a folder, sorted, with their letter case on disk.
  std::vector<std::string> below(std::string_view folder, std::string_view extension) const;

 private:
  struct Place {
    std::string path;  // with its original letter case
    std::filesystem::path file;
    std::size_t offset = 0, size = 0;  // in a bundle
    bool inBundle = false;
  };
  const Place* find(std::string_view path, std::string_view extension) const;

  mutable std::mutex mutex_;
  std::map<std::string, Place, std::less<>> places_;  // by lower-case path with extension
  std::vector<std::string> bundles_;
  std::vector<std::function<void()>> caches_;
};

Resources& resources();

// A cache of what was read, by resource path. Entries from bundles are dropped when the bundles are
// unmounted. For the frame thread; must live as long as the program.
template <class T>
struct ReadCache : std::map<std::string, T, std::less<>> {
  ReadCache() {
    resources().onUnmount([this] {
      std::erase_if(*this, [](const auto& entry) { return entry.first.starts_with("bundle:"); });
    });
  }
  ReadCache(const ReadCache&) = delete;
};

}  // namespace engine
