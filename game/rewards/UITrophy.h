#pragma once
#include "game/rewards/AchieveListManager.h"
#include "game/ui/widgets/Tabs.h"

// The trophy screen. Opening it has the server bring the trophies up to date and send their rewards to the
// present box; what is new is celebrated before the lists answer.
class UITrophy : public Component {
 public:
  Ref<Button> m_tabNoAcheved, m_tabAcheved, m_allReceive, m_showTraphyCount;
  Ref<AchieveListManager> m_achieveListManager;
  Ref<TabSwitch> m_tabController;
  Ref<AchieveTypeSwitch> m_typeController;
  Ref<Object> m_badge;  // on the tab of the achieved ones
  FIELDS(m_tabNoAcheved, m_tabAcheved, m_allReceive, m_showTraphyCount, m_achieveListManager, m_tabController,
         m_typeController, m_badge)

  // Set before its first frame, it is shown in place of the server's.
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
