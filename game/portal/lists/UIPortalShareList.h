#pragma once
#include "game/net/api/PortalData2.h"
#include "game/ui/widgets/UIListViewBase.h"

namespace Orvane {

// Two lists: the portals that friends have shared with the player, and those that the player has visited this
// way.
class UIPortalShareList : public ListView {
 public:
  enum class InitTab { SHARE, HISTORY };
  static inline InitTab initTab = InitTab::SHARE;  // applies only to the next opening

  Ref<Text> m_portalCount;
  FIELDS_OF(ListView, m_portalCount)

  void show(std::vector<Net::Api::PortalData2::PortalShareDetailInfo> shares,
            std::vector<Net::Api::PortalData2::PortalVisitedDetailInfo> history);
  void OnViewChange(bool left) override;
  void OnBackButtonClick() override;

 private:
  Step<> Initialize() override;
  void changeTab(bool left);

  std::size_t shareCount_ = 0, historyCount_ = 0;
};

}  // namespace Orvane
