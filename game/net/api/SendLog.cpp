#include "game/net/api/SendLog.h"

#include "engine/platform/Clock.h"
#include "game/net/api/OrvApiStats.h"

namespace Orvane::Net::Api {

void ActionLog::Send(const std::string& message, const SendLog::Text& info1, const SendLog::Text& info2) {
  if (message == "RESUME") OrvApiStats::play_start = engine::Clock::now() / 1000;
  if (OrvApiStats::isLoggedIn()) send<SendLog>("action", message, info1, info2);
  // After the log, which still needs the time in play.
  if (message == "SUSPEND") OrvApiStats::play_start = -1;
}

}  // namespace Orvane::Net::Api
