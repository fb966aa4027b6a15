#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace Orvane::Net::Api {

// The session with the game server.
struct OrvApiStats {
  // Secret: sent in one header, never logged or shown. Empty without a session.
  static inline std::string token;
  static inline std::int64_t userid = 0;
  static inline std::vector<std::string> encoded_user_id;
  static inline std::int64_t play_start = -1;  // device time in Unix seconds; -1 while the game is paused

  static void open(std::int64_t user, const std::string& secret, const std::vector<std::string>& encoded);
  static void clear() { open(0, {}, {}); }
  static bool isLoggedIn() { return !token.empty() && userid > 0; }
  // The player's id as outsiders may know it, in several forms; empty when nobody is logged in.
  static std::string getEncodedUserID(std::size_t index);
  static std::string encodedUserIDforOfferWall() { return getEncodedUserID(0); }
  // Seconds in play. Starts the count, and logs "RESUME", when it is not running yet.
  static std::int64_t playTime();
};

}  // namespace Orvane::Net::Api
