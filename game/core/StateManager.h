#pragma once

namespace Orvane {

// The player's place in the game and what is open. The predicates answer what many screens ask, such as
// whether the map answers touches.
class StateManager {
 public:
  enum class STATE : int { NONE, INIT, INITEVENT, MYPAGE, MAP, BATTLE, RESULT, UI, ERROR, EXIT, STATE_NUM };
  enum class MAPSTATE : int { DEFAULT, PORTALUI, SIDEMENU, EVENT, MAPSTATE_NUM };

  STATE state = STATE::NONE;
  MAPSTATE mapState = MAPSTATE::DEFAULT;
  bool isDialog = false;
  bool isConnect = false;  // a server call is running
  bool isLoginBonus = false;
  bool isInformation = false;
  bool isInformationFromTransiton = false;
  bool isCommonConnectErrorDialog = false;
  bool isUIProcessing = false;  // menus are being switched

  void setState(STATE now) { state = now; }
  void setMapState(MAPSTATE now) { mapState = now; }
  void setMap();
  void SetQuitAppInTitle(bool b) { canQuitAppInTitle_ = b; }
  bool CanQuitAppInTitle() const { return canQuitAppInTitle_; }

  bool isMapControl() const;
  bool isMapTouchControl() const;
  bool isNaviControl() const { return isMapTouchControl(); }
  bool isMap() const { return isMapTouchControl(); }
  bool isGPSControl() const { return state == STATE::MAP && !isForceEvent(); }
  bool isMapEvent() const;
  bool isMapDisplayUpdate() const;
  bool isUI() const;
  bool canMenuOpen() const;
  bool isForceEvent() const { return isDialog || isConnect; }

 private:
  bool canQuitAppInTitle_ = false;
};

}  // namespace Orvane
