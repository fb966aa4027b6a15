// What each menu type builds. A type without a line of its own gets its template, which starts itself.
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/core/MyPageUIManager.h"
#include "game/device/UIWebViewPage.h"
#include "game/ui/FooterMenu.h"
#include "game/ui/LayerSet.h"
#include "game/ui/UIContact.h"
#include "game/ui/UIController.h"
#include "game/ui/UIPageFooter.h"

namespace Orvane {
namespace {

GameManager& game() { return GameManager::getInstance(); }

WEBVIEW_URL pageOf(MENUTYPE type) {
  switch (type) {
    case MENUTYPE::HELP:
      return WEBVIEW_URL::HELP;
    case MENUTYPE::LICENCE:
      return WEBVIEW_URL::LICENSE;
    case MENUTYPE::PRIVACY:
      return WEBVIEW_URL::PRIVACY_POLICY;
    case MENUTYPE::TERMS:
      return WEBVIEW_URL::TERMS_OF_USE;
    case MENUTYPE::TERMSMENU:
      return WEBVIEW_URL::MENU;
    default:
      return WEBVIEW_URL::INFORMATION;
  }
}

// Of the screens that are built from a template; those with a loader of their own all do.
bool takesAction(MENUTYPE type) {
  return type == MENUTYPE::NOTICE || type == MENUTYPE::PROFILE || type == MENUTYPE::MONSTERRAIN ||
         type == MENUTYPE::MONSTERRAIN_P;
}

// Screens that are set up first and seen then.
bool fadesInLast(MENUTYPE type) {
  return type == MENUTYPE::MONSTERTEAMEDIT || type == MENUTYPE::MONSTERDECKEDIT ||
         type == MENUTYPE::GACHARESULT;
}

}  // namespace

// False when there is nothing to build: the scene itself comes to the front.
bool FooterMenu::Transition(const MenuInfo& info, const Action& action) {
  switch (info.menuType) {
    case MENUTYPE::MAP:
      AppManager::getInstance().changeMapEvent();
      break;
    case MENUTYPE::PORTALTOMAP:
      AppManager::getInstance().changeMapEventFromPortal();
      break;
    case MENUTYPE::MYPAGE:
      if (MyPageUIManager* home = MyPageUIManager::getInstance()) home->MyPageAreaReset();
      break;
    case MENUTYPE::PORTALBOSSEVENT:
    case MENUTYPE::PORTALBOSSLIST:
      break;
    default:
      buildScreen(info, action);
      return true;
  }
  removePrevUI();
  m_tempObject = nullptr;
  return false;
}

void FooterMenu::buildScreen(const MenuInfo& info, const Action& action) {
  if (info.menuType != MENUTYPE::CONTACT) {  // a dialog over the list
    removePrevUI();
    m_tempObject = nullptr;
  }
  if (!info.prefab().exists()) return buildStandIn(info);
  if (info.isCYourself) return TransitionProcess(info, action);
  Object& screen = info.prefab().instantiate(game().layerSet->m_UIPoint.get());
  m_tempObject = screen;
  afterTransitionProcess(info, screen, action);
}

void FooterMenu::afterTransitionProcess(const MenuInfo& info, Object& screen, const Action& action) {
  if (auto* page = screen.find<UIWebViewPage>()) {
    page->SetUrlType(pageOf(info.menuType));
    if (info.menuType == MENUTYPE::NOTICE && AppManager::getInstance().sceneName == "MainGame")
      page->SetBackEvent([this] { setTransition(MENUTYPE::MAP); });
  }
  if (info.menuType == MENUTYPE::MONSTERRAIN) screen.get<UIController>().startFadeIn();
  if (info.menuType == MENUTYPE::MONSTERRAIN_P) screen.setParent(game().layerSet->m_UIHFPoint.get());
  if (action && takesAction(info.menuType)) action(screen);
}

// Loaders of their own.
void FooterMenu::TransitionProcess(const MenuInfo& info, const Action& action) {
  switch (info.menuType) {
    case MENUTYPE::CONTACT:
      UIContact::Create();
      break;
    case MENUTYPE::MONSTERDECKEDIT:  // of a team that the caller names
      action ? loadScreen(info, action) : returnToMainScene();
      break;
    default:
      loadScreen(info, action);
  }
}

void FooterMenu::loadScreen(const MenuInfo& info, const Action& action) {
  const auto loaded = [footer = Ref<FooterMenu>(*this), number = switches_, &info, action](LoadState& state) {
    Object* screen = state.m_object.get();
    if (!footer || footer->switches_ != number) {  // the player has gone on
      if (screen) screen->destroy();
      return;
    }
    if (!screen)
      return info.menuType == MENUTYPE::TROPHY ? footer->returnTo(MENUTYPE::MAINMENU)
                                               : footer->returnToMainScene();
    const LayerSet& layers = *game().layerSet;
    screen->setParent((info.menuType == MENUTYPE::PORTALINFO ? layers.m_UIHFPoint : layers.m_UIPoint).get());
    footer->m_tempObject = *screen;
    if (action) action(*screen);
    if (fadesInLast(info.menuType)) screen->get<UIController>().startFadeIn();
  };
  LoadManager::loadAsyncWithInstantiate(info.bundle, info.screen, *info.bundle ? "" : info.screen, loaded);
}

// A plain page for a type whose screen does not exist, with the way back that the screen would have.
void FooterMenu::buildStandIn(const MenuInfo& info) {
  Object& screen =
      Template("Prefabs/UI/MenuList/MenuComingSoon").instantiate(game().layerSet->m_UIPoint.get());
  m_tempObject = screen;
  if (info.isDrawMenu) {
    screen.get<UIController>().setFadeInEnd([this] {
      game().setUIProcessing(false);
      setBackMenuActiveScene();
    });
    return;
  }
  const MenuInfo* from = findMenuInfo(m_prevMenuType);
  const bool fromMenu = from && from->isDrawMenu && from->gameState == StateManager::STATE::UI;
  UIPageFooter::Create(screen)->SetReturnEvent([this, back = fromMenu ? m_prevMenuType : MENUTYPE::NONE] {
    back == MENUTYPE::NONE ? returnToMainScene() : setTransition(back);
  });
}

}  // namespace Orvane
