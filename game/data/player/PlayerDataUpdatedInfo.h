#pragma once
#include "game/data/player/UserData.h"

namespace Orvane::Net::Api {

// The changes that a server call made to the player's data. Screens apply them when the call has ended.
struct PlayerDataUpdatedInfo {
  std::optional<std::vector<UserData::UserMonster>> updated_monsters, deleted_monsters;
  std::optional<std::vector<UserData::UserDeck>> updated_decks;  // all teams
  std::optional<std::vector<MonsterBook>> updated_book;
  std::optional<std::vector<UserData::UserItems>> updated_items;
  std::optional<UserData::UserInfoData> updated_userdata;
  std::optional<UserData::CurrencyInfo> updated_currency;
  // Not read from the reply's list of changes: calls that return nest records set it themselves.
  std::optional<UserData::NestRecords> nest_my_record;
  FIELDS(updated_monsters, deleted_monsters, updated_decks, updated_book, updated_items, updated_userdata,
         updated_currency)

  void apply() const;  // changes the game's player data
};

}  // namespace Orvane::Net::Api
