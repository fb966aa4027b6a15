#pragma once
#include "game/net/api/GetPortalBattleRewards.h"
#include "game/net/api/GetPortalBossList.h"
#include "game/ui/widgets/UIListViewBase.h"

namespace Orvane {

class BossRow;

// The fights that are open to the player on the left, those that have ended on the right. The first look at
// the right list shows the rewards that were still waiting.
class FightList : public ListView {
 public:
  using Detail = Net::Api::PortalBattleData::PortalBossDetail;

  Ref<Object> m_badge;  // on the right tab
  FIELDS_OF(ListView, m_badge)

  void show(const Net::Api::GetPortalBossListResponse& fights);
  void OnViewChange(bool left) override;
  void OnBackButtonClick() override;

  // What its rows say: the time that is left and whether it is over, how long ago a fight ended, and what only
  // this list tells.
  virtual bool isOver(std::int64_t secondsLeft) const = 0;
  virtual std::string timeLeft(std::int64_t seconds) const = 0;
  virtual std::string ago(std::int64_t seconds) const;
  virtual void describe(BossRow& row, const Detail& fight) const = 0;

 protected:
  Step<> Initialize() override;

 private:
  Step<> takeRewards();
};

// What fights have brought while the player was away.
struct PortalBossBonus {
  static void Create(const Net::Api::GetPortalBattleRewardsResponse& response);
};

}  // namespace Orvane
