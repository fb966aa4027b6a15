#pragma once
#include "game/net/api/BeforeAfter.h"
#include "game/net/api/RewardData.h"

namespace Orvane::Net::Api {

// What the player gets from the server for a battle on the map or in a nest.
struct BattleAPIRespponseData {
  struct BattleResponseInfo {
    int new_monster_level = 0;
    int battle_coin = 0;
    BeforeAfter player_exp, player_level, have_coin;
    std::vector<MonsterData::GetExp> monsters_exp;
    std::vector<RewardData::RewardItem> reward_items;
    FIELDS(new_monster_level, battle_coin, player_exp, player_level, have_coin, monsters_exp, reward_items)
  };
};

}  // namespace Orvane::Net::Api
