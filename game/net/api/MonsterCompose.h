/*
 * Sends the items to feed to a monster and converts the reply into the game's own types. The
 * response declares no FIELDS, so read() takes its members one by one.
 */
#pragma once
#include "game/data/player/MonsterData.h"
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct MonsterComposeResponse : OrvApiBase::APIResponseBase {
  MonsterData::GetExp get_exp;
  std::shared_ptr<MonsterInfo> monster;    // after the change
  std::vector<UserItemInfo::Stack> items;  // everything the player has now
};

// Feeds items (`use_items`: count by item id) to one of the player's monsters.
class MonsterCompose : public ApiCall<MonsterComposeResponse> {
 public:
  MonsterCompose(ApiCallback done, const std::string& target_monster,
                 const engine::OrderedMap<std::string, int>& use_items)
      : ApiCall(OrvApiInfo::composeMonster, SuccessBy::codeAndReading, std::move(done)) {
    // Selling posts to the same path, "monsters"; this part tells the two apart.
    addURIParameter("compose");
    SetRequestParameter(
        Json().set("target_monster", target_monster).set("use_items", engine::toJson(use_items)));
  }

 private:
  void read(const BaseResponse& reply) override {
    response.get_exp = reply.getResponseNotNull<MonsterData::GetExp>("get_exp");
    const auto sent = reply.getResponseNotNull<UserData::UserMonster>("monster");
    // The converter takes a list and gives a dictionary by uuid, so the single monster goes in as
    // a list of one and is picked out by its own uuid.
    response.monster = UserData::convertMonsterInfoFromAPI({sent}).monsterDic.at(sent.monster_uuid);
    // A reply without "items" gives an empty list, not an error.
    response.items =
        UserData::convertUserItemFromAPI(reply.getResponseNotNull<std::vector<UserData::UserItems>>("items"));
  }
};

}  // namespace Orvane::Net::Api
