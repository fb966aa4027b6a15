/*
 * Starts the map scene and carries it to the point where the player can move about. Initialize()
 * runs the steps in order: master data, user, first location, opening cover, guides, and then the
 * map state. If loading or locating fails, it stops there and a dialog leads out of the scene.
 * Scene changes are requested through status, which frame() reads, so callbacks need only set a
 * value.
 */
#include "game/scenes/Main.h"

#include "engine/platform/Location.h"
#include "game/actor/ActorDetector.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/battle_view/MapBattleManager.h"
#include "game/battle_view/MonsterNestEntrance.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/SceneSteps.h"
#include "game/device/CrashReporter.h"
#include "game/map/DataManager.h"
#include "game/map/MapActors.h"
#include "game/map/MapController.h"
#include "game/map/PortalWorld.h"
#include "game/net/api/LoadUser.h"
#include "game/ui/banner/MapBannerLink.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/ProfileIconFactory.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIFade.h"

using namespace Orvane;
using Net::Api::send;

COMPONENT(Main)

namespace {

int step(const char* name) { return game().user->getUserStep(name); }

}  // namespace

void Main::pauseGame() { DataManager::instance->isRunDataManager = false; }
void Main::resumeGame() { DataManager::instance->isRunDataManager = true; }

// Acts on a requested change and then moves to EXIT, so that the next frame doesn't ask for the
// same scene again.
void Main::frame() {
  if (status == TITLE) AppManager::getInstance().changeTitleScene();
  if (status == HOME) AppManager::getInstance().changeScene("MyPage");
  if (status == TITLE || status == HOME) status = EXIT;
}

Step<> Main::Initialize() {
  status = INITIALIZE;
  GameController::getInstance()->createSideUI();
  game().initMapGame();
  MapBannerLink::Enable = false;
  game().layerSet = LayerSet::getLayerSet();
  const Ref<StartMapScreen> cover = StartMapScreen::create();
  Connecting_Anim::create();
  AppManager& app = AppManager::getInstance();
  // The actors and the app reach battles, nests and guides through these hooks, so they are set
  // before any waiting starts.
  ActorDetector::tapTargets().startBattle = [] { return MapBattleManager::begin(BATTLEMODE::MAPBATTLE); };
  ActorDetector::tapTargets().openNest = MonsterNestEntrance::Create;
  // Passes true, unlike showGuide(), which opens the same view while the scene is still starting.
  app.showFirstTime = [](FirstNestView::EVENT event) { FirstNestView::Create(event, true); };
  app.spawnCheckinMonster = MapActors::spawnCheckinMonster;

  co_await checkMaster();
  const bool loaded = co_await LoadUser();
  // LoadUser() has already seen to the dialog, so there is nothing to do but stop. The same holds
  // for waitForMap() below.
  if (!loaded) co_return;
  game().main = object();
  game().updateUIHeader();
  ProfileIconFactory::Initialize();
  SoundManager::Instance()->BGMLoad(SoundManager::M_2FIELD);
  status = STARTVIEW;
  const bool shown = co_await waitForMap();
  if (!shown) co_return;

  // Loops without end, so it runs beside this method; awaiting it here would hold up the start for
  // good.
  runLasting(onUpdateBadge());
  if (game().isCallUIMainGame()) game().UIMenuBackGround->setActive(true);
  cover->fadeIn();
  status = STARTVIEWENDWAIT;
  // The reference turns empty when the cover is gone, so the guides don't begin underneath it.
  co_await until([cover] { return !cover; });
  game().state.setState(StateManager::STATE::INITEVENT);
  status = TUTEVENT;
  co_await TutorialEventCheck();

  status = MAP;
  game().state.setMap();
  // Turned off at the start of this method and back on only now, when the guides are done.
  MapBannerLink::Enable = true;
  PortalWorld::openPendingCheckin();
}

// Saves which monsters were beaten, so that they don't come back, however the player leaves the map.
void Main::destroyed() {
  if (GameController* controller = GameController::getInstance()) controller->savePending();
}

// Stops the map and explains why. Confirming starts the fade, the end of the fade sets HOME, and
// frame() then changes the scene.
void Main::giveUp(const std::string& head, const std::string& reason) {
  pauseGame();
  status = DIALOG;
  game().CallUIMainGame.reset();
  // The dialog and the fade may outlast this scene, so they get a guarded callback instead of a
  // bare this.
  const auto goHome = whileAlive([this] { status = HOME; });
  UIDialog::createFadePoint(head, reason + "\n\nホームに戻ります",
                            [goHome] { UIFade::create()->startFadeOut(goHome); });
}

