#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Downloaded files that are kept between runs, each under a hash of its address without host and port. A file
// is always complete: it is written under another name, moved to its place, and checked at every look-up. If
// the device is full, the old files stay. May be used from any thread, but only by one at a time for each
// address.
class BundleCache {
 public:
  static constexpr const char* noRoom = "no room on the device";

  explicit BundleCache(std::filesystem::path folder) : folder_(std::move(folder)) {}

  // The cached file, or an empty path when there is none with this CRC-32. A crc of 0 accepts any file.
  std::filesystem::path find(const std::string& address, std::uint32_t crc) const;
  // Throws std::runtime_error when the bytes are damaged or there is no room.
  std::filesystem::path keep(const std::string& address, std::string_view bytes, std::uint32_t crc) const;
  void forget(const std::string& address) const;
  // Removes all files except these, and the half-written files of a run that was killed.
  void keepOnly(const std::vector<std::string>& addresses) const;
  void clear() const { keepOnly({}); }

 private:
  std::filesystem::path place(const std::string& address) const;
  const std::filesystem::path folder_;
};

}  // namespace engine
