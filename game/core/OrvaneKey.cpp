#include "game/core/OrvaneKey.h"

#include <fstream>
#include <map>

#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/device/Plugin.h"

namespace Orvane {
namespace {
std::map<std::string, std::string> keys;

std::string key(const char* name) {
  const auto at = keys.find(name);
  return at == keys.end() ? std::string() : at->second;
}
}  // namespace

void OrvaneKey::load(const std::filesystem::path& path) {
  keys.clear();
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);)
    if (const std::size_t equals = line.find('='); equals != line.npos)
      keys[line.substr(0, equals)] = line.substr(equals + 1);
}

std::string OrvaneKey::getGoogleStreetViewKey() {
  const auto& viewKeys = game().master.APIKeyInfo->AndroidViewKeys;
  if (!viewKeys.empty()) return viewKeys.front().APIKey;
  errorDialogToJumpTitle();
  return {};
}
void OrvaneKey::errorDialogToJumpTitle() {
  AppManager::getInstance().createErrorDialog([] { world().loadScene("Title"); }, "Key取得失敗");
}
std::string OrvaneKey::getAppID() { return key("APP_ID"); }
void OrvaneKey::startInstallTracking() {
  if (const auto service = Plugin::create("InstallTracking"))
    service->call("start", {key("INSTALL_TRACKING_APP_ID"), key("INSTALL_TRACKING_APP_KEY")});
}
std::string OrvaneKey::SUPPORT_MAIL() {
  const std::string address = key("SUPPORT_MAIL");
  return address.empty() ? "support@gorlen.example" : address;
}
std::string OrvaneKey::TWITTER_CONSUMER_KEY() { return key("TWITTER_CONSUMER_KEY"); }
std::string OrvaneKey::TWITTER_CONSUMER_SECRET() { return key("TWITTER_CONSUMER_SECRET"); }
std::string OrvaneKey::TWITTER_API_URL() { return key("TWITTER_API_URL"); }
std::string OrvaneKey::FACEBOOK_APP_ID() { return key("FACEBOOK_APP_ID"); }
std::string OrvaneKey::FACEBOOK_LOGIN_URL() { return key("FACEBOOK_LOGIN_URL"); }
std::string OrvaneKey::FACEBOOK_GRAPH_URL() { return key("FACEBOOK_GRAPH_URL"); }
std::string OrvaneKey::FACEBOOK_APP_TOKEN() { return key("FACEBOOK_APP_TOKEN"); }
std::string OrvaneKey::OFFERWALL_APPKEY() { return key("OFFERWALL_APPKEY"); }
std::string OrvaneKey::OFFERWALL_SECRETKEY() { return key("OFFERWALL_SECRETKEY"); }
std::string OrvaneKey::OFFERWALL_OFFERID() { return key("OFFERWALL_OFFERID"); }

}  // namespace Orvane
