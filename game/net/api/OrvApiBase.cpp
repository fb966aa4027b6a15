/*
 * Carries a call from its parameters to its callback. The constructor prepares headers and hooks,
 * and Request() writes the body and hands the component to the HTTP manager. OnRead() judges and
 * reads a reply, OnComplete() then acts on it, and OnError() handles a call that got no usable
 * answer. The processing ends in report(), or directly in OnComplete() when the application takes
 * over an error.
 */
#include "game/net/api/OrvApiBase.h"

#include <spdlog/spdlog.h>

#include "engine/platform/Clock.h"
#include "game/base/Util.h"
#include "game/data/GameData.h"
#include "game/net/api/OrvApiStats.h"
#include "game/net/http/OrvHttpManager.h"

namespace Orvane::Net::Api {
namespace {

using ErrorCode = OrvApiConst::ErrorCode;

// For these codes isTakenOver() also forgets the login token.
bool endsSession(ErrorCode code) {
  return code == ErrorCode::API_ERROR_SESSION || code == ErrorCode::API_ERROR_NO_USER ||
         code == ErrorCode::API_ERROR_NO_TOKEN || code == ErrorCode::API_ERROR_INVALID_TOKEN;
}

// Codes that are not fatal still reach checkFatalError, but with `fatal` false.
bool endsPlay(ErrorCode code) {
  switch (code) {
    case ErrorCode::UNKOWN:
    case ErrorCode::API_ERROR_NO_SERVICE:
    case ErrorCode::API_ERROR_IN_MAINTENANCE:
    case ErrorCode::API_ERROR_INVALID_APP_VERSION:
    case ErrorCode::API_ERROR_INVALID_ASSET_VERSION:
    case ErrorCode::API_ERROR_ACCOUNT_STOPPED:
    case ErrorCode::API_ERROR_SERVER_ERROR:
    case ErrorCode::API_ERROR_OTHER_ERROR:
      return true;
    default:
      return endsSession(code);
  }
}

}  // namespace

ErrorCode OrvApiBase::BaseResponse::getErrorCode() const {
  if (!ApiResponse.isObject() || ApiResponse.object().empty()) return ErrorCode::UNKOWN;
  return getResponseNotNull<ErrorCode>("errorcode");
}

// The response belongs to the derived ApiCall and is not constructed yet. Here the reference may
// only be bound, not used.
OrvApiBase::OrvApiBase(const ApiInfo& api, SuccessBy successBy, APIResponseBase& response)
    : component_(api), successBy_(successBy), outcome_(response) {
  component_.startDT = engine::Clock::now();
  // The server sorts a player's calls by this time. So it is Japan's, which is never put back.
  const std::string time = formatDate(Util::inJapan(component_.startDT / 1000), "yyyy/MM/dd HH:mm:ss");
  component_.requestHeader.emplace_back("X-Orvane-Timestamp", time);
  // The token is read when the call is made, so a later login does not change a call that already
  // exists.
  if (!OrvApiStats::token.empty())
    component_.requestHeader.emplace_back("Authorization", "ORVANE: " + OrvApiStats::token);
  component_.onRead = [this] { OnRead(); };
  component_.onComplete = [this] { OnComplete(); };
  component_.onError = [this] { OnError(); };
  SetRequestParameter("");
}

int OrvApiBase::Request() {
  // The body is written only now, so parameters must be set before Request().
  component_.requestParam = jsonData_.dump();
  component_.playTime = OrvApiStats::playTime();
  // The shared pointer to the component keeps the whole request alive.
  return OrvHttpManager::request(std::shared_ptr<OrvHttpComponent>(shared_from_this(), &component_));
}

void OrvApiBase::OnRead() {
  try {
    // If parsing throws, reply_ keeps its Status of UNKOWN, and OnComplete() treats the call as
    // refused.
    reply_ = engine::fromJson<BaseResponse>(Json::parse(std::exchange(component_.response, {})));
    const bool accepted = reply_.Status == 0 || reply_.Status == 1;
    // A Status other than 0 or 1 is itself the error code.
    outcome_.errorcode = accepted ? reply_.getErrorCode() : static_cast<ErrorCode>(reply_.Status);
    outcome_.message = reply_.getResponseNotNull<std::string>("message");
    if (accepted && (successBy_ == SuccessBy::reading || outcome_.errorcode == ErrorCode::OK)) {
      if (successBy_ != SuccessBy::code) read(reply_);
      // Set last, so that an exception in read() leaves it false. OnComplete() still runs
      // onCompleteCallback() then, which must therefore check success.
      outcome_.success = true;
    }
  } catch (const std::exception& error) {
    spdlog::warn("reply to {}: {}", component_.api.path, error.what());
  }
  reply_.ApiResponse = {};  // freeing a large reply takes time, so it happens on the HTTP thread
}

void OrvApiBase::OnComplete() {
  const auto code = static_cast<ErrorCode>(reply_.Status);
  if (code != ErrorCode::UNKOWN) {
    CommonEventInfo& events = gameData().commonEventInfo;
    if (events.readReply(reply_.AdditionalInfo, component_.api.ignoreInfoFlags))
      events.execCallBack(OrvHttpManager::dispatcher());
  }
  if (reply_.Status == 0 || reply_.Status == 1) {
    // startDT is set once in the constructor, so after a retry the measured time could include
    // earlier attempts.
    if (component_.retryNum == 0) measureClock();
    finish(&OrvApiBase::onCompleteCallback);
    return;
  }
  // Needed when parsing failed, because OnRead() then left the code at OK.
  outcome_.errorcode = code;
  if (isTakenOver(code))
    inProcessing_ = false;
  else
    finish(&OrvApiBase::onErrorCallback);
}

void OrvApiBase::OnError() {
  outcome_.errorcode = component_.statusCode == 0 ? ErrorCode::HTTP_ERROR_UNKOWN
                                                  : static_cast<ErrorCode>(component_.statusCode);
  // Holds the request alive until the reload has called back.
  const auto tell = [self = shared_from_this()] { self->finish(&OrvApiBase::onErrorCallback); };
  if (component_.api.trades && OrvApiHost::reloadBelongings)
    OrvApiHost::reloadBelongings(tell, !component_.background);
  else
    tell();
}

// Sets the difference between the server's clock and the device's, assuming that the reply took half the
// time.
void OrvApiBase::measureClock() const {
  // Milliseconds become seconds, halved: a call from 10000 to 14000 gives a lag of 2. With a
  // ServerTime of 100, the difference is (102000 - 14000) / 1000 = 88 seconds.
  const std::int64_t lag = (component_.endDT - component_.startDT) / 2000;
  Util::TimeBaseDelta = ((reply_.ServerTime + lag) * 1000 - component_.endDT) / 1000;
}

bool OrvApiBase::isTakenOver(ErrorCode code) const {
  // Happens before the application is asked, and also when it has set no checkFatalError. Calls
  // with SetFatalErrorProcess(false) keep the token.
  if (endsSession(code) && isProcessFatalError_) OrvApiStats::token.clear();
  try {
    return OrvApiHost::checkFatalError &&
           OrvApiHost::checkFatalError(code, endsPlay(code) && isProcessFatalError_);
  } catch (const std::exception& error) {
    spdlog::error("fatal error check for {}: {}", component_.api.path, error.what());
    return false;
  }
}

void OrvApiBase::finish(void (OrvApiBase::*handler)()) {
  try {
    (this->*handler)();
  } catch (const std::exception& error) {
    spdlog::error("{} {}: {}", OrvHttpConsts::GetMethodByString(component_.api.method), component_.api.path,
                  error.what());
    // report() catches the callback's exceptions itself, so this one comes from the handler's own
    // work. The caller is still informed, but of a failure.
    outcome_.success = false;
    report();
  }
}

void OrvApiBase::report() {
  try {
    callBack();
  } catch (const std::exception& error) {
    spdlog::error("callback of {}: {}", component_.api.path, error.what());
  }
  // Stays outside the try block, so that a callback that throws does not leave waiting routines
  // stuck.
  inProcessing_ = false;
}

}  // namespace Orvane::Net::Api
