/*
 * Asks a portal's generator for a prize and reads both the prize and the player's resulting state.
 * The reading has two steps: ApiCall::read comes first, then get_items is converted separately
 * from the server's item form into stacks.
 */
#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct RuzarovodeGenerateItemResponse : OrvApiBase::APIResponseBase {
  std::vector<UserItemInfo::Stack> get_items;
  std::vector<UserData::UserMonster> get_monsters;
  int monp_before = 0, monp_after = 0;
  // All that the player has afterwards.
  UserData::UserInfoData user_info;
  UserData::CurrencyInfo currency;
  std::vector<UserData::UserMonster> monsters;
  UserMonsterBookInfo user_monster_book;
  std::vector<UserData::UserItems> items;
  // Names and members pair up by position: the seventh name, "books", belongs to
  // user_monster_book. Change both lists together and in the same order. get_items is absent
  // because read() fills it.
  FIELDS_AS("get_monsters, monp_before, monp_after, user_info, currency, monsters, books, items",
            get_monsters, monp_before, monp_after, user_info, currency, monsters, user_monster_book, items)
};

// Turns monster points into one prize at a portal's generator.
class RuzarovodeGenerateItem : public ApiCall<RuzarovodeGenerateItemResponse> {
 public:
  RuzarovodeGenerateItem(ApiCallback done, std::int64_t portal_id)
      : ApiCall(OrvApiInfo::RuzarovodeGenerateItem, SuccessBy::codeAndReading, std::move(done)) {
    addURIParameter(portal_id);
    addURIParameter("generate_item");
  }

 private:
  void read(const BaseResponse& reply) override {
    ApiCall::read(reply);
    response.get_items = UserData::convertUserItemFromAPI(
        reply.getResponseNotNull<std::vector<UserData::UserItems>>("get_items"));
  }
};

}  // namespace Orvane::Net::Api
