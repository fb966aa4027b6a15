#pragma once
#include <cstdint>
#include <filesystem>
#include <string>

namespace Orvane {

// The versions and the device that every request reports to the server. All functions may be
// called from any thread.
struct SystemInfo {
  static constexpr const char* AssetBundleVersionConfigString = "AssetBundleVersion";
  static constexpr const char* AppVersion = "1.01.08";

  static std::string AssetBundleVersion();  // "0" on a fresh installation
  static std::int64_t MasterVersion();      // 0 until the master tables have been fetched
  static std::string OSType();
  static std::string OSVersion();
  static std::string DeviceName();

  static void storeAssetBundleVersion(const std::string& version);  // for this run only
  static void setAssetBundleVersion(const std::string& version);    // also stored in the preferences
  static void setMasterVersion(std::int64_t version);
  // The folder for what can be fetched again: bundles, the map's tiles ("m"). Set when the game starts.
  static inline std::filesystem::path temporaryCachePath;
  static void restart();  // back to what the preferences hold, as at the game's start
};

}  // namespace Orvane
