/*
 * Drives the map's own menus. Every frame it copies the user's level, experience and badge data
 * into the widgets, so nothing has to notify it of changes. The button handlers first ask a shared
 * check whether the tap counts, while the zoom buttons apply a looser one. The bar and the side
 * menu are hidden together for screens that cover the map, and the menu loaders bring them back
 * before a due event starts.
 */
#include "game/map/MapMenuController.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/map/MapController.h"
#include "game/map/MapTouches.h"
#include "game/map/PortalWorld.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIFade.h"

namespace Orvane {

COMPONENT(MapMenuController)

namespace {

constexpr float barY = 15, middleScale = 1.75f;

// Call it once per tap, because an accepted tap also plays the sound.
bool takeTap() {
  if (game().state.isUIProcessing || !game().state.isMap()) return false;
  playSE(SoundManager::TAP_OK);
  return true;
}

}  // namespace

// Menu types that lead back to the map. The first two then start an event that has become due.
MENU_LOADER(MAP, [](auto&, auto&, auto&) {
  if (game().mapMenu) game().mapMenu->reStartMapMenu();
  AppManager::getInstance().changeMapEvent();
})
MENU_LOADER(PORTALTOMAP, [](auto&, auto&, auto&) {
  if (game().mapMenu) game().mapMenu->reStartMapMenu();
  AppManager::getInstance().changeMapEventFromPortal();
})
MENU_LOADER(PORTALBOSSEVENT, [](auto&, auto&, auto&) {
  if (game().mapMenu) game().mapMenu->reStartMapMenu();
})

void MapMenuController::created() {
  game().mapMenu = *this;
  if (const std::string* licence = game().master.getGameString("map_licence")) m_copyright->text = *licence;
}

void MapMenuController::frame() {
  const UserGameInfo& user = *game().user;
  const auto* level = game().master.getPortalAccessLevelInfo(user.portalAccessLevel);
  setAccessLevel(user.portalAccessLevel);
  setAccessLevelGauge(level ? level->PortalAccessLvExp : 0, user.portalAccessLevelExp);
  if (game().footerMenu) UpdateMenuBadge(game().badge());
}

void MapMenuController::setAccessLevel(int level) { m_accessLevel->text = std::to_string(level); }

void MapMenuController::setAccessLevelGauge(int maxValue, int value) {
  // The right anchor is the filled share: 30 of 120 gives 0.25, and experience above the maximum
  // fills the gauge only to 1. A level without a row arrives as maximum 0 and shows an empty
  // gauge.
  const float share = maxValue > 0 ? static_cast<float>(value) / static_cast<float>(maxValue) : 0;
  m_accessExpGauge->setAnchors({0, 0}, {std::clamp(share, 0.f, 1.f), 1});
}

void MapMenuController::UpdateMenuBadge(const MenuBadgeInfo& mbi) {
  m_rescueBadge->setActive(mbi.portalMenu);
  m_shareBadge->setActive(mbi.share);
  m_shareCount->text = MenuBadgeInfo::text(mbi.shareCount);
}

// The bar also fades out, because taller windows show the area below the layout.
void MapMenuController::drawHome(bool isDraw) {
  CanvasGroup& group = *m_buttonsParent;
  Object& bar = group.object();
  // A slide that is still running would otherwise go on writing position and alpha against the new
  // one.
  cancelTweens(bar);
  // Touch handling switches at once, so a bar that is sliding out no longer takes taps.
  group.blocksRaycasts = isDraw;
  moveY(bar, isDraw ? barY : -bar.size().y, slideSeconds);
  tween(bar, group.alpha, isDraw ? 1 : 0, slideSeconds, [&group](float alpha) { group.alpha = alpha; });
}

void MapMenuController::hideMapMenu() {
  drawHome(false);
  m_sideMenu->hide();
}

void MapMenuController::reStartMapMenu() {
  // The bar stays out of sight while portal cards are shown.
  drawHome(!PortalWorld::areCardsOnView());
  m_sideMenu->standby();
}

void MapMenuController::closeSideMenu() {
  // Without this check, a call while the side menu is not open could slide a hidden bar back in.
  if (m_sideMenu->getState() != SideMenu::SHOW) return;
  m_sideMenu->standby();
  drawHome(true);
}

void MapMenuController::useRareRadar() {
  MapSpawnList& list = game().user->mapSpawnList;
  if (list.isRareSpawn) return;
  list.rareSpawnCoolTime = 0;
  GameController::getInstance()->saveForce();
}

void MapMenuController::goToMypage() {
  if (takeTap()) goHome();
}

void MapMenuController::goHome() {
  game().state.setState(StateManager::STATE::EXIT);  // so that nothing else starts behind the curtain
  UIFade::create()->startFadeOut([] {
    GameController::getInstance()->saveForce();
    AppManager::getInstance().changeScene("MyPage");
  });
}

void MapMenuController::reliefMenu() {
  if (takeTap()) game().setUITransition(MENUTYPE::RELIEFMENU);
}

void MapMenuController::sharePortalMenu() {
  if (takeTap()) PortalWorld::openShareList(false);
}

// Zooms to the next of three fixed steps.
void MapMenuController::zoom(float direction) {
  // Unlike takeTap, this does not look at isUIProcessing.
  if (!game().state.isMap()) return;
  playSE(SoundManager::TAP_OK);
  MapTouches& touches = *MapController::instance->mapTouches;
  const float end = direction > 0 ? MapTouches::m_scaleMaxScale : MapTouches::m_scaleMinScale;
  // Zooming in goes to 1.75 from below it, and to the maximum from 1.75 or more. Zooming out from
  // 2 gives (1.75 - 2) * -1 = 0.25, so 1.75 is next, and from there the minimum.
  touches.scaleMap((middleScale - touches.getMapScale()) * direction > 0 ? middleScale : end);
}

}  // namespace Orvane
