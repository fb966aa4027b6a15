/*
 * Keeps one session id with the time at which it lapses, both under one mutex so that they always
 * change together.
 */
#include "game/net/http/OrvHttpSession.h"

#include <mutex>

#include "engine/platform/Clock.h"
#include "game/base/OrvHttpSettings.h"

namespace Orvane::Net {
namespace {

std::mutex mutex;
std::string session;
std::int64_t expiry = 0;  // device time in milliseconds

}  // namespace

void OrvHttpSession::setSessionId(std::string id) {
  const std::lock_guard lock(mutex);
  session = std::move(id);
  expiry = engine::Clock::now() + OrvHttpSettings::sessionValidTerm * 1000;
}

std::string OrvHttpSession::getSessionId() {
  const std::lock_guard lock(mutex);
  // A lapsed id is cleared on reading; no timer does it.
  if (engine::Clock::now() >= expiry) session.clear();
  return session;
}

}  // namespace Orvane::Net
