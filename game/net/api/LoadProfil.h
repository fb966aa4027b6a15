/*
 * Loads the player's profile data from the reply's "profil"; readable data is enough for success,
 * whatever its errorcode says.
 */
#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct LoadProfilResponse : OrvApiBase::APIResponseBase {
  UserData::UserProfilData profil;
  FIELDS(profil)
};

class LoadProfil : public ApiCall<LoadProfilResponse> {
 public:
  explicit LoadProfil(ApiCallback done)
      : ApiCall(OrvApiInfo::loadProfil, SuccessBy::reading, std::move(done)) {}
};

}  // namespace Orvane::Net::Api
