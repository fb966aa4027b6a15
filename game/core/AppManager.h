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

// The application as a whole: scene changes, the shared dialog for errors, maintenance, updates and quitting
// (only one is open at a time), the server's switches for whole features, and the tracking identifier.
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
  static void renew();  // replaces the instance, as if the game had just started

  std::string sceneName = "Logo";  // the scene requested last; may still be loading
  void changeScene(const std::string& name, bool change = true);
  void changeTitleScene();
  const std::string& getActiveScene() const { return world().activeScene(); }
  bool isActiveSceneLogin() const { return getActiveScene() != "Logo" && getActiveScene() != "Title"; }

  Vec2 resolutionSize() const {
    return {OrvaneCommon::ResolutionSizeWidth, OrvaneCommon::ResolutionSizeHeight};
  }
  Vec2 deviceResolutionSize() const;  // what the window shows, in design units with height 960

  // Handles the failed request of a screen. A server event (maintenance, update) is shown first; without one
  // the ordinary error dialog opens. Returns true when there was a server event.
  bool checkError(Callback callback, const std::string& addText = {}, const Response* response = nullptr);
  // Handles errors after which the player must go back to the title. Returns true when the error was one.
  bool checkFatalError(int errorcode, bool isApiError);
  UIDialog* createErrorDialog(Callback callback, const std::string& addText = {},
                              const Response* response = nullptr);
  // The one shared dialog. When it is already open, no second one opens; `callback` then runs when the open
  // one closes.
  UIDialog* createUserWaitDialog(Callback callback, const std::string& headstr, const std::string& mainstr);
  void gotoStoreURL();
  void createAppExitDialog();
  bool IsAppQuitDialog() const { return quitDialog_; }

  // Called by a scene when a menu, a production or a battle result has closed. Returns true when something
  // else started: the login bonus or a first-time guide.
  bool changeMapEvent() {
    return nextEvent({{OrvaneCommon::USERSTEP_FirstNest, FirstTime::NEST},
                      {OrvaneCommon::USERSTEP_FirstRare, FirstTime::RARE}});
  }
  bool changeMapEventFromPortal() {
    return nextEvent({{OrvaneCommon::USERSTEP_FirstPortal, FirstTime::PORTALLV1EXIT}});
  }
  // The scenes set these functions; without one, its event is skipped.
  enum class FirstTime : int { RARE, NEST, PORTALLV1EXIT };
  std::function<void(bool changesState)> showLoginBonus;
  std::function<void(FirstTime event)> showFirstTime;
  std::function<void()> spawnCheckinMonster;
  // Continues the battle that is stored in the session and calls `over` when it has ended.
  std::function<void(Callback over)> resumeBattle;
  // Instantiates a template below the canvas point (or panel) named `joinObject`; null when it is missing.
  Object* createPrefab(const std::string& path, const std::string& joinObject, bool bPoint, bool bActive);

  bool enableCallBackTRID = false;  // the device has reported its identifier
  std::string callBackTRID;
  std::string getTRID(bool force = false);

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

  std::vector<Callback> waiting_;               // callbacks of the open shared dialog
  bool frontMask_ = false, mapButton_ = false;  // what the shared dialog has hidden
  bool quitDialog_ = false;
  std::string trid_;
};

inline bool isOnMap() { return world().activeScene() == "MainGame"; }

}  // namespace Orvane

using Orvane::isOnMap;
