#pragma once
#include "game/data/player/UserData.h"

namespace Orvane::Net::Api {

// What a call changed of the player's data. Screens apply it once the call has ended.
struct PlayerDataUpdatedInfo {
  std::optional<std::vector<UserData::UserMonster>> updated_monsters, deleted_monsters;
  std::optional<std::vector<UserData::UserDeck>> updated_decks;  // all teams
  std::optional<std::vector<MonsterBook>> updated_book;
  std::optional<std::vector<UserData::UserItems>> updated_items;
  std::optional<UserData::UserInfoData> updated_userdata;
  std::optional<UserData::CurrencyInfo> updated_currency;
  std::optional<UserData::NestRecords>
      nest_my_record;  // no part of the delta: the calls that have it put it here
  FIELDS(updated_monsters, deleted_monsters, updated_decks, updated_book, updated_items, updated_userdata,
         updated_currency)

  void apply() const;  // to GameManager's player
};

}  // namespace Orvane::Net::Api
