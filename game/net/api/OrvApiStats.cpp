#include "game/net/api/OrvApiStats.h"

#include "engine/platform/Clock.h"
#include "game/net/api/SendLog.h"

namespace Orvane::Net::Api {

void OrvApiStats::clear() {
  token.clear();
  userid = 0;
  encoded_user_id.clear();
}

std::string OrvApiStats::encodedUserIDforOfferWall() {
  return userid == 0 || encoded_user_id.empty() ? std::string() : encoded_user_id.front();
}

std::int64_t OrvApiStats::playTime() {
  if (!isLoggedIn()) return 0;
  if (play_start == -1) ActionLog::Send("RESUME");
  return engine::Clock::now() / 1000 - play_start;
}

}  // namespace Orvane::Net::Api
