/*
 * Slides the menu between its three positions and runs its buttons. Each change goes through
 * move(), which records the state at once and clears the UI-processing flag when the slide ends;
 * toggle() sets that flag, so further taps are refused meanwhile. The buttons ask takeTap() first,
 * and those that lead to another screen close the menu before they request it.
 */
#include "game/map/SideMenu.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/map/MapMenuController.h"
#include "game/map/PortalWorld.h"
#include "game/ui/dialogs/UIDialog.h"

namespace Orvane {

COMPONENT(SideMenu)

void SideMenu::show() {
  PortalWorld::closeCards();
  game().state.setState(StateManager::STATE::UI);
  move(SHOW, 0);
}

void SideMenu::standby() {
  game().state.setState(StateManager::STATE::MAP);
  move(STANBY, m_rectArea->size().x);
}

void SideMenu::hide() { move(HIDE, m_sideBG->size().x); }

void SideMenu::move(SIDEMENUSTATE state, float x) {
  state_ = state;
  m_rayBlockBG->setActive(state == SHOW);
  m_arrow->setAngle(state == SHOW ? 180 : 0);
  // Stops a slide that is still running, so that two tweens don't pull the area to different
  // places.
  cancelTweens(*m_rectArea);
  moveAnchoredX(*m_rectArea, x, MapMenuController::slideSeconds).then([] { game().setUIProcessing(false); });
}

void SideMenu::toggle() {
  const StateManager& state = game().state;
  if (state.isUIProcessing || state.isForceEvent()) return;
  if (state_ == SHOW) {
    playSE(SoundManager::TAP_CANCEL);
    game().mapMenu->closeSideMenu();
  } else if (state_ == STANBY && state.isMap()) {
    playSE(SoundManager::TAP_OK);
    show();
    game().mapMenu->drawHome(false);
  } else {
    // Leaves before the flag is set below: no slide starts here whose end would clear it.
    return;
  }
  game().setUIProcessing(true);
}

// Returns true for an open menu even when toggle() ignores the press because a slide is running.
bool SideMenu::backPressed() {
  if (state_ != SHOW || game().state.isForceEvent()) return false;
  toggle();
  return true;
}

// Plays the sound as well, so call it once per tap.
bool SideMenu::takeTap() const {
  if (state_ != SHOW || game().state.isUIProcessing || game().state.isDialog) return false;
  playSE(SoundManager::TAP_OK);
  return true;
}

void SideMenu::mapItemDialog() {
  if (takeTap()) createUseMapItemDialog();
}

void SideMenu::createUseMapItemDialog() {
  Dialog(UIDialog::MEDIUM)
      .head("アイテム")
      .body(Template("Prefabs/UI/MapSideMenu/UseMapItemDialog"))
      .close()
      .open();
}

void SideMenu::editTeam() {
  if (!takeTap()) return;
  game().mapMenu->closeSideMenu();
  game().setUITransition(MENUTYPE::MONSTERTEAMEDIT);
}

void SideMenu::historyPortal() {
  if (!takeTap()) return;
  game().mapMenu->closeSideMenu();
  PortalWorld::openShareList(true);
}

void SideMenu::portalMenu() {
  if (!takeTap()) return;
  game().mapMenu->closeSideMenu();
  game().setUITransition(MENUTYPE::PORTALBOSSLIST);
}

}  // namespace Orvane
