#pragma once
#include <vector>

#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/master/CampaignMasters.h"
#include "game/ui/UIFade.h"

// The root of the home scene, on the object "MyPageMain". Behind its curtain it brings the player's data up
// to date; then come the guide, the notices, and the menu that another scene may have asked for.
class MyPageMain : public Component {
 public:
  Ref<Button> TransitionButton;  // to the map
  Ref<Orvane::UIFade> m_fadeObject;
  FIELDS(TransitionButton, m_fadeObject)

  void onClickTransitionButton();
  // Campaigns with a scenario that every player sees once.
  static std::vector<const Orvane::MasterCampaignInfo*> checkEventTutorial();
  void operations(Operations& list) override { OPERATION(onClickTransitionButton) }

 protected:
  void started() override;

 private:
  Step<> Initialize();
  Step<bool> LoadUser();
  Step<> MypageEvent();
  Step<> retryBattle();
  Step<> onInitEvent();
  Step<> onUpdateBadge();
  void fadeIn();
  void onWait();
  void openFirstMenu();

  bool m_bFadeIn = false, m_bRetryBattle = false, m_bInitInfomation = false, m_bUIJump = false,
       leaving_ = false;
};
