#pragma once
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/GachaData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct DrawGachaResponse : OrvApiBase::APIResponseBase {
  std::vector<UserData::UserMonster> get_monsters;
  std::optional<GachaInfo> gachaInfo;  // the offer to draw again
  GachaData::GachaBoxInfo gacha_box_info;
  std::vector<UserData::UserItems> get_items;  // a bonus; for a box gacha, all its prizes, including monsters
  std::optional<PlayerDataUpdatedInfo> updated_info;
  FIELDS_AS("get_monsters, gacha_info, gacha_box_info, get_items, updated_info", get_monsters, gachaInfo,
            gacha_box_info, get_items, updated_info)
};

class DrawGacha : public ApiCall<DrawGachaResponse> {
 public:
  DrawGacha(ApiCallback done, int gacha_id, int play_count)
      : ApiCall(OrvApiInfo::drawGacha, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(gacha_id);
    SetRequestParameter(Json().set("play_count", play_count));
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    if (response.gachaInfo && response.gachaInfo->category == GachaData::box)
      response.gachaInfo = response.gacha_box_info.gacha_info;
  }
};

}  // namespace Orvane::Net::Api
