/*
 * Keeps one handler object connected to the advertising service across scenes and builds
 * ADManager's functions on it. Requests go out through OfferWallHandler::call; the answers come
 * later, as numbers, to the handler's callbacks, which update ADManager's fields and run the
 * function waiting there. Setting up comes first, then connecting, and the wall opens only after
 * the service has been given the player's id.
 */
#include "game/base/OrvaneCommon.h"
#include "game/core/AppManager.h"
#include "game/core/OrvaneKey.h"
#include "game/device/Plugin.h"
#include "game/net/api/OrvApiStats.h"
#include "game/net/api/SetRelationID.h"

namespace Orvane {

// Holds the connection to the advertising service, from the first title screen on. The service answers a call
// with a number, by calling the operation whose name was passed to it.
class OfferWallHandler : public Component {
 public:
  static inline Ref<OfferWallHandler> instance;

  // Returns an empty value when the device has no such service.
  static Plugin::Value call(std::string_view method, const Plugin::Arguments& arguments = {}) {
    return exists() ? instance->service_->call(method, arguments) : Plugin::Value();
  }
  static bool exists() { return instance && instance->service_; }

  void operations(Operations& list) override {
    // These names must equal the texts passed along with the requests, or the answers would not
    // find their operation.
    OPERATION(ConnectCallBack)
    OPERATION(ConnectResumeCallBack)
    OPERATION(GUIDCallBack)
    OPERATION(commitAchieveCallBack)
  }

 protected:
  void created() override {
    // Each later title screen makes another handler, which removes itself and leaves the first one
    // in charge.
    if (instance) return object().destroy();
    instance = this;
    world().keepAcrossScenes(object());
    service_ = Plugin::create("OfferWall");
    // call() goes through instance and service_, so both must be set before this line.
    call("setUp", {object().name, std::string(OrvaneCommon::AppName)});
  }
  void started() override {
    // Keeps a surplus handler, already marked for removal, from connecting a second time.
    if (instance.get() == this) connect("ConnectCallBack");
  }
  // The banner is closed before the service is suspended. On return the service is resumed first
  // and then connected anew.
  void paused(bool paused) override {
    if (paused) ad().closeBanner();
    call(paused ? "suspend" : "resume");
    if (!paused) connect("ConnectResumeCallBack");
  }

 private:
  static constexpr int commitOver = 0, success = 4, failure = 5;
  static constexpr int mostRetries = 3;  // counted separately for the first connection and for all later ones
  static ADManager& ad() { return AppManager::getInstance().ad; }

  static void connect(std::string answerTo) {
    call("connect", {OrvaneKey::OFFERWALL_APPKEY(), OrvaneKey::OFFERWALL_SECRETKEY(),
                     OrvaneKey::OFFERWALL_OFFERID(), answerTo});
  }
  void ConnectCallBack(int result) {
    // The count is compared before it rises, so the first three failures each start another try
    // and the fourth ends them.
    if (result == failure && retryCount_++ < mostRetries) connect("ConnectCallBack");
    if (result == success) ad().wasConnected_ = true;
  }
  void ConnectResumeCallBack(int result) {
    if (result == failure && resumeRetryCount_++ < mostRetries) connect("ConnectResumeCallBack");
    // After a return to the game, the service is told again who is playing, if someone is logged
    // in.
    if (result == success && AppManager::getInstance().isActiveSceneLogin())
      ad().setGUID(Net::Api::OrvApiStats::encodedUserIDforOfferWall(), {});
  }
  void GUIDCallBack(int result) {
    ad().hasOfferWallGUID_ = result == success;
    // The slot is emptied before the function runs, so the function may call setGUID again without
    // losing its new callback.
    if (const auto callback = std::exchange(ad().onGUIDSet_, {})) callback();
  }
  void commitAchieveCallBack(int result) {
    // commitOver counts as accepted too, not only success.
    if (const auto callback = std::exchange(ad().commitAchieveCallback_, {}))
      callback(result == commitOver || result == success);
  }

  std::unique_ptr<Plugin> service_;
  int retryCount_ = 0, resumeRetryCount_ = 0;
};

COMPONENT(OfferWallHandler)

namespace {

// An empty answer differs from `true`, so without the service each question is answered with no.
bool asks(std::string_view question) { return OfferWallHandler::call(question) == Plugin::Value(true); }

std::string userOfService() {
  const Plugin::Value user = OfferWallHandler::call("getGUID");
  return std::holds_alternative<std::string>(user) ? std::get<std::string>(user) : "";
}

}  // namespace

bool ADManager::isConnect() const { return asks("isConnect"); }
bool ADManager::enableOfferView() const { return asks("hasOffers"); }

void ADManager::viewBanner() {
  if (asks("hasBanner")) OfferWallHandler::call("showBanner");
}
void ADManager::closeBanner() { OfferWallHandler::call("closeBanner"); }

// Takes the id last given to setGUID if the service accepted it but now reports none; otherwise
// the id of the logged-in player. If the service already has this id the wall opens at once, else
// after the answer to setGUID.
bool ADManager::viewOffer(const Callback& callback) {
  const std::string known = userOfService();
  const std::string player = known.empty() && hasOfferWallGUID_
                                 ? offerWallSdkGUID_
                                 : Net::Api::OrvApiStats::encodedUserIDforOfferWall();
  if (player.empty()) return false;
  // Captures copies, because it may run after viewOffer has returned.
  const auto open = [callback, player] {
    if (callback) callback();
    OfferWallHandler::call("showOffers", {player});
  };
  known == player ? open() : setGUID(player, open);
  return true;
}

void ADManager::closeOffer() { OfferWallHandler::call("closeOffers"); }

void ADManager::setGUID(const std::string& guid, Callback callback) {
  offerWallSdkGUID_ = guid;
  // The earlier acceptance belonged to the earlier id, so it is withdrawn until the service
  // answers.
  hasOfferWallGUID_ = false;
  if (!OfferWallHandler::exists()) return callback ? callback() : void();
  // Stored before the request goes out, so that GUIDCallBack finds it however soon the answer
  // comes.
  onGUIDSet_ = std::move(callback);
  OfferWallHandler::call("setGUID", {guid, std::string("GUIDCallBack")});
}

void ADManager::sendOfferWallSdkID() {
  // Nothing is sent unless the service was connected before, is connected now and knows a player.
  const std::string user = wasConnected_ && isConnect() ? userOfService() : "";
  if (user.empty()) return;
  const auto call =
      std::make_shared<Net::Api::SetRelationID>(nullptr, "offerwall", user, std::vector<std::string>(), true);
  // Has to be set before Request(), so that it applies to this request.
  call->SetFatalErrorProcess(false);
  call->Request();
}

void ADManager::commitAchieve(ACHIEVE achieve, std::function<void(bool)> callback) {
  if (!OfferWallHandler::exists()) return callback ? callback(false) : void();
  // Only one callback can wait. An earlier one without an answer is told `false`, after the new
  // one has taken its place.
  if (const auto earlier = std::exchange(commitAchieveCallback_, std::move(callback))) earlier(false);
  OfferWallHandler::call("commit",
                         {OrvaneKey::getOfferWallCommitKey(achieve), std::string("commitAchieveCallBack")});
}

}  // namespace Orvane
