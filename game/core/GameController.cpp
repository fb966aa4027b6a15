/*
 * Runs the game's one controller object, which outlives scene changes and answers touches, the
 * back key, pausing and quitting. Menu screens register with it by key, so that they can be faded
 * out or destroyed together. Options are compared with a description taken at the last load or
 * save, and pausing or quitting writes them when they differ. It also fits the side bars to the
 * window, shows offer wall objects once the service is connected, and keeps recently used portal
 * textures.
 */
#include "game/core/GameController.h"

#include "engine/draw/Image.h"
#include "engine/draw/Sheets.h"
#include "engine/input/Input.h"
#include "engine/platform/Preferences.h"
#include "game/audio_fx/EffectManager.h"
#include "game/battle/BattleManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/data/player/UserGameInfoSerialize.h"
#include "game/ui/navigation/UIBG.h"
#include "game/ui/navigation/UIController.h"

namespace Orvane {
namespace {

Ref<GameController> instance;

StateManager& gameState() { return game().state; }

}  // namespace

COMPONENT(GameController)
COMPONENT(AsyncTask)

bool GameController::Initialize() {
  // The object is kept across scenes, so a later call finds it and returns false instead of
  // creating a second one.
  if (world().find("GameController")) return false;
  Object& object = world().create("GameController");
  object.add<GameController>();
  world().keepAcrossScenes(object);
  return true;
}

GameController* GameController::getInstance() { return instance.get(); }

void GameController::created() {
  instance = this;
  if (const Template sound = LoadManager::load("Prefabs/SoundManager")) sound.instantiate();
}

void GameController::started() { run(sendPeriodicLog()); }

Step<> GameController::sendPeriodicLog() {
  // The wait stands in the loop's step, so the first entry is sent at once and the next ones after
  // 300 seconds each.
  for (;; co_await realSeconds(300)) AppManager::getInstance().sendActionLog("PERIODIC");
}

void GameController::frame() {
  // The exchange clears the flag as it reads it, so one request unloads the sheets once.
  if (std::exchange(unload_, false)) unloadUnusedSheets();
  const auto& touches = input().touches();
  const auto began = std::count_if(touches.begin(), touches.end(),
                                   [](const Touch& touch) { return touch.phase == Touch::Phase::began; });
  // Each finger that lands in this frame counts: two at once add 2 taps, though the effect below
  // needs a single touch.
  if (began > 0 && game().user) game().user->achievement.addTap(static_cast<int>(began), false);
  if (isTouchEffect && touches.size() == 1 && began == 1 && input().down())
    EffectManager::getInstance().setEffectTap(object(), input().worldPosition(), "Fade", 0);
}

// Runs after all screens and dialogs have declined the back key.
bool GameController::backPressed() {
  AppManager& app = AppManager::getInstance();
  const StateManager& state = gameState();
  // On the title the open quit dialog blocks a second one; elsewhere any dialog does, and only the
  // map and the player's page let the game quit. Returning false leaves the key unused.
  const bool quits = world().activeScene() == "Title"
                         ? state.CanQuitAppInTitle() && !app.IsAppQuitDialog()
                         : !state.isDialog && ((state.state == StateManager::STATE::MAP && state.isMap()) ||
                                               state.state == StateManager::STATE::MYPAGE);
  if (quits) app.createAppExitDialog();
  return quits;
}

// --- screens

void GameController::addControl(const std::string& key, UIControlState state) {
  // The first state under a key stays; later calls with that key change nothing.
  if (!dicUIControl.contains(key)) dicUIControl.insert_or_assign(key, std::move(state));
}

UIBG* GameController::GetUIBG() const { return m_UIBG ? m_UIBG->find<UIBG>() : nullptr; }

std::vector<Ref<UIController>> GameController::menuScreens() const {
  // Callers get a copy, so closing a screen may change dicUIControl while they loop.
  std::vector<Ref<UIController>> screens;
  for (const auto& [key, screen] : dicUIControl)
    if (screen.m_control && !screen.m_control->outlastsMenus()) screens.push_back(screen.m_control);
  return screens;
}

void GameController::preparExcuteUIController(std::function<void(UIController&)> endEvent) {
  // Screens still fading from an earlier call stay in the list, so bPreparExcute() remains true
  // until both groups have gone.
  if (!bPreparExcute()) leaving_.clear();
  for (const Ref<UIController> control : menuScreens()) {
    control->m_bViewBackGround = false;
    // Set before the fade starts, so that a fade which ends at once is reported too. `endEvent`
    // runs per screen, not once for the whole group.
    control->setFadeOutEnd([endEvent](UIController& ended) {
      if (endEvent) endEvent(ended);
    });
    control->startFadeOut();
    // Only a screen that has really begun to fade is waited for.
    if (control->state() == UIController::FADEOUT) leaving_.push_back(control);
  }
}

bool GameController::bPreparExcute() const {
  return std::any_of(leaving_.begin(), leaving_.end(), [](const Ref<UIController>& control) {
    // Destroyed or dying screens don't count, as they may never leave FADEOUT and would keep
    // callers waiting.
    return control && !control->object().dying() && control->state() == UIController::FADEOUT;
  });
}

void GameController::fadeOutAllUI() {
  for (const Ref<UIController> control : menuScreens()) {
    // These screens aren't added to leaving_, so bPreparExcute() doesn't wait for them on this
    // call's account.
    control->m_bDestroyOtherScreen = true;
    control->startFadeOut();
  }
}

void GameController::destroyAllUI() {
  for (const Ref<UIController> control : menuScreens()) control->object().destroy();
}

// --- side bars

void GameController::createSideUI() {
  for (Object* bar : world().allTagged("SideUI")) {
    if (bar->name == "UISideL") sideL_ = bar;
    if (bar->name == "UISideR") sideR_ = bar;
    if (Image* image = bar->find<Image>()) image->setEnabled(true);
  }
  resizeSideUI();
}

void GameController::resizeSideUI() {
  layOutSide(sideL_.get(), -1);
  layOutSide(sideR_.get(), 1);
}

// Lays a side bar from the edge of the layout outwards, wide enough to fill the window.
void GameController::layOutSide(Object* bar, float direction) {
  if (!bar) return;
  // The layout is 540 wide, and each side gets half of the rest. A window 1200 wide gives (1200 -
  // 540) / 2 = 330, so the left bar reaches from -270 to -600. Narrower windows give 0.
  const float width = std::max(0.f, AppManager::getInstance().deviceResolutionSize().x - 540) / 2;
  bar->setPivot({direction < 0 ? 1.f : 0.f, 0.5f});
  bar->setAnchoredPosition({direction * 270, bar->anchoredPosition().y});
  // A bar never shrinks: at 330, a window of 800 would need only 130, and it stays at 330.
  bar->setSizeDelta({std::max(width, bar->sizeDelta().x), bar->sizeDelta().y});
}

// --- pause, quit, saving

void GameController::paused(bool paused) {
  AppManager& app = AppManager::getInstance();
  app.sendActionLog(paused ? "SUSPEND" : "RESUME");
  if (paused) quitting();  // a paused application may be killed without notice
  if (!paused && app.sceneName == "MyPage") checkOfferWallConnect();
}

void GameController::quitting() {
  BattleSaveManager::BattleSave();
  // Adds to a save already asked for and never withdraws it. A running battle forces a save even
  // with unchanged options.
  isUpdateSaveFlg |= game().battle->isRunning() || optionsHaveChanged();
  savePending();
}

void GameController::savePending() {
  if (isUpdateSaveFlg) saveForce();
}

void GameController::saveForce() {
  UserGameInfoSerialize::saveOptionInfo();
  UserGameInfoSerialize::saveMapSpawnList();
  // Comes after both writers, so that the flush covers what each of them has stored.
  Preferences::current().flush();
  isUpdateSaveFlg = false;
  options_ = UserGameInfoSerialize::describeOptions();
}

void GameController::loadOptions() {
  // Changes not yet saved are written first, because loading would replace them with the stored
  // values.
  if (optionsHaveChanged()) saveForce();
  UserGameInfoSerialize::loadOptionInfo();
  options_ = UserGameInfoSerialize::describeOptions();
}

bool GameController::optionsHaveChanged() const {
  // An empty description means that no options have been loaded or saved yet, so there is nothing
  // to compare and the stored ones aren't overwritten.
  return !options_.empty() && options_ != UserGameInfoSerialize::describeOptions();
}

void GameController::onCallbackTRID(std::string message) {
  AppManager& app = AppManager::getInstance();
  // The identifier is set before the flag, so that whoever sees the flag finds it filled in.
  app.callBackTRID = std::move(message);
  app.enableCallBackTRID = true;
}

// --- offer wall

bool GameController::addOfferWallObject(const std::string& key, Object& object) {
  if (offerWallObjects_.contains(key)) return false;
  offerWallObjects_[key] = object;
  return true;
}

void GameController::enableOfferWallObjects(bool flag) {
  for (auto at = offerWallObjects_.begin(); at != offerWallObjects_.end();)
    if (at->second) {
      at->second->setActive(flag);
      ++at;
    } else {
      // Drops entries whose object is gone; erase() returns the next entry, so only the other
      // branch advances.
      at = offerWallObjects_.erase(at);
    }
}

void GameController::checkOfferWallConnect() {
  if (!offerWallObjects_.empty()) run(offerWallConnectMonitoring());
}

Step<> GameController::offerWallConnectMonitoring() {
  // The objects stay hidden until the connection stands, and also afterwards if there is no offer
  // view to open.
  enableOfferWallObjects(false);
  ADManager& ad = AppManager::getInstance().ad;
  co_await until([&ad] { return ad.isConnect(); });
  if (ad.enableOfferView()) enableOfferWallObjects(true);
}

// --- portal backgrounds

std::shared_ptr<Texture> GameController::PortalTextureCacheList::GetByPortalId(std::int64_t portalId) {
  const auto* found = cache_.get(portalId);
  if (!found) return nullptr;
  // Copied before AddCache() erases the entry that `found` points to.
  const std::shared_ptr<Texture> texture = *found;
  AddCache(portalId, texture);
  return texture;
}

void GameController::PortalTextureCacheList::AddCache(std::int64_t portalId,
                                                      std::shared_ptr<Texture> texture) {
  // Erasing first moves a known portal to the end, so the front holds the one unused for longest.
  // With a limit of 2, adding 1 and 2, reading 1 and adding 3 drops 2.
  cache_.erase(portalId);
  cache_.insert_or_assign(portalId, std::move(texture));
  if (cache_.size() > CacheMaxCount) cache_.erase(cache_.begin());
}

}  // namespace Orvane
