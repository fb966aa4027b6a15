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
  bool background = false;  // nobody waits for it
  int requestSeq = -1;      // given when the call is queued; every try carries the same
  // One of the caller's own in its place, from 1 on. It must not come again: the server would take the second
  // call for a repetition of the first. No call of the game has one at present.
  int userRequestSeq = -1;
  int seq() const { return userRequestSeq >= 1 ? userRequestSeq : requestSeq; }
  engine::HttpHeaders requestHeader;
  std::vector<std::string> requestURIParam;  // the parts of the path after the endpoint's own
  std::string requestParam;                  // the JSON body
  std::int64_t playTime = 0;                 // seconds
  std::int64_t startDT = 0, endDT = 0;       // device time in milliseconds: made, and finished

  int retryNum = 0;      // tries after the first
  int statusCode = 0;    // 0 after a reply, else the client's own code of the last failure
  bool retryok = false;  // the last failure may go away by itself
  std::string response;  // the body, unpacked
  engine::HttpHeaders responseHeader;

  std::function<void()> onRead;      // on a worker, when a reply has come
  std::function<void()> onComplete;  // on the frame thread, after onRead
  std::function<void()> onError;     // on the frame thread, when the last try has failed
};

}  // namespace Orvane::Net
