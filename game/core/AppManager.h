#pragma once
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

#include "engine/draw/Geometry.h"
#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"
#include "game/device/ADManager.h"
#include "game/net/api/OrvApiBase.h"

class UIDialog;

namespace Orvane {

// What concerns the application as a whole: scene changes, the shared dialogs for errors, maintenance,
// updates and quitting, of which one shows at a time, the server's switches for whole features, the tracking
// identifier.
class AppManager {
 public:
  using Callback = std::function<void()>;
  using Response = Net::Api::OrvApiBase::APIResponseBase;
  enum FunctionControllFlags : std::uint64_t {
    fNone = 0,
    fWX_Tracking = 1,
    fOfferWallSdk = 16,
    fOfferWall = 32,
    fRuzarOvode = 65536,
    fAll = 0x8FFFFFFFFFFFFFFF,
  };

  static AppManager& getInstance();
  static void renew();  // as a fresh start of the game

  std::string sceneName = "Logo";  // the one asked for last
  void changeScene(const std::string& name, bool change = true);
  void changeTitleScene();
  const std::string& getActiveScene() const { return world().activeScene(); }
  bool isActiveSceneLogin() const { return getActiveScene() != "Logo" && getActiveScene() != "Title"; }

  Vec2 resolutionSize() const {
    return {OrvaneCommon::ResolutionSizeWidth, OrvaneCommon::ResolutionSizeHeight};
  }
  Vec2 deviceResolutionSize() const;  // what the window shows, in design units with height 960

  // A screen's own failed request: the server's events come first, then the ordinary dialog. True when an
  // event took it over.
  bool checkError(Callback callback, const std::string& addText = {}, const Response* response = nullptr);
  // A refusal that may end the play. True when it was taken over.
  bool checkFatalError(int errorcode, bool isApiError);
  UIDialog* createErrorDialog(Callback callback, const std::string& addText = {},
                              const Response* response = nullptr);
  // The one shared dialog. Asked for while it is open it does not show again, but the callback runs when it
  // closes.
  UIDialog* createUserWaitDialog(Callback callback, const std::string& headstr, const std::string& mainstr);
  void gotoStoreURL();
  void createAppExitDialog();
  bool IsAppQuitDialog() const { return quitDialog_; }

  // What a scene does when a menu, a production or a battle result has closed. True when something else
  // began.
  bool changeMapEvent() {
    return nextEvent({{OrvaneCommon::USERSTEP_FirstNest, FirstTime::NEST},
                      {OrvaneCommon::USERSTEP_FirstRare, FirstTime::RARE}});
  }
  bool changeMapEventFromPortal() {
    return nextEvent({{OrvaneCommon::USERSTEP_FirstPortal, FirstTime::PORTALLV1EXIT}});
  }
  // How it begins: set by the scenes that can show it. What nobody shows does not hold the player up.
  enum class FirstTime : int { RARE, NEST, PORTALLV1EXIT };
  std::function<void(bool changesState)> showLoginBonus;
  std::function<void(FirstTime event)> showFirstTime;
  std::function<void()> spawnCheckinMonster;
  // Goes on with the battle that has been put into the session, and says when it is over.
  std::function<void(Callback over)> resumeBattle;
  // A template under the canvas point (or panel) of that name; null when it is missing.
  Object* createPrefab(const std::string& path, const std::string& joinObject, bool bPoint, bool bActive);

  bool enableCallBackTRID = false;  // the device has answered
  std::string callBackTRID;
  std::string getTRID(bool force = false);
  bool enableTRID() const { return realTrid_; }

  void sendActionLog(const std::string& message, const std::optional<std::string>& info1 = {},
                     const std::optional<std::string>& info2 = {});
  void resetInput();

  std::uint64_t functionControllFlag = fAll;
  void EnableFunction(std::uint64_t flags) { functionControllFlag |= flags; }
  void DisableFunction(std::uint64_t flags) { functionControllFlag &= ~flags; }
  bool CheckFunctionEnabled(std::uint64_t flags) const { return (functionControllFlag & flags) != 0; }
  bool CheckFunctionEnabled_WX_Tracking() const { return CheckFunctionEnabled(fWX_Tracking); }
  bool CheckFunctionEnabled_OfferWallSdk() const { return CheckFunctionEnabled(fOfferWallSdk); }
  bool CheckFunctionEnabled_OfferWall() const { return CheckFunctionEnabled(fOfferWall); }
  bool CheckFunctionEnabled_RuzarOvode() const { return CheckFunctionEnabled(fRuzarOvode); }

  ADManager ad;

 private:
  void closeUserWaitDialog();
  bool nextEvent(std::initializer_list<std::pair<const char*, FirstTime>> steps);
  Callback toTitle();

  std::vector<Callback> waiting_;               // of the shared dialog that is open
  bool frontMask_ = false, mapButton_ = false;  // what it has put away
  bool quitDialog_ = false, realTrid_ = false;
  std::string trid_;
};

}  // namespace Orvane
