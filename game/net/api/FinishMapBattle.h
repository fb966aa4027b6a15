#pragma once
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/BattleAPIRequestData.h"
#include "game/net/api/BattleAPIRespponseData.h"

namespace Orvane::Net::Api {

struct FinishMapBattleResponse : OrvApiBase::APIResponseBase {
  BattleAPIRespponseData::BattleResponseInfo battle_response_info;
  PlayerDataUpdatedInfo updated_info;
  FIELDS(battle_response_info, updated_info)
};

class FinishMapBattle : public ApiCall<FinishMapBattleResponse> {
 public:
  FinishMapBattle(ApiCallback done, bool win_or_loose, const BattleAPIRequestData::BattleInfo& battle_info,
                  const BattleAPIRequestData::BattleStats& battle_stats)
      : ApiCall(OrvApiInfo::v101_FinishMapBattle, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("finish");
    SetRequestParameter(Json()
                            .set("win_or_loose", win_or_loose)
                            .set("battle_info", engine::toJson(battle_info))
                            .set("battle_stats", engine::toJson(battle_stats)));
  }
};

}  // namespace Orvane::Net::Api
