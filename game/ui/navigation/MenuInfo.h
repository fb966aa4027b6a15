#pragma once
#include <array>

#include "engine/template/Template.h"
#include "game/base/MENUTYPE.h"
#include "game/core/StateManager.h"

namespace Orvane {

// The fixed layouts of the footer.
enum class MENUSTYLE : int { MYPAGE, MAP, PORTAL, EVENTPORTAL };

// What a menu type opens, and what the rest of the scene does while it is open.
struct MenuInfo {
  MENUTYPE menuType = MENUTYPE::MAP;
  const char* iconName = "";  // in the footer's sheet
  StateManager::STATE gameState = StateManager::STATE::UI;
  bool isDrawMenu = true;  // the footer shows
  bool isDrawHeaderMenu = false;
  bool isViewBG = false;
  bool isBadge = false;         // until the first refresh of the badges
  bool isChageScene = false;    // opens no screen but the other scene
  bool isCYourself = false;     // the screen is loaded, and comes some frames later
  bool isDuringPeriod = false;  // list menus open it only while a campaign runs
  const char* stringKey = "";   // its name in list menus
  // The screen's template; with a bundle an asset in there.
  const char* bundle = "";
  const char* screen = "";
  const char* point = "UIPoint";  // the canvas point that holds it
  bool isOverlay = false;         // the screen before stays behind it
  bool fadesInLast = false;       // it is set up first and seen then
  enum class CallersAction { ignored, taken, needed };
  CallersAction action = CallersAction::ignored;
  MENUTYPE onFailure = MENUTYPE::NONE;  // opens when it can't be loaded; NONE: the scene itself
  engine::Template prefab() const;
};

// The menu table: one row a type. Null for NONE and for types that open nothing.
const MenuInfo* findMenuInfo(MENUTYPE type);

constexpr std::size_t footerSlots = 6;
std::array<MENUTYPE, footerSlots> slotsOf(MENUSTYLE style);

}  // namespace Orvane
