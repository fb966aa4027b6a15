#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Downloaded files, kept between runs under a hash of their address, without host and port.
// What it gives out is whole: a file is
// written beside its place and moved there at once, and checked whenever it is looked up. When the device is
// full, what was kept before stays. May be used from any thread, each address from one at a time.
class BundleCache {
 public:
  static constexpr const char* noRoom = "no room on the device";

  explicit BundleCache(std::filesystem::path folder) : folder_(std::move(folder)) {}

  // The kept file; empty when there is none with that CRC-32. 0 means that any will do.
  std::filesystem::path find(const std::string& address, std::uint32_t crc) const;
  // Throws std::runtime_error when the bytes are damaged or there is no room.
  std::filesystem::path keep(const std::string& address, std::string_view bytes, std::uint32_t crc) const;
  void forget(const std::string& address) const;
  // Removes all but these, and what a killed run has left half written.
  void keepOnly(const std::vector<std::string>& addresses) const;
  void clear() const { keepOnly({}); }

 private:
  std::filesystem::path place(const std::string& address) const;
  const std::filesystem::path folder_;
};

}  // namespace engine
