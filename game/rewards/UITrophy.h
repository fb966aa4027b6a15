#pragma once
#include "game/rewards/AchieveListManager.h"
#include "game/ui/widgets/Tabs.h"

// The trophy screen. Opening it makes the server update the trophies and send their rewards to the present
// box. New trophies are celebrated before the lists accept touches.
class UITrophy : public Component {
 public:
  Ref<Button> m_tabNoAcheved, m_tabAcheved, m_allReceive, m_showTraphyCount;
  Ref<AchieveListManager> m_achieveListManager;
  Ref<TabSwitch> m_tabController;
  Ref<AchieveTypeSwitch> m_typeController;
  Ref<Object> m_badge;  // on the tab of the earned trophies
  FIELDS(m_tabNoAcheved, m_tabAcheved, m_allReceive, m_showTraphyCount, m_achieveListManager, m_tabController,
         m_typeController, m_badge)

  // When set before the first frame, this status is shown instead of loading one.
  AchieveListManager::Status response_trophy;

 protected:
  void started() override;

 private:
  Step<> Init();
  Step<bool> GetTrophyList();
  void showTab(bool achieved);
  Step<> receiveAll();
  Step<> ShowGetTrophyList();
  CanvasGroup& cg() const { return object().get<CanvasGroup>(); }
};
