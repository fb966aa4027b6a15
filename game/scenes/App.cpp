/*
 * Builds, runs and takes down the game around its world. The constructor sets up preferences,
 * cache and keys, then the network and the scene builder, and starts the first scene last, because
 * later steps use what earlier ones set. One HTTP object serves the game's calls, bundles,
 * downloads and web pages, and frame() advances world, dispatcher, sound and location in turn.
 * Static hooks that captured this object are cleared in the destructor, so that none of them
 * outlives it.
 */
#include "game/scenes/App.h"

#include <unistd.h>

#include <cmath>
#include <fstream>

#include "engine/audio/Audio.h"
#include "engine/draw/Drawable.h"
#include "engine/platform/Clock.h"
#include "engine/platform/HttpCurl.h"
#include "engine/platform/Resources.h"
#include "engine/platform/linux/FilePreferences.h"
#include "engine/platform/linux/Walker.h"
#include "engine/template/Check.h"
#include "engine/web/PageView.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/SystemInfo.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/AssetBundleManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/core/OrvaneKey.h"
#include "game/device/SystemUIConfig.h"
#include "game/device/WebRequest.h"
#include "game/net/MasterUpdateManager.h"
#include "game/net/api/OrvApiBase.h"
#include "game/net/api/OrvApiStats.h"
#include "game/net/http/OrvHttpManager.h"
#include "game/scenes/LocalContent.h"
#include "game/social/accounts/FBTitleLogin.h"
#include "game/social/accounts/TwitterManager.h"
#include "game/ui/icons/ProfileIconTextureManager.h"

namespace Orvane {
namespace {

// Writes the virtual time to a file before each request, so that the server's clock agrees with the game's.
class ClockedHttp final : public Http {
 public:
  ClockedHttp(std::unique_ptr<Http> http, std::filesystem::path clockFile)
      : http_(std::move(http)), clockFile_(std::move(clockFile)) {}
  void send(HttpRequest request, Done done) override {
    // The server may be reading the file, so it is replaced in one step.
    const std::filesystem::path fresh = clockFile_.string() + ".new";
    // The temporary stream is closed at the end of this statement, so the file is complete before
    // the rename. Milliseconds become whole seconds: 5999 is written as 5.
    std::ofstream(fresh) << Clock::now() / 1000 << '\n';
    std::filesystem::rename(fresh, clockFile_);
    http_->send(std::move(request), std::move(done));
  }

