#pragma once
#include <array>

#include "engine/template/Template.h"
#include "game/base/MENUTYPE.h"
#include "game/core/StateManager.h"

namespace Orvane {

// The fixed layouts of the footer.
enum class MENUSTYLE : int { MYPAGE, MAP, PORTAL, EVENTPORTAL };

// A row of the menu table: the screen that a menu type opens, and the look of footer, header and background.
struct MenuInfo {
  MENUTYPE menuType = MENUTYPE::MAP;
  const char* iconName = "";  // sprite name in the footer's atlas
  StateManager::STATE gameState = StateManager::STATE::UI;
  bool isDrawMenu = true;  // footer visible
  bool isDrawHeaderMenu = false;
  bool isViewBG = false;
  bool isBadge = false;         // shows a badge until the badges are first updated
  bool isChageScene = false;    // switches to another scene instead of opening a screen
  bool isCYourself = false;     // loaded in the background, so it appears some frames later
  bool isDuringPeriod = false;  // opened by list menus only while a campaign is running
  const char* stringKey = "";   // key of its name in list menus
  // The screen's template; with a bundle, the name of an asset in the bundle.
  const char* bundle = "";
  const char* screen = "";
  const char* point = "UIPoint";  // name of the canvas point that is its parent
  bool isOverlay = false;         // the previous screen stays open behind it
  bool fadesInLast = false;       // fades in only after its set-up
  enum class CallersAction { ignored, taken, needed };
  CallersAction action = CallersAction::ignored;
  MENUTYPE onFailure = MENUTYPE::NONE;  // opened when the screen can't be loaded; NONE: home or map
  engine::Template prefab() const;
};

// Finds a type's row in the menu table. Null for NONE and for types that open nothing.
const MenuInfo* findMenuInfo(MENUTYPE type);

constexpr std::size_t footerSlots = 6;
std::array<MENUTYPE, footerSlots> slotsOf(MENUSTYLE style);

}  // namespace Orvane
