#pragma once
#include <string>

#include "engine/fields/Fields.h"

namespace Orvane::Net::Api {

// What happened to monsters that the player got in draws and battles, or strengthened.
struct MonsterData {
  // Experience that a monster gained: by strengthening, or because the player got another one of its kind.
  struct GetExp {
    std::string monster_id, monster_uuid;
    int exp_get = 0, exp_before = 0, exp_after = 0;
    int level_before = 0, level_after = 0;
    int askill_exp_get = 0, askill_exp_before = 0, askill_exp_after = 0;
    int askill_level_before = 0, askill_level_after = 0;
    FIELDS(monster_id, monster_uuid, exp_get, exp_before, exp_after, level_before, level_after,
           askill_exp_get, askill_exp_before, askill_exp_after, askill_level_before, askill_level_after)
  };

  // Coins and medals from an automatic sale.
  struct SoldResult {
    int money_get = 0, money_before = 0, money_after = 0;
    int medal_get = 0, medal_before = 0, medal_after = 0;
    FIELDS(money_get, money_before, money_after, medal_get, medal_before, medal_after)
  };

  struct PickupMonster {
    std::string enemy_id, monster_id, monster_uuid;
    int monster_level = 0;
    bool is_new = false, eaten = false, via_present = false, sold = false;
    SoldResult soldInfo;
    GetExp composedInfo;
    FIELDS(enemy_id, monster_id, monster_uuid, monster_level, is_new, eaten, via_present, sold, soldInfo,
           composedInfo)
  };
};

}  // namespace Orvane::Net::Api
