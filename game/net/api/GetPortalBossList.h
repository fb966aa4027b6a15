/*
 * Fetches the running and finished boss fights and accepts them only as a whole. The inherited
 * read() fills both lists by name, then the override checks each entry.
 */
#pragma once
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane::Net::Api {

struct GetPortalBossListResponse : OrvApiBase::APIResponseBase {
  std::vector<PortalBattleData::PortalBossDetail> battle_bosslist, finish_bosslist;
  FIELDS(battle_bosslist, finish_bosslist)
};

// The boss fights that the player can join, and those in which the player took part.
class GetPortalBossList : public ApiCall<GetPortalBossListResponse> {
 public:
  explicit GetPortalBossList(ApiCallback done)
      : ApiCall(OrvApiInfo::getPortalBossList, SuccessBy::codeAndReading, std::move(done)) {}

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    // An id of 0 counts as missing. One such fight in either list throws, so OnRead() leaves
    // success false for the whole call.
    for (const auto* list : {&response.battle_bosslist, &response.finish_bosslist})
      for (const auto& [info, stat] : *list)
        if (info.portal_info.portal_id == 0 || stat.portal_boss_id == 0)
          throw engine::JsonError("a fight without its portal or its state");
  }
};

}  // namespace Orvane::Net::Api
