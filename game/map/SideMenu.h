#pragma once
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"

namespace Orvane {

// The column of buttons that slides in over the map from its right edge.
class SideMenu : public Component, public BackListener {
 public:
  enum SIDEMENUSTATE { STANBY, SHOW, HIDE };  // only the handle is visible; open; hidden

  Ref<Object> m_rectArea;    // the part that moves
  Ref<Object> m_sideBG;      // as wide as m_rectArea with its handle
  Ref<Object> m_rayBlockBG;  // catches the taps beside the open menu
  Ref<Object> m_arrow;       // on the handle; shows in which direction the next tap moves the menu
  FIELDS(m_rectArea, m_sideBG, m_rayBlockBG, m_arrow)

  SIDEMENUSTATE getState() const { return state_; }
  void show();
  void standby();
  void hide();

  void toggle();
  void mapItemDialog();
  void editTeam();
  void historyPortal();
  void portalMenu();
  void operations(Operations& list) override {
    OPERATION(toggle)
    OPERATION(mapItemDialog)
    OPERATION(editTeam)
    OPERATION(historyPortal)
    OPERATION(portalMenu)
  }
  bool backPressed() override;

 private:
  void move(SIDEMENUSTATE state, float x);
  bool takeTap() const;
  static void createUseMapItemDialog();

  SIDEMENUSTATE state_ = STANBY;
};

}  // namespace Orvane
