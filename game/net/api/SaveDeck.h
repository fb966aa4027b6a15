#pragma once
#include "game/net/api/LoadDeck.h"

namespace Orvane::Net::Api {

// Saves all teams; the response holds them as the server has stored them.
class SaveDeck : public ApiCall<LoadDeckResponse> {
 public:
  SaveDeck(ApiCallback done, const UserGameInfo& user)
      : ApiCall(OrvApiInfo::saveDeck, SuccessBy::reading, std::move(done)) {
    SetRequestParameter(Json()
                            .set("decks", engine::toJson(UserData::getUserDecks(user)))
                            .set("selected_decks", engine::toJson(UserData::getUserSelectedDecks(user))));
  }
};

}  // namespace Orvane::Net::Api
