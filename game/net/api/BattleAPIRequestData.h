#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/Fields.h"
#include "engine/fields/OrderedMap.h"

namespace Orvane::Net::Api {

// The report that the game sends to the server at the end of a battle.
struct BattleAPIRequestData {
  struct BattleInfo {
    int city_id = 0;
    double latitude = 0, longitude = 0;
    int platoon_group = 0;
    std::int64_t start_time = 0, end_time = 0;  // Unix seconds
    int battle_type = 0;                        // 1 on the map, 2 against a rare monster, 100 in a nest
    int deck_no = 0;
    int deck_power = 0;
    std::int64_t battle_time = 0;
    std::optional<std::vector<std::string>> enemy_id;  // only for battles on the map
    engine::OrderedMap<std::string, int> used_items;
    int tap_coins = 0, bonus_coins = 0;
    FIELDS(city_id, latitude, longitude, platoon_group, start_time, end_time, battle_type, deck_no,
           deck_power, battle_time, enemy_id, used_items, tap_coins, bonus_coins)
  };

  struct BattleStats {
    int tap_count = 0, askill_count = 0, max_damage = 0;
    FIELDS(tap_count, askill_count, max_damage)
  };
};

}  // namespace Orvane::Net::Api
