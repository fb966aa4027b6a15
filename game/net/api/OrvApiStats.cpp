/*
 * Keeps the session's ids and token in static fields that open() replaces together; clear() goes
 * the same way with empty values, and neither touches play_start.
 */
#include "game/net/api/OrvApiStats.h"

#include "engine/platform/Clock.h"
#include "game/net/api/SendLog.h"

namespace Orvane::Net::Api {

void OrvApiStats::open(std::int64_t user, const std::string& secret,
                       const std::vector<std::string>& encoded) {
  userid = user;
  token = secret;
  encoded_user_id = encoded;
}

std::string OrvApiStats::getEncodedUserID(std::size_t index) {
  // An index equal to the size is already out of range and gives an empty string.
  return userid == 0 || index >= encoded_user_id.size() ? std::string() : encoded_user_id[index];
}

std::int64_t OrvApiStats::playTime() {
  if (!isLoggedIn()) return 0;
  if (play_start == -1) ActionLog::Send("RESUME");
  return engine::Clock::now() / 1000 - play_start;
}

}  // namespace Orvane::Net::Api
