#pragma once
#include <optional>

#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

// Tells the server what happened. Nobody waits for the answer, and no failure reaches the player.
class SendLog : public ApiCall<> {
 public:
  using Text = std::optional<std::string>;

  // `type` is "action" or "system".
  SendLog(const char* type, const std::string& message, const Text& info1, const Text& info2)
      : ApiCall(OrvApiInfo::sendLog, SuccessBy::code, nullptr) {
    addURIParameter(type);
    SetRequestParameter(Json()
                            .set("message", message)
                            .set("info1", engine::toJson(info1))
                            .set("info2", engine::toJson(info2)));
    SetFatalErrorProcess(false);
  }
};

// Logs of what the player does. "RESUME" and "SUSPEND" also start and stop the count of the time in play.
struct ActionLog {
  static void Send(const std::string& message, const SendLog::Text& info1 = {},
                   const SendLog::Text& info2 = {});
};

// Logs of failures on the device.
struct SystemLog {
  static void Send(const std::string& message, const SendLog::Text& info1 = {},
                   const SendLog::Text& info2 = {}) {
    send<SendLog>("system", message, info1, info2);
  }
};

}  // namespace Orvane::Net::Api
