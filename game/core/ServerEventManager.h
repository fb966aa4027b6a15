#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "game/data/CommonEventInfo.h"
#include "game/net/api/CheckServerStatus.h"

// Asks the server before play whether it may be played: not while it is down or closed, not with a stopped
// account, not with an old version of the game.
class ServerEventManager {
 public:
  struct EventServerData {
    bool isServerError = false;
    bool isNeedGameReset = false;                                          // the game can't be played
    Orvane::CommonEventInfo::Flags Flag = Orvane::CommonEventInfo::fNone;  // … because of this event
    std::int64_t Value = 0;
    std::string Info;
  };
  using onServerEventUpdate = std::function<void(const EventServerData&)>;
  using Response = Orvane::Net::Api::CheckServerStatus::Response;

  // False while the question before is still open: then `update` is not called.
  static bool Request(onServerEventUpdate update);
  static bool isProcessing();
  static const EventServerData& currentResetReason();
  static const Response* response();  // of the last question; null before the first
};
