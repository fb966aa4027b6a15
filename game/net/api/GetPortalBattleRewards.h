#pragma once
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/BeforeAfter.h"
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/RewardData.h"

namespace Orvane::Net::Api {

struct GetPortalBattleRewardsResponse : OrvApiBase::APIResponseBase {
  std::vector<RewardData::RewardItem> reward_finder, reward_attack, reward_drop;
  BeforeAfter portal_access_level_exp, portal_access_level;
  PlayerDataUpdatedInfo updated;
  FIELDS(portal_access_level_exp, portal_access_level, updated)

  bool hasRewards() const { return !reward_finder.empty() || !reward_attack.empty() || !reward_drop.empty(); }
};

// Collects the player's rewards for a boss fight; id 0 collects all that are waiting.
class GetPortalBattleRewards : public ApiCall<GetPortalBattleRewardsResponse> {
 public:
  GetPortalBattleRewards(ApiCallback done, std::int64_t portalbossid)
      : ApiCall(OrvApiInfo::getPortalBattleRewards, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(portalbossid);
    addURIParameter("rewards");
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    response.reward_finder = RewardData::getRewardItemList(reply, "reward_finder");
    response.reward_attack = RewardData::getRewardItemList(reply, "reward_attack");
    response.reward_drop = RewardData::getRewardItemList(reply, "reward_drop");
  }
};

}  // namespace Orvane::Net::Api