 private:
  std::unique_ptr<Http> http_;
  const std::filesystem::path clockFile_;
};

// Empty means success. Only status 200 counts as that, so 204 gives "status 204".
std::string errorOf(const HttpReply& reply) {
  if (reply.failure != HttpReply::Failure::none) return "no connection";
  return reply.status != 200 ? "status " + std::to_string(reply.status) : "";
}

// Leaves redirects to the page view, because a redirect may lead back into the game.
void sendForPage(HttpRequest request, const PageView::Answer& answer) {
  request.timeout = 30000;
  WebRequest::send(std::move(request), [answer](const HttpReply& reply) {
    const std::string* location = reply.status / 100 == 3 ? reply.findHeader("Location") : nullptr;
    // A redirect is reported as not successful but with its target: a 302 gives false, "status
    // 302" and the Location value. Without that header the target is empty.
    answer({errorOf(reply).empty(), reply.body, errorOf(reply), location ? *location : ""});
  });
}

}  // namespace

void AppInit::Initialize() {
  SystemUIConfig::statusBarState(SystemUIConfig::States::Visible);
  LoadManager::Initialize();
  GameController::Initialize();
  game().initGame();
}

App::App(Options options) : options_(std::move(options)) {
  resources().addFolder(options_.data / "game");
  // Every screen needs these templates, so a broken one stops the game right here.
  for (const char* vital :
       {"UI/FooterMenu", "UI/UIPageFooter", "UI/Dialog/UIPopupDialog_Small", "UI/Dialog/UIPopupDialog_Medium",
        "UI/Dialog/UIPopupDialog_Large", "Parts/Layers", "Parts/ButtonGold", "Parts/ButtonSky",
        "Parts/ButtonPaper", "test/Connecting", "SoundManager"})
    checkTemplate(std::string("Prefabs/") + vital);
  if (options_.virtualTime) {
    // Read before the clock is replaced; afterwards Clock::now() would only return clock_ itself,
    // which starts at 0.
    clock_ = Clock::now();
    Clock::use([this] { return clock_.load(); });
  }
  // Comes before cacheFolder(), which looks at the stateFolder_ that is set here. The cache path
  // in turn must be known before connect() hands it to the bundles.
  keepPreferences();
  SystemInfo::temporaryCachePath = cacheFolder();
  OrvaneKey::load(options_.keys.empty() ? options_.data / "keys.txt" : options_.keys);
  GameManager::renew();
  AppManager::renew();
  AppManager::getInstance().resumeBattle = [](const AppManager::Callback& over) {
    // When no battle can be begun, `over` is called right away, so the caller is not left waiting
    // for it.
    if (!MapBattleManager::begin(game().battle->battleMode, over)) over();
  };
  connect();
  auto walker = std::make_unique<Walker>();
  if (stateFolder_) walker->keepPlace(options_.state / "place");
  if (!options_.route.empty()) walker->follow(options_.route);
  Location::use(std::move(walker));
  world_.setSceneBuilder([this](const std::string& name) {
    buildScene(world_, name);
    // frame() clears this flag before it steps the world, so it stays set for exactly the rest of
    // the frame that built the scene, and canBeSeen() reports it to the window.
    sceneIsNew_ = true;
    GameController::getInstance()->requestUnload();  // the old scene needs its texture atlases until here
  });

  AppInit::Initialize();
  if (options_.scene == "Gallery") loadLocalContent(options_.data);
  AppManager::getInstance().changeScene(options_.scene);
}

App::~App() {
  // Written first, while the store that was set up for this run is still in use; the last line
  // replaces it.
  Preferences::current().flush();
  LoadManager::setDownload({});
  Net::OrvHttpManager::stop();
  PageView::fetch = nullptr;
  PageView::post = nullptr;
  WebRequest::send = nullptr;
  // Goes after the hooks above are emptied, because WebRequest::send, which the downloads and
  // pages also go through, uses this object.
  http_.reset();
  AssetBundleManager::stop();
  MasterUpdateManager::getInstance().stop();
  std::error_code error;
  // Without a state folder the cache belongs to this process alone and is deleted. With one it is
  // kept for the next run. The error code keeps a failed deletion from throwing out of the
  // destructor.
  if (options_.state.empty()) std::filesystem::remove_all(SystemInfo::temporaryCachePath, error);
  // The installed clock reads clock_, a member that is about to be destroyed.
  Clock::use({});
  Location::use(std::make_unique<Location>());
  Preferences::use(std::make_unique<Preferences>());
}

void App::keepPreferences() {
  // Leaves stateFolder_ empty, which later makes cacheFolder() choose the temporary folder and
  // keeps the walker from remembering its place.
  if (options_.state.empty()) return Preferences::use(std::make_unique<Preferences>());
  stateFolder_.emplace(options_.state, options_.server, options_.trust);
  auto store = std::make_unique<FilePreferences>(stateFolder_->path / "preferences.json");
  // These secrets go into a file of their own: whoever has them can play as the account's owner.
  store->keepSecret({OrvaneCommon::UUIDPrefsKey, TwitterManager::TWITTER_ACCESS_TOKEN_KEY,
                     TwitterManager::TWITTER_ACCESS_SECRET_KEY},
                    std::make_unique<FileCredentials>(stateFolder_->path / "account"));
  Preferences::use(std::move(store));
}

// For files that can be downloaded again.
std::filesystem::path App::cacheFolder() const {
  if (stateFolder_) return stateFolder_->path / "cache";
  // The process id keeps games that run at the same time out of each other's cache.
  return std::filesystem::temp_directory_path() / ("orvane-" + std::to_string(getpid()));
}

void App::connect() {
  http_ = std::make_unique<HttpCurl>(options_.trust.string());
  if (!options_.clockFile.empty())
    http_ = std::make_unique<ClockedHttp>(std::move(http_), options_.clockFile);
  Net::OrvHttpManager::start(*http_, dispatcher_);
  AssetBundleManager::start(*http_, dispatcher_, SystemInfo::temporaryCachePath / "bundles");
  Net::OrvHttpSettings::setServer(options_.server);
  Net::Api::OrvApiStats::clear();
  using Host = Net::Api::OrvApiHost;
  Host::checkFatalError = [](Net::Api::OrvApiConst::ErrorCode code, bool fatal) {
    AppManager& app = AppManager::getInstance();
    // The scene is asked first: outside the login scene the result is false and the app's own
    // check isn't called.
    return app.isActiveSceneLogin() && app.checkFatalError(static_cast<int>(code), fatal);
  };
  Host::reloadBelongings = reloadBelongings;
  Host::getTRID = [] { return AppManager::getInstance().getTRID(); };
  Host::setFunctionFlags = [](std::uint64_t flags) {
    AppManager::getInstance().functionControllFlag = flags;
  };
  WebRequest::send = [this](HttpRequest request, WebRequest::Done done) {
    request.headers.emplace_back("User-Agent", Net::OrvHttpSettings::userAgent());
    // As with the server's calls, the HTTP thread keeps nothing of what `done` holds.
    http_->send(std::move(request),
                [this, done = std::move(done), awaited = dispatcher_.await()](HttpReply reply) mutable {
                  // `done` is called when the dispatcher runs this task, not on the thread that
                  // brought the reply. Both values are moved into the task, which is why the outer
                  // lambda is mutable.
                  dispatcher_.post([done = std::move(done), reply = std::move(reply)] { done(reply); });
                });
  };
  LoadManager::setDownload([](const std::string& url, auto done) {
    // The body is passed on even when there is an error, so the receiver has to look at the error
    // text as well.
    WebRequest::send({.url = url, .timeout = 30000, .isFile = true},
                     [done](const HttpReply& reply) { done(reply.body, errorOf(reply)); });
  });
  PageView::fetch = [](const std::string& address, const PageView::Answer& answer) {
    sendForPage({.url = address}, answer);
  };
  PageView::post = [](const std::string& address, const std::string& form, const PageView::Answer& answer) {
    sendForPage({"POST", address, {{"Content-Type", "application/x-www-form-urlencoded"}}, form}, answer);
  };
  using Icons = ProfileIconTextureManager;
  Icons::setSource(Icons::Type::FACEBOOK, FBTitleLogin::loadPicture);
  Icons::setSource(Icons::Type::TWITTER, TwitterManager::ProfileImageRequest);
}

std::string App::locks() {
  const StateManager& state = game().state;
  std::string text;
  if (state.isDialog) text += "a dialog is open\n";
  if (state.isConnect) text += "a server call runs\n";
  if (state.isUIProcessing) text += "menus are being switched\n";
  for (const auto& root : world().roots())
    for (const CanvasGroup* group : root->allInChildren<CanvasGroup>()) {
      // A group can refuse input without any lock, so its own switch and its lock owners are
      // listed separately.
      if (!group->interactable) text += group->object().path() + " does not answer\n";
      for (const std::string& owner : group->lockedBy())
        text += group->object().path() + " is locked by " + owner + '\n';
    }
  return text;
}

void App::frame(float seconds) {
  if (options_.virtualTime) {
    // Waits for open replies before time moves on, so a slow server costs no virtual time.
    dispatcher_.settle();
    // Rounded to whole milliseconds: a frame of 1/30 s adds 33, so thirty frames add 990 rather
    // than 1000.
    clock_ += std::lround(seconds * 1000);
  }
  sceneIsNew_ = false;
  world_.step(seconds);
  dispatcher_.run(static_cast<double>(seconds));
  AudioOutput::instance().step(static_cast<double>(seconds));
  Location::instance().step(seconds);
}

}  // namespace Orvane
