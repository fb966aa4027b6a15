#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "game/data/CommonEventInfo.h"
#include "game/net/api/CheckServerStatus.h"

// Asks the server whether the game can be played: not during maintenance or after its close, not with a
// stopped account, not with an outdated version.
class ServerEventManager {
 public:
  struct EventServerData {
    bool isServerError = false;
    bool isNeedGameReset = false;                                          // the game can't be played …
    Orvane::CommonEventInfo::Flags Flag = Orvane::CommonEventInfo::fNone;  // … because of this event
    std::int64_t Value = 0;
    std::string Info;
  };
  using onServerEventUpdate = std::function<void(const EventServerData&)>;
  using Response = Orvane::Net::Api::CheckServerStatus::Response;

  // Returns false, and never calls `update`, while the previous request is still running.
  static bool Request(onServerEventUpdate update);
  static bool isProcessing();
  static const EventServerData& currentResetReason();
  static const Response* response();  // of the last request; null before the first
};
