#pragma once
#include <functional>

#include "engine/ui/Control.h"
#include "game/actor/MyPageMonsterController.h"
#include "game/base/Engine.h"
#include "game/core/MyPageAreaSwitch.h"
#include "game/core/OtherMenu.h"

// Leads to the map on the first visit, with a large button that works once.
class MypageTutorial : public Component {
 public:
  Ref<Object> m_tutorialTransitionObject;  // hidden at first
  Ref<Button> m_tutorialTransitionButton;
  FIELDS(m_tutorialTransitionObject, m_tutorialTransitionButton)

  void setGoToMapTutorialEvent(std::function<void()> callback);

 private:
  void onButtonEvent();
  std::function<void()> callback_;
};

// Gives the rest of the game access to the parts of the home screen. Exists only while the home is loaded.
class MyPageUIManager : public Component {
 public:
  static MyPageUIManager* getInstance();

  Ref<MyPageAreaSwitch> m_mpas;
  Ref<OtherMenu> m_otherMenu;
  Ref<MypageTutorial> m_tutorial;
  Ref<MyPageMonsterController> m_monsters;
  FIELDS(m_mpas, m_otherMenu, m_tutorial, m_monsters)

  void MyPageAreaReset() { m_mpas->AreaReset(); }
  void MyPageMonsterLoad() { m_monsters->LoadMonsterActors(); }
  void MyPageMovePermission() { m_mpas->m_movePermission = true; }
  void UpdateMenuBadge(const Orvane::MenuBadgeInfo& mbi) {
    if (m_otherMenu) m_otherMenu->updateBadge(mbi);
  }
  void SetMypageToMapTutorial(std::function<void()> callback) {
    m_tutorial->setGoToMapTutorialEvent(std::move(callback));
  }

 protected:
  void created() override;
};
