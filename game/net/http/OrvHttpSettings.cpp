/*
 * Builds the user agent text on first use and keeps it, so later changes to its parts show only
 * after another call of updateUserAgent().
 */
#include "game/net/http/OrvHttpSettings.h"

#include "game/core/SystemInfo.h"

namespace Orvane::Net {
namespace {
std::string agent;
}

const std::string& OrvHttpSettings::userAgent() {
  if (agent.empty()) updateUserAgent();
  return agent;
}

void OrvHttpSettings::updateUserAgent() {
  agent = std::string("gorlen/") + SystemInfo::AppVersion + "+" + SystemInfo::AssetBundleVersion() + " (" +
          SystemInfo::OSType() + " " + SystemInfo::OSVersion() + ";" + SystemInfo::DeviceName() + ")";
}

}  // namespace Orvane::Net
