#pragma once
#include "game/net/api/GetPortalBattleRewards.h"
#include "game/net/api/GetPortalBossList.h"
#include "game/ui/widgets/UIListViewBase.h"

namespace Orvane {

class BossRow;

// Two lists: on the left the fights that the player can join, on the right those that have ended. Opening the
// right list the first time collects and shows the rewards that are waiting.
class FightList : public ListView {
 public:
  using Detail = Net::Api::PortalBattleData::PortalBossDetail;

  Ref<Object> m_badge;  // on the right tab
  FIELDS_OF(ListView, m_badge)

  void show(const Net::Api::GetPortalBossListResponse& fights);
  void OnViewChange(bool left) override;
  void OnBackButtonClick() override;

  // What the rows show: the time left and whether it is over, how long ago a fight ended, and details of this
  // list alone.
  virtual bool isOver(std::int64_t secondsLeft) const = 0;
  virtual std::string timeLeft(std::int64_t seconds) const = 0;
  virtual std::string ago(std::int64_t seconds) const;
  virtual void describe(BossRow& row, const Detail& fight) const = 0;

 protected:
  Step<> Initialize() override;

 private:
  Step<> takeRewards();
};

// A dialog with the rewards of fights that ended while the player was away.
struct PortalBossBonus {
  static void Create(const Net::Api::GetPortalBattleRewardsResponse& response);
};

}  // namespace Orvane
