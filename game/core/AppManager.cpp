/*
 * Gathers what the whole app shares: scene changes, one common message dialog, the reaction to
 * server errors, the event that follows a closed screen, and a device id. Failed requests pass
 * through `checkError` or `checkFatalError`, which read the event flags and pick a message. Those
 * messages end in `createUserWaitDialog`, which shows one dialog at a time and queues the
 * callbacks of later callers. Closing it restores the hidden controls and runs the queue.
 */
#include "game/core/AppManager.h"

#include "engine/input/Input.h"
#include "engine/platform/Browser.h"
#include "game/base/OrvaneCommon.h"
#include "game/core/Belongings.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/core/OrvaneKey.h"
#include "game/data/Actor.h"
#include "game/net/api/SendLog.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/ScreenMasks.h"

namespace Orvane {
namespace {

using Events = CommonEventInfo;

std::unique_ptr<AppManager> instance;

Events& events() { return game().commonEventInfo; }
StateManager& gameState() { return game().state; }

}  // namespace

AppManager& AppManager::getInstance() {
  if (!instance) instance = std::make_unique<AppManager>();
  return *instance;
}

// Destroys the instance with its queue and cached id. The next `getInstance` builds a new one, so
// references from before must not be kept.
void AppManager::renew() { instance.reset(); }

// --- scenes

void AppManager::changeScene(const std::string& name, bool change) {
  // The name is recorded even when `change` is false and no scene is loaded.
  sceneName = name;
  if (!change) return;
  gameState().isCommonConnectErrorDialog = false;
  // Callbacks still waiting for a dialog are dropped, not run, when the scene changes.
  waiting_.clear();
  world().loadScene(name);
}

void AppManager::changeTitleScene() {
  if (getActiveScene() != "Title") changeScene("Title");
}

Vec2 AppManager::deviceResolutionSize() const {
  const Vec2 pixels = input().screen();
  // Scales the screen to a height of 960 and keeps its proportions: 1080 by 1920 becomes 540 by
  // 960.
  return {pixels.x * 960 / pixels.y, 960};
}

// --- the shared dialog

UIDialog* AppManager::createUserWaitDialog(Callback callback, const std::string& headstr,
                                           const std::string& mainstr) {
  // Queued before the check for an open dialog. A second caller therefore gets null and no message
  // of its own, but its callback still runs when the open dialog closes.
  if (callback) waiting_.push_back(std::move(callback));
  if (gameState().isCommonConnectErrorDialog) return nullptr;
  gameState().isCommonConnectErrorDialog = true;
  if (Connecting_Anim* indicator = Connecting_Anim::getInstance()) indicator->hide();
  // The mask and the map button are hidden while the dialog is up. Their earlier state is
  // remembered, so that closing does not switch on something that was off before.
  frontMask_ = ScreenFrontMask::Status();
  ScreenFrontMask::SetActive(false);
  const Ref<Object> mapButton = game().mapButton;
  mapButton_ = mapButton && mapButton->activeSelf();
  if (mapButton_) mapButton->setActive(false);
  const auto close = [this] { closeUserWaitDialog(); };
  UIDialog* dialog = events().checkFlag(Events::fMaintenance)
                         ? UIDialog::createMaintenanceDialog(mainstr, headstr, close)
                         : UIDialog::createFadePoint(headstr, mainstr, close);
  // No dialog means no button to close it, so the waiting callbacks run at once.
  if (!dialog) closeUserWaitDialog();
  return dialog;
}

void AppManager::closeUserWaitDialog() {
  // Cleared before the callbacks run, so that one of them can open the next dialog.
  gameState().isCommonConnectErrorDialog = false;
  if (frontMask_) ScreenFrontMask::SetActive(true);
  if (const Ref<Object> button = game().mapButton; button && mapButton_) button->setActive(true);
  // The queue is emptied first. A callback that opens a new dialog or changes the scene alters the
  // fresh list and not the one being walked through.
  for (const Callback& callback : std::exchange(waiting_, {}))
    world().guard(nullptr, "dialog closed", callback);
}

AppManager::Callback AppManager::toTitle() {
  return [this] { changeScene("Title"); };
}

UIDialog* AppManager::createErrorDialog(Callback callback, const std::string& addText,
                                        const Response* response) {
  std::string text = "通信に失敗しました";
  if (!addText.empty()) text += "\n" + addText;
  if (response) {
    const int code = static_cast<int>(response->errorcode);
    // A response with code 12 adds its message followed by "[12]". A failure with code 0 carries
    // no error code to show, so it gets the status line.
    text += response->success || code != 0 ? "\n" + response->message + "[" + std::to_string(code) + "]"
                                           : "\nSTATUS エラー";
  }
  return createUserWaitDialog(std::move(callback), "通信エラー", text);
}

// Shows a message even when no flag is set: the last branch is the ordinary connection error. The
// result tells only whether a flag was set. Maintenance comes first, then a new app, then new
// data, and in these three cases `callback` is discarded because the way leads back to the title.
bool AppManager::checkError(Callback callback, const std::string& addText, const Response* response) {
  const bool any = events().checkFlag(Events::sAll);
  if (events().checkFlag(Events::fMaintenance))
    createUserWaitDialog(toTitle(), "メンテナンス中", "メンテナンス中です。\nタイトルに戻ります。");
  else if (events().checkFlag(Events::fNewApp))
    gotoStoreURL();
  else if (events().checkFlag(Events::fNewAssetBundle | Events::fNewMasterUpdateWithReboot))
    createUserWaitDialog(toTitle(), "データ更新",
                         "重要なデータが更新されました。\n読み込みのためタイトルに戻ります。");
  else
    createErrorDialog([callback = std::move(callback)] { whenBelongingsKnown(callback); }, addText, response);
  return any;
}

// Returns true when the error has been dealt with here and the caller should not go on as usual.
// The flags are tested before the error code, so they count even with code 0.
bool AppManager::checkFatalError(int errorcode, bool isApiError) {
  if (events().checkFlag(Events::fMaintenance)) {
    const std::string info = events().getInfo(Events::fMaintenance).value_or("");
    createUserWaitDialog(toTitle(), "メンテナンス中",
                         info.empty() ? "メンテナンス中の為、アプリをプレイできません" : info);
    return true;
  }
  if (events().checkFlag(Events::fNewApp)) {
    gotoStoreURL();
    return true;
  }
  if (events().checkFlag(Events::fNewAssetBundle | Events::fNewMasterUpdateWithReboot)) {
    // On the title scene there is nowhere to return to, so no dialog opens, but the result is
    // still true.
    if (getActiveScene() != "Title")
      createUserWaitDialog(toTitle(), "データ更新",
                           "重要なデータが更新されました。\n読み込みのためタイトルに戻ります。");
    return true;
  }
  // Errors that did not come from the API, and code 0, are left to the caller.
  if (errorcode == 0 || !isApiError) return false;
  using enum Net::Api::OrvApiConst::ErrorCode;
  // Stays in use for codes that the switch does not name. The number is added to the message in
  // either case.
  const char* reason = "通信エラーが発生しました";
  switch (Net::Api::OrvApiConst::ErrorCode{errorcode}) {
    case API_ERROR_SESSION:
    case API_ERROR_NO_TOKEN:
    case API_ERROR_INVALID_TOKEN:
      reason = "サーバーとの接続が切れました";
      break;
    case API_ERROR_IN_MAINTENANCE:
      reason = "メンテナンス中です";
      break;
    case API_ERROR_INVALID_APP_VERSION:
      reason = "アプリの更新が必要です";
      break;
    case API_ERROR_INVALID_ASSET_VERSION:
      reason = "データの更新が必要です";
      break;
    default:
      break;
  }
  createUserWaitDialog(toTitle(), "通信エラー",
                       std::string(reason) + "\nタイトルに戻ります。[" + std::to_string(errorcode) + "]");
  return true;
}

void AppManager::gotoStoreURL() {
  createUserWaitDialog(
      [this] {
        // Opening the store also returns to the title, so the scene that was running is not
        // resumed.
        Browser::instance().open("market://details?id=" + OrvaneKey::getAppID());
        changeScene("Title");
      },
      OrvaneCommon::AppName, "新しいバージョンがあります。\nダウンロードして下さい。");
}

void AppManager::createAppExitDialog() {
  // Keeps repeated presses of the back key from stacking several dialogs.
  if (quitDialog_) return;
  UIDialog* dialog = UIDialog::create("CanvasPoint", "FadePoint", {}, UIDialog::SMALL);
  if (!dialog) return;
  quitDialog_ = true;
  dialog->setHeadString("アプリケーション終了");
  dialog->setMainString(std::string(OrvaneCommon::AppName) + "を終了します。よろしいですか？");
  dialog->setMainStringAlignment(Align::middleCenter);
  dialog->setOKButton(UIDialog::CALLBACK, [] { world().quit(); });
  // The flag stays set for 0.2 s after the dialog closes, so that the back key that closed it opens no new
  // one.
  const auto release = [this] {
    if (Object* controller = world().find("GameController"))
      after(*controller, 0.2f, [this] { quitDialog_ = false; });
  };
  dialog->setCancelButton(UIDialog::CALLBACK, release);
  // Registered here as well as on the cancel button, so the flag is also released when the dialog
  // is destroyed in another way.
  dialog->setDestroyCallback(release);
}

// --- after a menu, production or battle has closed

bool AppManager::nextEvent(std::initializer_list<std::pair<const char*, FirstTime>> steps) {
  // Returns true when something was started that the player has to finish first. On MyPage that is
  // the login bonus. On the map it is the first listed step whose stored value is 1, so the order
  // of `steps` sets the priority. The check-in monster and the map state follow only when no such
  // step was started.
  if (getActiveScene() == "MyPage") {
    if (gameState().isLoginBonus && showLoginBonus) return showLoginBonus(true), true;
    gameState().setState(StateManager::STATE::MYPAGE);
  } else if (isOnMap()) {
    for (const auto& [step, event] : steps)
      if (showFirstTime && game().user->getUserStep(step) == 1) return showFirstTime(event), true;
    if (spawnCheckinMonster) spawnCheckinMonster();
    gameState().setMap();
  }
  return false;
}

Object* AppManager::createPrefab(const std::string& path, const std::string& joinObject, bool bPoint,
                                 bool bActive) {
  const Template prefab = LoadManager::load(path);
  if (!prefab) return nullptr;
  // The object is created without a parent and then attached to the point or panel canvas, as
  // `bPoint` says.
  Object& made = prefab.instantiate(nullptr, bActive);
  if (bPoint)
    LayerSet::setParentCanvasPoint(made, joinObject);
  else
    LayerSet::setParentCanvasPanel(made, joinObject);
  return &made;
}

// --- the device

std::string AppManager::getTRID(bool force) {
  // `force` bypasses the cached id, so that a `callBackTRID` set later can replace the fallback
  // built from the actor's guid.
  if (!force && !trid_.empty()) return trid_;
  if (!callBackTRID.empty()) return trid_ = callBackTRID;
  std::string guid = Actor().actorGuid;
  // Inserts from the back to the front, because each dash would shift the positions after it. 32
  // characters end up in groups of 8, 4, 4, 4 and 12. `insert` throws if the guid has fewer than
  // 20 characters.
  for (const std::size_t at : {20, 16, 12, 8}) guid.insert(at, "-");
  return trid_ = "NOTRID-" + guid;
}

void AppManager::sendActionLog(const std::string& message, const std::optional<std::string>& info1,
                               const std::optional<std::string>& info2) {
  // Nothing is sent unless `isActiveSceneLogin` agrees. Without `info1` the name of the active
  // scene takes its place.
  if (isActiveSceneLogin()) Net::Api::ActionLog::Send(message, info1 ? info1 : getActiveScene(), info2);
}

void AppManager::resetInput() { input().drop(); }

}  // namespace Orvane
