#pragma once
#include "game/data/player/MonsterData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct MonsterSellResponse : OrvApiBase::APIResponseBase {
  std::vector<std::string> sold_monsters;
  MonsterData::SoldResult sold_results;
  FIELDS_AS("sold_monsters, sold_info", sold_monsters, sold_results)
};

// Sells monsters by their ids: either all of them or none.
class MonsterSell : public ApiCall<MonsterSellResponse> {
 public:
  static constexpr std::size_t most = 99;  // the server's limit for one call

  MonsterSell(ApiCallback done, const std::vector<std::string>& sell_monster_uuids)
      : ApiCall(OrvApiInfo::sellMonster, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("sell");
    SetRequestParameter(Json().set("sell_monster_uuids", engine::toJson(sell_monster_uuids)));
  }
};

}  // namespace Orvane::Net::Api
