/*
 * Sends the player's monster book as JSON under the key user_monster_book; the reply is held in a
 * LoadBookResponse.
 */
#pragma once
#include "game/data/player/UserGameInfo.h"
#include "game/net/api/LoadBook.h"

namespace Orvane::Net::Api {

class SaveBook : public ApiCall<LoadBookResponse> {
 public:
  SaveBook(ApiCallback done, const UserGameInfo& user)
      : ApiCall(OrvApiInfo::saveBook, SuccessBy::reading, std::move(done)) {
    SetRequestParameter(Json().set("user_monster_book", engine::toJson(user.userMonsterBookInfo)));
  }
};

}  // namespace Orvane::Net::Api
