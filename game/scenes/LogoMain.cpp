#include "game/base/Engine.h"
#include "game/core/AppManager.h"
#include "game/core/OrvaneKey.h"
#include "game/data/player/UserInfo.h"
#include "game/device/OrvTrackingManager.h"
#include "game/device/Plugin.h"
#include "game/ui/navigation/UIFade.h"

// The first scene: shows the logo while a new installation is reported, then leads to the title.
class LogoMain : public Component {
 public:
  static constexpr int longestTracking = 150;  // frames

 protected:
  void started() override;

 private:
  Step<> GotoNextScene();
  Step<> askForTRID();
};

using Orvane::AppManager;
using Orvane::Net::OrvTrackingManager;

COMPONENT(LogoMain)

void LogoMain::started() {
  Orvane::OrvaneKey::startInstallTracking();
  run(GotoNextScene());
  // Loads the title's pictures meanwhile.
  after(object(), 0.1f, [this] { Template("Prefabs/Parts/Dusk").instantiate(&object(), false); });
}

Step<> LogoMain::GotoNextScene() {
  if (Orvane::UserInfo::GetUUID().empty() || !OrvTrackingManager::isTracked()) co_await askForTRID();
  OrvTrackingManager::track();
  co_await nextFrame();
  for (int count = 0; OrvTrackingManager::do_tracking && count < longestTracking; ++count)
    co_await endOfFrame();
  OrvTrackingManager::stopTracking();
  co_await seconds(0.8);
  Orvane::UIFade::create()->startFadeOut();
  co_await seconds(0.2);
  AppManager::getInstance().changeScene("Title");
}

// Asks the device for its advertising identifier, for at most three seconds.
Step<> LogoMain::askForTRID() {
  AppManager& app = AppManager::getInstance();
  app.enableCallBackTRID = false;
  app.callBackTRID.clear();
  const auto plugin = Orvane::Plugin::create("jp.wexa.orvane.orvane.tridplugin.AdvertisingIdClientInfo");
  if (!plugin) co_return;
  plugin->call("getTRID", {});
  const double latest = world().realTime() + 3;
  co_await until([&app, latest] { return app.enableCallBackTRID || world().realTime() > latest; });
}
