/*
 * Loads the player's monster book from the reply's "books"; readable data is enough for success,
 * whatever its errorcode says.
 */
#pragma once
#include "game/data/player/UserMonsterInfo.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct LoadBookResponse : OrvApiBase::APIResponseBase {
  UserMonsterBookInfo user_monster_book;
  FIELDS_AS("books", user_monster_book)
};

class LoadBook : public ApiCall<LoadBookResponse> {
 public:
  explicit LoadBook(ApiCallback done) : ApiCall(OrvApiInfo::loadBook, SuccessBy::reading, std::move(done)) {}
};

}  // namespace Orvane::Net::Api
