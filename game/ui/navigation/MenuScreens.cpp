// Creating the screen of a menu type: as its row in the menu table says, or by the loader registered for it.
#include <map>

#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"

namespace Orvane {
namespace {

// Created at first use, so the map exists even when addLoader is called while static variables are
// being initialised.
std::map<MENUTYPE, FooterMenu::Loader>& loaders() {
  static std::map<MENUTYPE, FooterMenu::Loader> all;
  return all;
}

}  // namespace

// emplace keeps an existing entry and reports it, so a second loader throws instead of replacing
// the first. The constant result lets a variable's initialiser make the call.
bool FooterMenu::addLoader(MENUTYPE type, Loader loader) {
  if (!loaders().emplace(type, loader).second) throw std::logic_error("two loaders for one menu type");
  return true;
}

// Returns false when the type has no screen, as for home and map.
bool FooterMenu::Transition(const MenuInfo& info, const Action& callersAction) {
  using enum MenuInfo::CallersAction;
  // An overlay leaves the previous screen and lastScreen_ as they are.
  if (!info.isOverlay) {
    removePrevUI();
    lastScreen_ = nullptr;
  }
  const Action action = info.action == ignored ? Action() : callersAction;
  const bool hasScreen = *info.screen;
  // A registered loader comes before all other cases, so it must itself handle an empty action,
  // even where the row needs one.
  if (const auto own = loaders().find(info.menuType); own != loaders().end())
    own->second(*this, info, action);
  else if (info.action == needed && !action)
    returnToMainScene();
  else if (hasScreen)
    buildScreen(info, action);
  return hasScreen;
}

void FooterMenu::buildScreen(const MenuInfo& info, const Action& action) {
  if (!info.isCYourself)
    return afterTransitionProcess(info, info.prefab().instantiate(LayerSet::getParentCanvasPoint(info.point)),
                                  action);
  // If switches_ was 7 at the start and is 8 when loading ends, the new screen is destroyed
  // unused. info is held by reference and must outlive the load, as rows of the menu table do.
  const auto loaded = [footer = Ref<FooterMenu>(*this), number = switches_, &info, action](LoadState& state) {
    Object* screen = state.m_object.get();
    if (!footer || footer->switches_ != number) {  // the player has opened another screen
      if (screen) screen->destroy();
      return;
    }
    if (screen) {
      // Set as the last step, so a set-up that breaks off leads to the same fallback as a failed
      // load.
      bool done = false;
      world().guard(footer.get(), "menu", [&] {
        screen->setParent(LayerSet::getParentCanvasPoint(info.point));
        footer->afterTransitionProcess(info, *screen, action);
        done = true;
      });
      if (done) return;
    }
    info.onFailure == MENUTYPE::NONE ? footer->returnToMainScene() : footer->returnTo(info.onFailure);
  };
  LoadManager::loadAsyncWithInstantiate(info.bundle, info.screen, *info.bundle ? "" : info.screen, loaded);
}

// The action runs before the fade, so the screen isn't shown half set up.
void FooterMenu::afterTransitionProcess(const MenuInfo& info, Object& screen, const Action& action) {
  lastScreen_ = screen;
  if (action) action(screen);
  if (info.fadesInLast) screen.get<UIController>().startFadeIn();
}

}  // namespace Orvane
