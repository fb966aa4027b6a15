/*
 * Answers questions about the current screen from three inputs: state, mapState and, for the map's
 * control and events, isForceEvent(), which blocks them during a dialog or server call.
 */
#include "game/core/StateManager.h"

namespace Orvane {

void StateManager::setMap() {
  state = STATE::MAP;
  mapState = MAPSTATE::DEFAULT;
}

bool StateManager::isMapControl() const {
  // During INIT the answer is yes even while a dialog is open or a call is running.
  if (state == STATE::INIT) return true;
  return (state == STATE::INITEVENT || state == STATE::MAP || state == STATE::RESULT) &&
         (mapState == MAPSTATE::DEFAULT || mapState == MAPSTATE::PORTALUI) && !isForceEvent();
}

bool StateManager::isMapTouchControl() const {
  return state == STATE::MAP && (mapState == MAPSTATE::DEFAULT || mapState == MAPSTATE::PORTALUI) &&
         !isForceEvent();
}

bool StateManager::isMapEvent() const {
  return state == STATE::MAP && mapState == MAPSTATE::EVENT && !isForceEvent();
}

bool StateManager::isMapDisplayUpdate() const {
  return state == STATE::RESULT && mapState == MAPSTATE::EVENT;
}

bool StateManager::isUI() const { return state == STATE::UI && mapState != MAPSTATE::SIDEMENU; }

bool StateManager::canMenuOpen() const {
  // In UI the mapState does not matter: with SIDEMENU, isUI() is false but a menu can still open.
  if (state == STATE::UI) return true;
  return (state == STATE::MYPAGE || state == STATE::MAP) && mapState == MAPSTATE::DEFAULT;
}

}  // namespace Orvane
