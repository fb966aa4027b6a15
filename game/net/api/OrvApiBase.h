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

// What the calls need of the application around them. It fills this in at start; left empty, they run
// headless.
struct OrvApiHost {
  // Asked when the server has refused a call. True: the application has taken it over, by a dialog that leads
  // back to the title for example, and the caller hears nothing. False before the login, where the scenes see
  // to it.
  static inline std::function<bool(OrvApiConst::ErrorCode code, bool fatal)> checkFatalError;
  // Loads what the player owns, and calls back in any case.
  static inline std::function<void(std::function<void()> done)> reloadBelongings;
  // The identifier of this installation.
  static inline std::function<std::string()> getTRID;
  // The features that the server leaves switched on.
  static inline std::function<void(std::uint64_t)> setFunctionFlags;
};

// One call to the game server. It is sent once and owns itself until it has reported, so its sender may go
// away. A worker reads the reply into the request's own response; everything else happens on the frame
// thread, and only then does isProcessing() turn false.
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

    // A member of the reply's data; a fresh T when it is absent or null.
    template <class T>
    T getResponseNotNull(std::string_view key) const {
      T value{};
      if (const Json* json = ApiResponse.find(key)) engine::fromJson(*json, value);
      return value;
    }
    // UNKOWN when the reply has no data at all.
    ErrorCode getErrorCode() const;
  };

  // What every response tells.
  struct APIResponseBase {
    bool success = false;
    ErrorCode errorcode = ErrorCode::OK;
    std::string message;
  };

  virtual ~OrvApiBase() = default;
  OrvApiBase(const OrvApiBase&) = delete;
  OrvApiBase& operator=(const OrvApiBase&) = delete;

  // Off: a fatal refusal neither ends the session nor leads back to the title. For calls in the background.
  void SetFatalErrorProcess(bool process) {
    isProcessFatalError_ = process;
    component_.background = !process;
  }
  void SetNoRetry() { component_.doRetry = false; }
  // One more header, of a name that the call does not have yet. The game does not use it at present.
  void SetRequestHeader(const std::string& name, const std::string& value) {
    component_.requestHeader.emplace_back(name, value);
  }

  int Request();
  bool isProcessing() const { return inProcessing_; }
  // In a step routine: `co_await *call;` goes on when the call has reported, or the application has taken it over.
  auto operator co_await() const {
    return engine::until([this] { return !inProcessing_; });
  }

 protected:
  // By what a call that the server has answered counts as a success.
  enum class SuccessBy {
    code,            // "errorcode" is 0; there is nothing to read
    reading,         // the reply's data can be read, whatever "errorcode" says
    codeAndReading,  // both
  };

  OrvApiBase(const ApiInfo& api, SuccessBy successBy, APIResponseBase& response);

  void addURIParameter(std::string part) { component_.requestURIParam.push_back(std::move(part)); }
  void addURIParameter(std::int64_t id) { addURIParameter(std::to_string(id)); }
  void SetRequestParameter(Json parameter) { jsonData_.set("ApiParam", std::move(parameter)); }

  // On a worker: fills the response. A failure in here makes the call unsuccessful.
  virtual void read(const BaseResponse& reply) = 0;
  // On the frame thread, with the response filled: after an answer, and when the server refused or was not
  // reached. What a call changes in the game, it changes here before it reports.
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

// The common form of a request: its response, which is filled by the names of its fields, and its callback.
template <class R = OrvApiBase::APIResponseBase>
class ApiCall : public OrvApiBase {
 public:
  using Response = R;
  using ApiCallback = std::function<void(const Response&)>;

  // Complete once isProcessing() is false.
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
