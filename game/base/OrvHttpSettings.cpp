#include "game/base/OrvHttpSettings.h"

#include "game/base/SystemInfo.h"

namespace Orvane::Net {
namespace {
std::string agent;
}

// The other addresses belong to the server before. They are cleared until the new server has sent its list.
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
