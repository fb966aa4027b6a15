// Switching from one screen to the next.
#include "game/core/AppManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIController.h"

namespace Orvane {
namespace {

StateManager& state() { return game().state; }

}  // namespace

void FooterMenu::setTransition(MENUTYPE menutype, Action action, bool bChangeForce) {
  if (sliding_) return;
  const MenuInfo* info = findMenuInfo(menutype);
  if (!info) {
    setActiveBG(false);
    selectItem(menutype);
    return;
  }
  if (!bChangeForce && menutype == selectMenuType_) return;
  enter(*info);
  open(*info, action);
}

void FooterMenu::enter(const MenuInfo& info) {
  prevMenuType_ = selectMenuType_;
  selectMenuType_ = info.menuType;
  clearBackMenu();
  setActiveBG(info.isViewBG);
  selectItem(info.menuType);
  setDownDraw(info.isDrawMenu);
  setUpHeaderDraw(info.isDrawHeaderMenu);
  state().setState(info.gameState);
  state().isUIProcessing = true;
}

// Only a screen waits for the player's belongings: the other switches also happen behind the curtain of a fight. Home
// and map show them as soon as they are known.
void FooterMenu::open(const MenuInfo& info, const Action& action) {
  ++switches_;
  if (info.isChageScene) return onSceneChange(info);
  auto show = whileAlive([this, &info, action, now = switches_] {
    if (now != switches_) return;  // another switch has happened meanwhile
    bool done = false;
    world().guard(this, "menu", [&] {
      if (!Transition(info, action)) state().isUIProcessing = false;
      done = true;
    });
    if (!done) returnToMainScene();
  });
  if (*info.screen) return whenBelongingsKnown(show);
  show();
  reloadDoubtedBelongings();
}

// Used after a tap on the footer: waits until the previous screens have faded out.
Step<> FooterMenu::waitTransiton(const MenuInfo* info) {
  co_await until([] { return !GameController::getInstance()->bPreparExcute(); });
  if (selectMenuType_ == info->menuType) open(*info, {});  // otherwise another switch has happened
}

void FooterMenu::returnToMainScene() { returnTo(isOnMap() ? MENUTYPE::MAP : MENUTYPE::MYPAGE); }

void FooterMenu::returnTo(MENUTYPE type) {
  state().isUIProcessing = false;
  runLasting(waitToReturn(type));
}

// Waits for the bar, then switches, unless the player has opened another screen meanwhile.
Step<> FooterMenu::waitToReturn(MENUTYPE type) {
  const int now = switches_;
  co_await until([this] { return !sliding_; });
  if (now == switches_) setTransition(type);
}

void FooterMenu::onSceneChange(const MenuInfo& info) {
  GameController::getInstance()->savePending();
  const bool toMap = info.gameState == StateManager::STATE::MAP;
  if (toMap == isOnMap()) return returnToMainScene();  // already there
  if (toMap)
    world().sendMessage("MyPageMain", "onClickTransitionButton", "");
  else
    AppManager::getInstance().changeScene("MyPage");
}

void FooterMenu::removePrevUI() {
  GameController::getInstance()->preparExcuteUIController({});
  if (!lastScreen_) return;
  // The gacha is destroyed at once; so is a screen that was still fading in, because it can't fade out.
  const UIController* screen = lastScreen_->find<UIController>();
  if (prevMenuType_ == MENUTYPE::GACHA || (screen && screen->state() < UIController::WAIT))
    lastScreen_->destroy();
}

// --- the back key

void FooterMenu::setBackMenuActiveScene() { setBackMenu(isOnMap() ? MENUTYPE::MAP : MENUTYPE::MYPAGE); }

bool FooterMenu::backPressed() {
  if (!back_.watched || sliding_ || state().isForceEvent() || state().state != StateManager::STATE::UI ||
      state().mapState != StateManager::MAPSTATE::DEFAULT)
    return false;
  const Back back = std::exchange(back_, {});
  if (back.type != MENUTYPE::NONE)
    setTransition(back.type);
  else if (back.action)
    back.action();
  return true;
}

}  // namespace Orvane
