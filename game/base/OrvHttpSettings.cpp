#include "game/base/OrvHttpSettings.h"

#include "game/base/SystemInfo.h"

namespace Orvane::Net {
namespace {
std::string agent;
}

// Where the others are, it has to tell anew.
void OrvHttpSettings::setServer(const std::string& address) {
  server_url_base = address + "/api/";
  for (std::string* base : {&api_url_base, &critical_url_base, &asset_url_base, &web_url_base, &map_url_base})
    base->clear();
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
