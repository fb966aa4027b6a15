#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/data/master/GachaMasters.h"

namespace Orvane::Net::Api {

// Odds and boxes of the gachas. The fields have the names used in the replies.
struct GachaData {
  // The odds of one rarity and of each of its monsters, in thousandths of a percent of all draws.
  struct GachaRate {
    int rarity = 0;
    int rare_rate = 0;
    engine::OrderedMap<std::string, int> monster_rate;
    FIELDS(rarity, rare_rate, monster_rate)
  };
  using GachaRates = engine::OrderedMap<int, GachaRate>;  // by rarity

  enum class BoxType : int { world = 1, user };
  enum class BoxDischargeType : int { limited = 1, random };  // prizes in the order of the list, or at random

  struct GachaBoxItem {
    ITEMTYPE item_category = ITEMTYPE::NONE;
    std::string item_id;
    int item_num = 0;             // number of items in one prize
    int num = 0, remain_num = 0;  // prizes in the full box; prizes left
    FIELDS(item_category, item_id, item_num, num, remain_num)
  };

  // A group of prizes.
  struct GachaBoxDetail {
    std::string box_group_name;
    BoxDischargeType box_discharge_type = BoxDischargeType::random;
    int num = 0, remain_num = 0;
    std::vector<GachaBoxItem> discharge_items;
    FIELDS(box_group_name, box_discharge_type, num, remain_num, discharge_items)
  };

  struct GachaBoxInfo {
    std::optional<GachaInfo> gacha_info;  // missing when the reply holds no box
    BoxType box_type = BoxType::user;
    std::vector<GachaBoxDetail> items;
    int num = 0, remain_num = 0;
    FIELDS(gacha_info, box_type, items, num, remain_num)
  };

  // Values of GachaInfo::category: what the player pays with.
  enum Category { coin, diamond, ticket, box };
};

}  // namespace Orvane::Net::Api
