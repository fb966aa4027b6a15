/*
 * Keeps the asset bundle and master versions for use from several threads, the text behind a mutex
 * and the number as an atomic. Only the asset bundle version reaches the preferences, so restart
 * reloads that one and resets the other to 0.
 */
#include "game/base/SystemInfo.h"

#include <atomic>
#include <mutex>

#include "engine/platform/Preferences.h"

namespace Orvane {
namespace {
std::mutex mutex;
std::string assetBundleVersion;
std::atomic<std::int64_t> masterVersion = 0;
}  // namespace

std::string SystemInfo::AssetBundleVersion() {
  const std::lock_guard lock(mutex);
  return assetBundleVersion.empty() ? "0" : assetBundleVersion;
}
std::int64_t SystemInfo::MasterVersion() { return masterVersion; }

#ifdef __ANDROID__
#error "tell the type, version and model of the device here"
#else
std::string SystemInfo::OSType() { return "Unknown-Linux"; }
std::string SystemInfo::OSVersion() { return {}; }
std::string SystemInfo::DeviceName() { return {}; }
#endif

void SystemInfo::storeAssetBundleVersion(const std::string& version) {
  const std::lock_guard lock(mutex);
  assetBundleVersion = version;
}
void SystemInfo::setAssetBundleVersion(const std::string& version) {
  // Takes and releases the mutex itself. Locking it around this call as well would lock it twice
  // on one thread.
  storeAssetBundleVersion(version);
  engine::Preferences::current().set(AssetBundleVersionConfigString, version);
}
void SystemInfo::setMasterVersion(std::int64_t version) { masterVersion = version; }

void SystemInfo::restart() {
  // An empty text here is reported as "0" by AssetBundleVersion.
  storeAssetBundleVersion(engine::Preferences::current().text(AssetBundleVersionConfigString));
  masterVersion = 0;
}

}  // namespace Orvane
