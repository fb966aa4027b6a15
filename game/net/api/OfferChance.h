#pragma once
#include "game/data/player/MonsterData.h"
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

// The state of an offer to a defeated enemy. Each of scout time's three calls fills a part of the fields.
struct OfferResponse : OrvApiBase::APIResponseBase {
  int result = 0;  // of an offer: 1 the enemy joins, 0 it refuses, -1 it has run away
  float pickup_rate = 0, pickup_rank_bonus = 0, escape_rate = 0;  // per cent; 0 when the enemy has joined
  std::optional<MonsterData::PickupMonster> pickup_info;          // only when the enemy has joined
  PlayerDataUpdatedInfo updated_info;
  std::string enemy_id;  // enemy_id, chance and used_items are filled only by GetOfferChanceResult
  int chance = 0;
  std::vector<int> used_items;
  FIELDS_AS(
      "result, pickup_rate, pirckup_rank_bonus, escape_rate, pickup_monster, updated_info, enemy_id, chance, "
      "used_items",
      result, pickup_rate, pickup_rank_bonus, escape_rate, pickup_info, updated_info, enemy_id, chance,
      used_items)
};

// Starts scout time. For an enemy that is not friendly, this costs a diamond.
class StartOfferChance : public ApiCall<OfferResponse> {
 public:
  StartOfferChance(ApiCallback done, const std::string& offer_enemy_id)
      : ApiCall(OrvApiInfo::v101_startOfferEnemy, SuccessBy::codeAndReading, std::move(done)) {
    SetRequestParameter(Json().set("offer_enemy_id", offer_enemy_id));
  }
};

// Offers gifts to the enemy (`bait_items`: count by item id).
class OfferChance : public ApiCall<OfferResponse> {
 public:
  OfferChance(ApiCallback done, const engine::OrderedMap<std::string, int>& bait_items)
      : ApiCall(OrvApiInfo::v101_OfferEnemy, SuccessBy::codeAndReading, std::move(done)) {
    SetRequestParameter(Json().set("bait_items", engine::toJson(bait_items)));
  }
};

// What became of the last offer, for a game that was closed before it saw the answer.
class GetOfferChanceResult : public ApiCall<OfferResponse> {
 public:
  explicit GetOfferChanceResult(ApiCallback done)
      : ApiCall(OrvApiInfo::v101_OfferResult, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("result");
  }
};

}  // namespace Orvane::Net::Api
