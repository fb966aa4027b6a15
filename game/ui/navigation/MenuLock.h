#pragma once
#include <utility>

#include "game/core/GameManager.h"
#include "game/ui/navigation/FooterMenu.h"

namespace Orvane {

// Keeps the player from opening another menu as long as it exists. A routine of a screen holds it while it works, so
// that the menus open again however the routine ends. When the routine itself has opened another menu, the lock
// passes to that one, which ends it when it is ready.
class MenuLock {
 public:
  // `back`: where the back key leads again afterwards. Without it, the back key stays as it is.
  explicit MenuLock(MENUTYPE back = MENUTYPE::NONE) : back_(back) {
    game().setUIProcessing(true);
    if (back_ != MENUTYPE::NONE) game().footerMenu->clearBackMenu();
  }
  ~MenuLock() {
    FooterMenu* const footer = game().footerMenu.get();
    if (!footer || footer->selected() != of_) return;
    game().setUIProcessing(false);
    if (back_ != MENUTYPE::NONE) footer->setBackMenu(back_);
  }
  MenuLock(const MenuLock&) = delete;
  MenuLock& operator=(const MenuLock&) = delete;

 private:
  const MENUTYPE of_ = game().footerMenu->selected(), back_;
};

}  // namespace Orvane
