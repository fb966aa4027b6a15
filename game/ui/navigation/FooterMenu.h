#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/device/CreateView.h"
#include "game/ui/navigation/MenuBadgeInfo.h"
#include "game/ui/navigation/MenuInfo.h"

namespace Orvane {

// The picture of a footer slot.
class FooterItem : public Component {
 public:
  Ref<Image> m_menuImage;
  FIELDS(m_menuImage)
};

// The background behind menus, which covers the scene. Shown and hidden by the footer.
class UIMenuBackGround : public Component {
 protected:
  void created() override;
  void started() override;
  void destroyed() override;
};

// The bar at the bottom of home and map, and the way in which all their screens are opened: setTransition().
// It sets footer, header, background and the game's state as the menu table says, fades out the screens that
// are open, and creates the new one (MenuScreens.cpp).
class FooterMenu : public Component, public BackListener {
 public:
  using Action = std::function<void(Object& screen)>;  // sets up the new screen
  using GachaType = CreateView::GachaType;

  int m_menuStyle = 0;         // the MENUSTYLE at the start
  Ref<Object> m_selectEffect;  // the light under the selected slot
  // One entry per slot.
  std::vector<Ref<Object>> m_menuList, m_effectPointList, m_menuIconList, m_badgeIconList;
  FIELDS(m_menuStyle, m_selectEffect, m_menuList, m_effectPointList, m_menuIconList, m_badgeIconList)

  // --- switching

  // Ignored while the bar slides. Also ignored when this type is open already, unless forced.
  void setTransition(MENUTYPE menutype, Action action = {}, bool bChangeForce = false);
  // Returns to the home or the map once the bar has stopped sliding. Used whenever a screen fails to open.
  void returnToMainScene();
  void returnTo(MENUTYPE type);
  const MenuInfo* getMenuInfo(MENUTYPE type) const { return findMenuInfo(type); }
  MENUTYPE selected() const { return selectMenuType_; }
  MENUTYPE previous() const { return prevMenuType_; }
  GachaType gachaType = GachaType::DIAMOND;  // the tab on which the gacha opens

  // For screens that need steps of their own to open (MENU_LOADER). Most loaders end by calling
  // buildScreen().
  using Loader = void (*)(FooterMenu& footer, const MenuInfo& info, const Action& action);
  static bool addLoader(MENUTYPE type, Loader loader);
  void buildScreen(const MenuInfo& info, const Action& action);

  // Sets what the back key does while a screen is open. Reset by every switch.
  void setBackMenu(MENUTYPE type) { back_ = {type, {}, true}; }
  void setBackMenuCallBack(std::function<void()> action) {
    back_ = {MENUTYPE::NONE, std::move(action), true};
  }
  void setBackMenuActiveScene();
  void clearBackMenu() { back_ = {}; }
  bool isBackMenu() const { return back_.watched; }
  void isBackMenu(bool watched) { back_.watched = watched; }
  bool backPressed() override;

  // --- the bar

  void setStyle(MENUSTYLE menustyle, bool removeUI);
  void setStyle(std::vector<MENUTYPE> setTypeList, bool removeUI, bool isDraw);
  bool selectItem(int idx);
  bool selectItem(MENUTYPE menutype);
  void setDownDraw(bool isdraw);
  void setUpHeaderDraw(bool isdraw);
  void setActiveBG(bool bActive);
  void setActiveIcon(int idx, bool active);
  void setActiveBadge(int idx, bool active);
  void setImageIcon(int idx, const std::string& imageName);
  void stopIconAnime() { chest_.slot = -1; }
  void pauseIconAnime(bool paused) { chest_.paused = paused; }
  bool isSliding() const { return sliding_; }
  void onClickTransitionButton(int idx);

  // --- badges

  void updateBadge(bool bForce);
  MenuBadgeInfo menuBadgeInfo;

 protected:
  void started() override;
  void frame() override;
  void destroyed() override;

 private:
  // Switching (FooterSwitch.cpp).
  void enter(const MenuInfo& info);
  void open(const MenuInfo& info, const Action& action);
  Step<> waitTransiton(const MenuInfo* info);
  Step<> waitToReturn(MENUTYPE type);
  void onSceneChange(const MenuInfo& info);
  void removePrevUI();

  // Building (MenuScreens.cpp).
  bool Transition(const MenuInfo& info, const Action& action);
  void afterTransitionProcess(const MenuInfo& info, Object& screen, const Action& action);

  // The bar.
  bool checkIdx(int idx) const { return idx >= 0 && idx < std::ssize(m_menuList); }
  void showSlot(int idx, MENUTYPE type);
  void updateDrawBadge();
  void moveChest();

  MENUTYPE selectMenuType_ = MENUTYPE::NONE, prevMenuType_ = MENUTYPE::NONE;
  std::vector<MENUTYPE> itemList_;  // the menu types of the slots; empty before the first style
  Ref<Object> lastScreen_;
  int switches_ = 0;  // counts switches, to detect screens that load too late

  struct Back {
    MENUTYPE type = MENUTYPE::NONE;
    std::function<void()> action;
    bool watched = false;
  };
  Back back_;

  bool shown_ = true, sliding_ = false, updatesBadge_ = false;

  // The slot icon of a chest that opens and closes.
  struct Chest {
    int slot = -1, next = 0;
    float elapsed = 0;
    bool paused = false;
  };
  Chest chest_;
};

}  // namespace Orvane

// Registers a function that opens the screen of a menu type. For screens that need more than their row in the
// menu table; used in the screen's own source file.
#define MENU_LOADER(Type, ...)                         \
  [[maybe_unused]] static const bool loaderFor##Type = \
      ::Orvane::FooterMenu::addLoader(::Orvane::MENUTYPE::Type, __VA_ARGS__);
