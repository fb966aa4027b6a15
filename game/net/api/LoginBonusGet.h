#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct BonusData {
  // One day of one login bonus. Its items are sent to the present box.
  struct LoginBonusData {
    int loginbonus_id = 0, bonus_count = 0;
    std::vector<UserData::UserItems> received_items_tmp;  // as received; converted into `received_items`
    std::vector<UserItemInfo::Stack> received_items;
    std::vector<UserData::UserMonster> received_monsters;
    FIELDS(loginbonus_id, bonus_count, received_items_tmp, received_monsters)
  };
};

struct LoginBonusGetResponse : OrvApiBase::APIResponseBase {
  std::vector<BonusData::LoginBonusData> loginBonus;  // filled only by the first call of a day
  FIELDS_AS("LoginBonus", loginBonus)
};

class LoginBonusGet : public ApiCall<LoginBonusGetResponse> {
 public:
  explicit LoginBonusGet(ApiCallback done)
      : ApiCall(OrvApiInfo::getLoginBonus, SuccessBy::codeAndReading, std::move(done)) {}

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    for (BonusData::LoginBonusData& bonus : response.loginBonus)
      bonus.received_items = UserData::convertUserItemFromAPI(std::exchange(bonus.received_items_tmp, {}));
  }
};

}  // namespace Orvane::Net::Api
