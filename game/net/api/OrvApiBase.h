#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/fields/Json.h"
#include "engine/object/Step.h"
#include "game/net/api/OrvApiConst.h"
#include "game/net/http/OrvHttpComponent.h"

namespace Orvane::Net::Api {

using engine::Json;

// The application's functions that the calls need. The application sets them at its start; a function that is
// not set is skipped, so that calls also work without the application.
struct OrvApiHost {
  // Called when the server has refused a call. Returns true when the application handles the refusal itself,
  // for example with a dialog that leads to the title; the caller is then not informed. Returns false before
  // the login, where the scenes handle refusals.
  static inline std::function<bool(OrvApiConst::ErrorCode code, bool fatal)> checkFatalError;
  // Loads what the player owns, and calls back in any case. `awaited`: the player waits for it.
  static inline std::function<void(std::function<void()> done, bool awaited)> reloadBelongings;
  // The identifier of this installation.
  static inline std::function<std::string()> getTRID;
  // Receives the bits of the features that are switched on.
  static inline std::function<void(std::uint64_t)> setFunctionFlags;
};

// One call to the game server. A request is sent once and keeps itself alive until it has called back, so its
// sender may be destroyed earlier. The HTTP thread reads the reply into the response; everything else runs on
// the frame thread, and isProcessing() becomes false at the very end.
class OrvApiBase : public std::enable_shared_from_this<OrvApiBase> {
 public:
  using ErrorCode = OrvApiConst::ErrorCode;

  // The envelope of every reply.
  struct BaseResponse {
    std::int32_t Status = static_cast<std::int32_t>(ErrorCode::UNKOWN);
    std::int64_t ServerTime = 0;  // Unix seconds
    engine::OrderedMap<std::string, std::string> AdditionalInfo;
    Json ApiResponse;
    FIELDS(Status, ServerTime, AdditionalInfo, ApiResponse)

    // Converts a member of the reply's data; returns an empty T when the member is missing or null.
    template <class T>
    T getResponseNotNull(std::string_view key) const {
      T value{};
      if (const Json* json = ApiResponse.find(key)) engine::fromJson(*json, value);
      return value;
    }
    // UNKOWN when the reply has no data at all.
    ErrorCode getErrorCode() const;
  };

  // The fields that all responses have.
  struct APIResponseBase {
    bool success = false;
    ErrorCode errorcode = ErrorCode::OK;
    std::string message;
  };

  virtual ~OrvApiBase() = default;
  OrvApiBase(const OrvApiBase&) = delete;
  OrvApiBase& operator=(const OrvApiBase&) = delete;

  // With `false`, a fatal error neither ends the session nor leads to the title. For calls in the background.
  void SetFatalErrorProcess(bool process) {
    isProcessFatalError_ = process;
    component_.background = !process;
  }
  // The player goes on meanwhile, so he is not told when the call takes long.
  void SetUnawaited() { component_.background = true; }
  void SetNoRetry() { component_.doRetry = false; }
  // Adds a header, which the call must not have yet.
  void SetRequestHeader(const std::string& name, const std::string& value) {
    component_.requestHeader.emplace_back(name, value);
  }

  int Request();
  bool isProcessing() const { return inProcessing_; }
  // Lets a step routine wait with `co_await *call;` until the call has called back, or the application has
  // handled its error.
  auto operator co_await() const {
    return engine::until([this] { return !inProcessing_; });
  }

 protected:
  // What makes a call successful once the server has replied.
  enum class SuccessBy {
    code,            // "errorcode" is 0; there is nothing to read
    reading,         // the reply's data can be read, whatever "errorcode" says
    codeAndReading,  // both
  };

  OrvApiBase(const ApiInfo& api, SuccessBy successBy, APIResponseBase& response);

  void addURIParameter(std::string part) { component_.requestURIParam.push_back(std::move(part)); }
  void addURIParameter(std::int64_t id) { addURIParameter(std::to_string(id)); }
  void SetRequestParameter(Json parameter) { jsonData_.set("ApiParam", std::move(parameter)); }

  // Runs on the HTTP thread and fills the response. An exception in here makes the call fail.
  virtual void read(const BaseResponse& reply) = 0;
  // Run on the frame thread when the response is filled: onCompleteCallback after a reply, onErrorCallback
  // when the server refused the call or could not be reached. A call changes the game's data here, before
  // report().
  virtual void onCompleteCallback() { report(); }
  virtual void onErrorCallback() { report(); }
  // Runs the callback and ends the processing.
  void report();
  virtual void callBack() = 0;

 private:
  void OnRead();
  void OnComplete();
  void OnError();
  void measureClock() const;
  bool isTakenOver(ErrorCode code) const;
  void finish(void (OrvApiBase::*handler)());

  OrvHttpComponent component_;
  const SuccessBy successBy_;
  APIResponseBase& outcome_;
  Json jsonData_;
  BaseResponse reply_;
  bool inProcessing_ = true;
  bool isProcessFatalError_ = true;
};

// Base of the concrete requests. By default, the response is filled from the reply by the names of its
// fields.
template <class R = OrvApiBase::APIResponseBase>
class ApiCall : public OrvApiBase {
 public:
  using Response = R;
  using ApiCallback = std::function<void(const Response&)>;

  // The response is complete once isProcessing() is false.
  const Response& GetResponse() const { return response; }

 protected:
  ApiCall(const ApiInfo& api, SuccessBy successBy, ApiCallback done)
      : OrvApiBase(api, successBy, response), callback(std::move(done)) {}

  void read(const BaseResponse& reply) override {
    if constexpr (engine::detail::IsRecord<R>) engine::fromJson(reply.ApiResponse, response);
  }
  void callBack() override {
    if (callback) callback(response);
  }

  Response response;
  ApiCallback callback;
};

// Makes a request and sends it:  auto login = send<DoLogin>(nullptr, uuid);
template <class Call, class... Arguments>
std::shared_ptr<Call> send(Arguments&&... arguments) {
  auto call = std::make_shared<Call>(std::forward<Arguments>(arguments)...);
  call->Request();
  return call;
}

}  // namespace Orvane::Net::Api
