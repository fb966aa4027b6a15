#include "game/core/MyPageUIManager.h"

#include "game/core/AppManager.h"
#include "game/ui/navigation/FooterMenu.h"

COMPONENT(MypageTutorial)
COMPONENT(MyPageUIManager)

namespace {
Ref<MyPageUIManager> m_instance;
}

MyPageUIManager* MyPageUIManager::getInstance() { return m_instance.get(); }
void MyPageUIManager::created() { m_instance = this; }

void MypageTutorial::setGoToMapTutorialEvent(std::function<void()> callback) {
  callback_ = std::move(callback);
  m_tutorialTransitionObject->setActive(true);
  m_tutorialTransitionButton->onClick.removeAll();
  m_tutorialTransitionButton->onClick.add(*this, [this] { onButtonEvent(); });
}

void MypageTutorial::onButtonEvent() {
  m_tutorialTransitionButton->interactable = false;
  if (callback_)
    callback_();
  else
    Orvane::AppManager::getInstance().changeScene("MainGame");
}

MENU_LOADER(MYPAGE, [](Orvane::FooterMenu& footer, auto&, auto&) {
  MyPageUIManager* home = MyPageUIManager::getInstance();
  if (!home) return;
  home->MyPageAreaReset();
  // The first menu of the scene finds the team that was loaded behind the curtain.
  if (footer.previous() != Orvane::MENUTYPE::NONE) home->MyPageMonsterLoad();
})
