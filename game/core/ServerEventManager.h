#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "game/net/CommonEventInfo.h"
#include "game/net/api/CheckServerStatus.h"

// Asks the server before play whether it may be played: not while it is down or closed, not with a stopped account,
// not with an old version of the game.
class ServerEventManager {
 public:
  struct EventServerData {
    bool isServerError = false;
    bool isNeedGameReset = false;                       // the game can't be played
    Orvane::CommonEventInfo::Flags Flag = Orvane::CommonEventInfo::fNone;  // … because of this event
    std::int64_t Value = 0;
    std::string Info;
  };
  using onServerEventUpdate = std::function<void(const EventServerData&)>;
  using Response = Orvane::Net::Api::CheckServerStatus::Response;

  // False while the question before is still open: then `update` is not called.
  static bool Request(onServerEventUpdate update);
  static bool isProcessing() { return call_ && call_->isProcessing(); }
  static const EventServerData& currentResetReason() { return result_; }
  static const Response* response() { return call_ ? &call_->GetResponse() : nullptr; }  // of the last question

 private:
  static void OnServerResponse(const Response& response);

  static inline std::shared_ptr<Orvane::Net::Api::CheckServerStatus> call_;
  static inline EventServerData result_;
  static inline onServerEventUpdate update_;
};