Step<bool> Main::LoadUser() {
  const auto call = send<Net::Api::LoadUser>(nullptr);
  const double deadline = world().realTime() + timeoutSeconds;
  co_await until([&call, deadline] { return !call->isProcessing() || world().realTime() > deadline; });
  // The wait also ends at the deadline, so the call may still be running and have no response to
  // read.
  if (!call->isProcessing() && call->GetResponse().success) {
    // Comes first, because the lines below read the user that this response fills in.
    game().ResponseParse(call->GetResponse());
    game().restoreMapSpawnList();
    CrashReporter::setUserId(std::to_string(game().user->userInfo.userID));
    CrashReporter::leaveBreadcrumb("UserSet");
    co_return true;
  }
  // After a fatal error the shared dialog is open, and leads to the title.
  if (!game().state.isCommonConnectErrorDialog) giveUp("通信エラー", "ユーザー情報の取得に失敗しました");
  co_return false;
}

// Waits for the first location; the map's picture and the portals have time limits of their own.
Step<bool> Main::waitForMap() {
  using Status = MapController::MapStatus;
  resumeGame();
  const MapController& map = *MapController::instance;
  const double deadline = world().realTime() + timeoutSeconds;
  // Relies on the order of MapStatus: every value up to MapWait counts as still waiting.
  while (map.mapStatus <= Status::MapWait) {
    const Location& device = Location::instance();
    // The deadline counts only while no picture is being received and none is there. A failed or
    // disabled location service ends the wait at once.
    const bool silent = !map.bMapImageReceiveBusy && !map.googleMap->texture && world().realTime() > deadline;
    if (device.status() == Location::Status::failed || !device.enabledByUser || silent) {
      giveUp("位置取得失敗", "位置情報サービスを利用できません");
      co_return false;
    }
    co_await nextFrame();
  }
  co_return true;
}

// --- guides that are shown once

Step<> Main::TutorialEventCheck() {
  // Shows the guides that are due, one after another, and gathers the changed steps into a single
  // save at the end. The |= keeps an earlier true and still runs the next tellOnce().
  constexpr int nestLevel = OrvaneCommon::USERSTEP_FIRSTNEST_LEVEL;
  bool save = false;
  if (!game().isCallUIMainGame()) save |= co_await tellOnce(OrvaneCommon::USERSTEP_FirstMap);
  if (PortalWorld::isFakePortalDue()) save |= co_await tellOnce(OrvaneCommon::USERSTEP_FstFakePortalAppear);

  // A step of 1 below the required level is set back to 0, so the nest guide waits until the level
  // is reached.
  if (step(OrvaneCommon::USERSTEP_FirstNest) == 1 && game().user->level < nestLevel) {
    game().user->setUserStep(OrvaneCommon::USERSTEP_FirstNest, 0);
    save = true;
  }
  if (step(OrvaneCommon::USERSTEP_FirstNest) < 2 && game().user->level >= nestLevel)
    co_await showGuide(FirstNestView::EVENT::NEST);
  if (step(OrvaneCommon::USERSTEP_FirstRare) == 1) co_await showGuide(FirstNestView::EVENT::RARE);
  // The steps are read again here, so a change made while the guides were open counts at once.
  // Nests and rare monsters stay off until their step is 2.
  DataManager::instance->monster.SetNestPop(step(OrvaneCommon::USERSTEP_FirstNest) >= 2);
  DataManager::instance->monster.SetRarePop(step(OrvaneCommon::USERSTEP_FirstRare) >= 2);
  if (save) co_await saveStepsOrTell();
}

// Returns true when the step has changed and needs saving; false when it was told before or has no
// text.
Step<bool> Main::tellOnce(const char* scenario) {
  if (step(scenario) > 0 || !game().master.isTextAsset(scenario)) co_return false;
  Step<> telling = tellScenario(scenario);
  co_await telling;
  // Set after the telling, so a scenario that is broken off by leaving the scene isn't marked as
  // told.
  game().user->setUserStep(scenario, 1);
  co_return true;
}

// The guide must not change the game's state or start the next event: the scene is still starting.
Step<> Main::showGuide(FirstNestView::EVENT event) {
  const Ref<FirstNestView> guide = FirstNestView::Create(event, false);
  co_await until([guide] { return !guide; });
}

// Redraws the badges. Their values come with the portals' calls, so the map needs no call of its own.
Step<> Main::onUpdateBadge() {
  // Checks at once and then after each wait, in real time. A round that falls outside the MAP
  // state is skipped, not made up for later.
  for (;; co_await realSeconds(OrvaneCommon::BadgeUpdateWaitTime))
    if (game().state.state == StateManager::STATE::MAP) game().footerMenu->updateBadge(false);
}
