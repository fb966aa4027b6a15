#pragma once
#include "game/data/player/MonsterData.h"
#include "game/data/player/UserItemInfo.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

// What a call has given the player.
struct RewardData {
  struct RewardItem {
    UserItem reward;
    int reward_count = 0;
    // New to the book; given as experience to one that is there; sent to the presents; sold.
    bool is_new = false, eaten = false, via_present = false, sold = false;
    MonsterData::SoldResult soldInfo;
    MonsterData::GetExp composedInfo;
    FIELDS(reward, reward_count, is_new, eaten, via_present, sold, soldInfo, composedInfo)
  };

  // The rewards under a member of the reply, with names and items as the master tables have them. Empty when
  // they are missing or cannot be read.
  static std::vector<RewardItem> getRewardItemList(const OrvApiBase::BaseResponse& reply,
                                                   std::string_view key);
  static RewardItem checkRewardItem(RewardItem item);
};

}  // namespace Orvane::Net::Api
