#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/platform/Http.h"
#include "game/base/OrvHttpSettings.h"
#include "game/net/api/OrvApiInfo.h"

namespace Orvane::Net {

// One call on its way: what is sent, how often it may be tried, and what came back.
struct OrvHttpComponent {
  explicit OrvHttpComponent(const Api::ApiInfo& info) : api(info) {}

  const Api::ApiInfo& api;
  int timeout = OrvHttpSettings::networkTimeout;
  bool doRetry = true;
  bool background = false;  // no player waits for the call
  int requestSeq = -1;      // assigned when the call is queued; all its attempts use the same number
  // A number of the caller's own, from 1 on, that replaces requestSeq. It must never be used twice: the
  // server would take the second call for a repetition of the first.
  int userRequestSeq = -1;
  int seq() const { return userRequestSeq >= 1 ? userRequestSeq : requestSeq; }
  engine::HttpHeaders requestHeader;
  std::vector<std::string> requestURIParam;  // parts of the path that follow the endpoint's path
  std::string requestParam;                  // the JSON body
  std::int64_t playTime = 0;                 // seconds
  std::int64_t startDT = 0, endDT = 0;       // device time in milliseconds: created, finished

  int retryNum = 0;      // attempts after the first
  int statusCode = 0;    // 0 after a reply; otherwise the client's error code of the last failure
  bool retryok = false;  // the last failure may be temporary
  std::string response;  // the body, unpacked
  engine::HttpHeaders responseHeader;

  std::function<void()> onRead;      // called on the HTTP thread when a reply has arrived
  std::function<void()> onComplete;  // called on the frame thread, after onRead
  std::function<void()> onError;     // called on the frame thread when the last attempt has failed
};

}  // namespace Orvane::Net
