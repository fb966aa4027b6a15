/*
 * Loads the player's monsters, decks and deck selection in one reply; readable data is enough for
 * success, whatever its errorcode says.
 */
#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct LoadDeckResponse : OrvApiBase::APIResponseBase {
  std::vector<UserData::UserMonster> monsters;
  std::vector<UserData::UserDeck> decks;
  UserData::UserSelectedDecks selected_decks;
  FIELDS(monsters, decks, selected_decks)
};

class LoadDeck : public ApiCall<LoadDeckResponse> {
 public:
  explicit LoadDeck(ApiCallback done) : ApiCall(OrvApiInfo::loadDeck, SuccessBy::reading, std::move(done)) {}
};

}  // namespace Orvane::Net::Api
