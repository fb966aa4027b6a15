#pragma once
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/BattleAPIRequestData.h"
#include "game/net/api/BattleAPIRespponseData.h"

namespace Orvane::Net::Api {

struct FinishMonstersNestResponse : OrvApiBase::APIResponseBase {
  bool is_new_record = false;
  BattleAPIRespponseData::BattleResponseInfo battle_response;
  std::optional<PlayerDataUpdatedInfo> updated;  // always present after a success; includes the nest records
  FIELDS(is_new_record, battle_response, updated)
};

class FinishMonstersNest : public ApiCall<FinishMonstersNestResponse> {
 public:
  FinishMonstersNest(ApiCallback done, int timelimit, int difficulty, int defeated_enemies, bool is_cleared,
                     const BattleAPIRequestData::BattleInfo& battle_info,
                     const BattleAPIRequestData::BattleStats& battle_stats)
      : ApiCall(OrvApiInfo::v101_FinishMonstersNest, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter("finish");
    SetRequestParameter(Json()
                            .set("timelimit", timelimit)
                            .set("difficulty", difficulty)
                            .set("defeated_enemies", defeated_enemies)
                            .set("is_cleared", is_cleared)
                            .set("battle_info", engine::toJson(battle_info))
                            .set("battle_stats", engine::toJson(battle_stats)));
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    response.updated.value().nest_my_record =
        UserData::GetMonstersNestRecord(reply.getResponseNotNull<UserData::NestRecords>("my_record_tmp"));
  }
};

}  // namespace Orvane::Net::Api
