#pragma once
#include <string>
#include <vector>

#include "game/data/Enums.h"
#include "game/data/player/UserData.h"
#include "game/net/api/BeforeAfter.h"
#include "game/net/api/RewardData.h"

namespace Orvane {

// All data of the result screen. On the server everything is already stored.
struct ResultViewState {
  using BeforeAfter = Net::Api::BeforeAfter;
  using Rewards = std::vector<Net::Api::RewardData::RewardItem>;

  struct PlayerParam {
    int coinGet = 0;
    BeforeAfter exp, rank;  // experience within the rank
  };
  struct AccessParam {
    BeforeAfter exp, level;
  };
  struct RewardParam {
    Rewards rewardDrop{}, rewardFinder{}, rewardAttack{};
  };

  BATTLEMODE mode = BATTLEMODE::MAPBATTLE;
  RewardParam rewardParam;

  // On the map and in a nest.
  PlayerParam playerParam;
  std::vector<Net::Api::MonsterData::GetExp> monsterParams;  // no entry for a member that gained nothing
  bool newRecord = false;

  // Against a portal boss.
  AccessParam accessParam;
  std::vector<Net::Api::UserData::UserProfilData> helpers;
  int bossType = -1;
  bool findMyself = false;
};

}  // namespace Orvane
