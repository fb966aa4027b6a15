#include "game/net/api/SendLog.h"

#include "engine/platform/Clock.h"
#include "game/net/api/OrvApiStats.h"

namespace Orvane::Net::Api {

void ActionLog::Send(const std::string& message, const SendLog::Text& info1, const SendLog::Text& info2) {
  if (message == "RESUME") OrvApiStats::play_start = engine::Clock::now() / 1000;
  if (OrvApiStats::isLoggedIn()) send<SendLog>("action", message, info1, info2);
  if (message == "SUSPEND") OrvApiStats::play_start = -1;  // that log still carries the time in play
}

}  // namespace Orvane::Net::Api
