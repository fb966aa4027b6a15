/*
 * Loads the player's whole state in one large reply. read() fills the response on the HTTP thread,
 * and onCompleteCallback() then passes the feature bits to the application before the caller hears
 * of the result.
 */
#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct LoadUserResponse : OrvApiBase::APIResponseBase {
  UserData::UserInfoData user_info;
  UserData::UserProfilData profil;
  UserData::CurrencyInfo currency;
  std::vector<UserData::UserMonster> monsters;
  std::vector<UserData::UserDeck> decks;
  UserData::UserSelectedDecks selected_decks;
  UserMonsterBookInfo user_monster_book;
  std::vector<UserData::UserItems> items;
  // Not among the fields below, because the ids arrive as strings; read() converts them.
  std::vector<std::int64_t> trophy;
  UserData::NestRecords nest_my_record;
  std::int64_t client_functions = 0;  // features that are switched on, as bits
  // Names and members pair up by position, so "books" fills user_monster_book. Keep both lists in
  // the same order.
  FIELDS_AS(
      "user_info, profil, currency, monsters, decks, selected_decks, books, items, nest_my_record,"
      "client_functions",
      user_info, profil, currency, monsters, decks, selected_decks, user_monster_book, items, nest_my_record,
      client_functions)
};

// Everything that the server keeps for the player.
class LoadUser : public ApiCall<LoadUserResponse> {
 public:
  explicit LoadUser(ApiCallback done)
      : ApiCall(OrvApiInfo::loadUser, SuccessBy::codeAndReading, std::move(done)) {}

 private:
  void read(const BaseResponse& reply) override;
  void onCompleteCallback() override {
    // The cast keeps the bits as they are: -1 would switch on all 64.
    if (response.success && OrvApiHost::setFunctionFlags)
      OrvApiHost::setFunctionFlags(static_cast<std::uint64_t>(response.client_functions));
    report();
  }
};

}  // namespace Orvane::Net::Api
