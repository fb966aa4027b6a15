#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"
#include "game/map/SideMenu.h"
#include "game/ui/navigation/MenuBadgeInfo.h"

namespace Orvane {

// The map's own menus: the bar with the way home, the zoom buttons, the side menu, the access level.
class MapMenuController : public Component {
 public:
  static constexpr float slideSeconds = OrvaneCommon::UIMoveTime;

  Ref<Text> m_accessLevel;
  Ref<Object> m_accessExpGauge;
  Ref<Text> m_copyright;
  Ref<SideMenu> m_sideMenu;
  Ref<CanvasGroup> m_buttonsParent;  // the bar
  Ref<Object> m_rescueBadge, m_shareBadge;
  Ref<Text> m_shareCount;
  FIELDS(m_accessLevel, m_accessExpGauge, m_copyright, m_sideMenu, m_buttonsParent, m_rescueBadge,
         m_shareBadge, m_shareCount)

  SideMenu& sideMenu() const { return *m_sideMenu; }
  void drawHome(bool isDraw);  // slides the bar in or out
  void hideMapMenu();          // for screens that cover the whole map
  void reStartMapMenu();       // when the map is shown again
  void closeSideMenu();
  // Makes a rare monster appear at the next spawn, unless there is one on the map.
  static void useRareRadar();

  void goToMypage();
  static void goHome();  // immediately, without checking the game's state
  void reliefMenu();
  void sharePortalMenu();
  void zoomIn() { zoom(1); }
  void zoomOut() { zoom(-1); }
  void operations(Operations& list) override {
    OPERATION(goToMypage)
    OPERATION(reliefMenu)
    OPERATION(sharePortalMenu)
    OPERATION(zoomIn)
    OPERATION(zoomOut)
  }

 protected:
  void created() override;
  void frame() override;

 private:
  void setAccessLevel(int level);
  void setAccessLevelGauge(int maxValue, int value);
  void UpdateMenuBadge(const MenuBadgeInfo& mbi);
  void zoom(float direction);
};

}  // namespace Orvane
