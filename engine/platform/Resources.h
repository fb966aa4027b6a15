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

// The files that come with the game, by resource path: without extension, letter case does not matter
// ("Textures/UI/uicommon" and "textures/ui/UICommon" are one). Asset bundles can be read the same way once
// mounted. May be used from any thread.
class Resources {
 public:
  // Notes the files below a folder; later folders win over earlier ones.
  void addFolder(const std::filesystem::path& folder);
  // Makes a bundle's entries readable as "bundle:<bundle name>/<entry>". Throws when the file is damaged.
  void mountBundle(const std::string& bundle, const std::filesystem::path& file);
  void unmountBundles();
  // As if it were missing, until its folder or bundle is added again: for tests of what has to do without it.
  void forget(std::string_view path, std::string_view extension);
  // For caches of what was read: called when the bundles go, as others of the same names may follow.
  void onUnmount(std::function<void()> forget) { caches_.push_back(std::move(forget)); }

  // The bytes of the resource of that kind (".xml", ".sheet", ".png", ".ogg", ".skel", ".txt"), or nothing.
  std::optional<std::string> read(std::string_view path, std::string_view extension) const;
  bool exists(std::string_view path, std::string_view extension) const;
  // The file behind it, for libraries that read files themselves; empty inside bundles.
  std::filesystem::path file(std::string_view path, std::string_view extension) const;
  // All paths of that kind below a folder, sorted, as they are written on disk.
  std::vector<std::string> below(std::string_view folder, std::string_view extension) const;

 private:
  struct Place {
    std::string path;  // as written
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

// What was read, by resource path. What came from bundles is forgotten when these go. For the frame thread; lives as
// long as the program.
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
