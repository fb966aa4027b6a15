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
    // is_new: first of its kind in the monster book; eaten: became experience of a monster that the player
    // already had; via_present: sent to the present box.
    bool is_new = false, eaten = false, via_present = false, sold = false;
    MonsterData::SoldResult soldInfo;
    MonsterData::GetExp composedInfo;
    FIELDS(reward, reward_count, is_new, eaten, via_present, sold, soldInfo, composedInfo)
  };

  // Reads the rewards below `key` and completes them from the master tables. Empty when they are missing or
  // can't be read.
  static std::vector<RewardItem> getRewardItemList(const OrvApiBase::BaseResponse& reply,
                                                   std::string_view key);
  static RewardItem checkRewardItem(RewardItem item);
};

}  // namespace Orvane::Net::Api
