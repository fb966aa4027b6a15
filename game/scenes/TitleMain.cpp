/*
 * Runs the title screen, from the tap on a button to the next scene. A start goes through
 * Initialize(), which asks the servers first and then either logs in with the stored account or
 * leads through the terms, the privacy policy and the signup; both ways meet in AsyncNextScene().
 * While such a flow runs the buttons are disabled, and a flow that comes back to the title must
 * enable them again. The preferences decide which way is taken, so clearing or transferring an
 * account is followed by a new run of Initialize().
 */
#include "game/scenes/TitleMain.h"

#include <filesystem>

#include "engine/platform/Location.h"
#include "engine/platform/Preferences.h"
#include "engine/skeleton/Skeleton.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/SystemInfo.h"
#include "game/core/AssetBundleManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/SceneSteps.h"
#include "game/core/ServerEventManager.h"
#include "game/device/CrashReporter.h"
#include "game/device/UIWebViewDialog.h"
#include "game/map/OSMStaticMapLoader.h"
#include "game/net/api/DoLogin.h"
#include "game/net/api/LoadSteps.h"
#include "game/net/api/SetRelationID.h"
#include "game/scenes/DataMigrationInput.h"
#include "game/social/accounts/TwitterManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIFade.h"

using namespace Orvane;
using namespace Orvane::Net::Api;

COMPONENT(TitleMain)

namespace {

StateManager& gameState() { return game().state; }

}  // namespace

void TitleMain::created() {
  StartButton->onClick.add(*this, [this] { OnStartButtonClick(); });
  TwitterButton->onClick.add(*this, [this] { OnTwitterButtonClick(); });
  // AsyncNextScene() stores the 1 when the server has accepted the link; from then on the button
  // stays hidden as long as the preferences keep it.
  TwitterButton->object().setActive(TwitterManager::isOffered() &&
                                    Preferences::current().number(TwitterManager::TWITTER_AUTHED_KEY) != 1);
  CacheButton->onClick.add(*this, [this] { OnCacheButtonClick(); });
  DataMigrationButton->onClick.add(*this, [this] { OnDataMigrationButtonClick(); });
  gameState().SetQuitAppInTitle(false);
}

void TitleMain::started() {
  GameController::getInstance()->loadOptions();
  SoundManager::Instance()->VolumeSet();
  SoundManager::Instance()->PlayBGM(SoundManager::M_6NAMING_FO);
  Connecting_Anim::create();
  UIFade* curtain = UIFade::create();
  curtain->startFadeIn([curtain] { UIFade::destroy(curtain); });
  AppManager::getInstance().ad.viewBanner();
  gameState().SetQuitAppInTitle(true);
  // The previous scene's state would still affect the back key.
  gameState().setState(StateManager::STATE::NONE);
}

// Switches the whole title between idle and busy: the four buttons, the banner and the permission
// to quit change together. A path that ends on the title without passing true here would leave the
// player with dead buttons.
void TitleMain::ButtonsEnable(bool enable) {
  for (const Ref<Button>& button : {StartButton, TwitterButton, CacheButton, DataMigrationButton})
    button->interactable = enable;
  if (enable) {
    // setTap() has replaced the start button's animation, so the idle one has to be started again.
    Skeleton& figure = StartButton->object().get<Skeleton>();
    figure.resetSlots();
    figure.play("btn_login", true);
  }
  ADManager& ad = AppManager::getInstance().ad;
  enable ? ad.viewBanner() : ad.closeBanner();
  gameState().SetQuitAppInTitle(enable);
}

void TitleMain::setTap() {
  StartButton->object().get<Skeleton>().play("btn_wait", false);
  playSE(tapSound);
}

// Runs `then` when the tapped button has sprung back.
void TitleMain::EventTap(Object& button, std::function<void()> then) {
  // Disabled before the animation, not after it, so that a second tap in these 0.2 seconds can't
  // start a second flow.
  ButtonsEnable(false);
  setTap();
  tween(object(), 1.2f, 1, 0.2f, [&button](float scale) { button.setScale(scale); }).then(std::move(then));
}

void TitleMain::OnTwitterButtonClick() {
  EventTap(TwitterButton->object(), [this] { run(connectTwitter()); });
}

Step<> TitleMain::connectTwitter() {
  // Only remembers the sign-in. The link needs an account on the server, so AsyncNextScene() sends
  // it after the login or the signup.
  linksTwitter_ = co_await TwitterManager::Connect();
  TwitterButton->object().setActive(!linksTwitter_);
  ButtonsEnable(true);
}

// --- the start

void TitleMain::OnStartButtonClick() {
  EventTap(StartButton->object(), [this] { run(Initialize()); });
}

// Runs on a tap, but also after startOver() and after a successful transfer. It therefore takes
// nothing over from an earlier run and reads the account from the preferences each time.
Step<> TitleMain::Initialize() {
  gameState().SetQuitAppInTitle(false);
  Location::instance().start();  // so that the location is known when the map needs it
  co_await seconds(0.1);
  {
    // Lives until the end of the block, so it covers both requests and is gone before the login or
    // the terms begin.
    const Connecting busy;
    const GetServers::Response servers = co_await RequestServerAddress();
    if (!servers.success) co_return ViewErrorDialog("サーバー接続エラー", &servers);
    co_await RequestCommonFlagAsync();
  }
  // Read only now, because the request awaited above brings the result. A server error goes first,
  // even when a reset is wanted as well.
  const auto& state = ServerEventManager::currentResetReason();
  if (state.isServerError) co_return ViewErrorDialog("サーバー接続エラー", ServerEventManager::response());
  if (state.isNeedGameReset) co_return ViewErrorDialog(state.Info);

  CrashReporter::leaveBreadcrumb("logo:userInit");
  if (LoadUserData()) {
    co_await login();
  } else {
    CrashReporter::setUserId("GuestUser");
    CrashReporter::leaveBreadcrumb("logo:userDecision");
    askForTerms();
  }
}

Step<GetServers::Response> TitleMain::RequestServerAddress() {
  const auto call = send<GetServers>(nullptr);
  co_await *call;
  co_return call->GetResponse();
}

Step<> TitleMain::RequestCommonFlagAsync() {
  // A request that an earlier title screen has sent is awaited instead of a new one.
  ServerEventManager::Request({});
  // The result isn't returned from here; Initialize() reads it from ServerEventManager.
  co_await until([] { return !ServerEventManager::isProcessing(); });
}

// Whether this device holds an account that has not moved to another device.
bool TitleMain::LoadUserData() {
  // The UUID alone is not enough: startOver() keeps it but sets the migration number to 1, which
  // makes this false and leads to the signup. The signup sets the number back to 0 when it stores
  // the new account.
  return !UserInfo::GetUUID().empty() &&
         Preferences::current().number(OrvaneCommon::USERMIGRATIONPrefsKey) != 1;
}

// Has three ends: a success goes on to the next scene, an account that the server doesn't know
// goes to startOver(), and other errors are shown while the player stays on the title.
Step<> TitleMain::login() {
  const auto call = send<DoLogin>(nullptr, UserInfo::GetUUID());
  co_await replyTo(call);
  const DoLogin::Response& reply = call->GetResponse();
  if (reply.success) {
    co_await AsyncNextScene();
    co_return;
  }
  if (reply.errorcode == OrvApiConst::ErrorCode::Account_Login_No_User) co_return startOver();
  AppManager::getInstance().checkError({}, "ログインエラー", &reply);
  // checkError() gets no action that leaves the scene, so the title must become usable again.
  ButtonsEnable(true);
}

// Empties the preferences except for a few keys and marks the account as moved. The old UUID stays
// because the signup sends it along when it creates the replacement. The buttons remain disabled,
// since closing the dialog runs Initialize() again.
void TitleMain::startOver() {
  Preferences& preferences = Preferences::current();
  std::vector<const char*> staying = {OrvaneCommon::UUIDPrefsKey, OrvaneCommon::OPTIONPrefsKey};
  // The new account will be linked to the Twitter account that the player has signed in to on this screen.
  if (linksTwitter_)
    staying.insert(staying.end(), TwitterManager::signIn.begin(), TwitterManager::signIn.end());
  std::map<const char*, std::string> kept;
  // Copied before clear(), which would take these values with it.
  for (const char* key : staying) kept[key] = preferences.text(key);
  preferences.clear();
  dropPlayer();
  for (const auto& [key, value] : kept)
    if (!value.empty()) preferences.set(key, value);
  // Without this mark the next Initialize() would log in with the same unknown UUID and end here
  // again. It is flushed before the dialog opens, so it also holds when the game is killed while
  // the dialog is shown.
  preferences.set(OrvaneCommon::USERMIGRATIONPrefsKey, 1);
  preferences.flush();
  Dialog()
      .head("移行済みのアカウント")
      .text(
          "ゲームデータを移行済みです。\n新規に開始します。\n\n"
          "データの移行にお心当たりがない場合は、新規開始後「お問い合わせ」よりご連絡ください。")
      .close([this] { run(Initialize()); })
      .open();
}

// Needs an account that the server knows: login() comes here after its success, the signup after
// it has stored the new account.
Step<> TitleMain::AsyncNextScene() {
  const Connecting busy;
  if (linksTwitter_) {
    const auto link = send<SetRelationID>(nullptr, OrvApiConst::IDRelationType_Twitter,
                                          TwitterManager::UserID(), std::vector<std::string>(), true);
    co_await *link;
    if (!link->GetResponse().success) {
      // The sign-in is given up when the server refuses the link, and the player doesn't go on to
      // the next scene.
      TwitterManager::Logout();
      co_return ViewErrorDialog("ログインエラー (ERR003)", &link->GetResponse());
    }
    // Stored only after the server's consent; otherwise created() would hide the button though
    // there is no link.
    Preferences::current().set(TwitterManager::TWITTER_AUTHED_KEY, 1);
    Preferences::current().flush();
  }
  const auto call = send<LoadSteps>(nullptr);
  co_await *call;
  AppManager& app = AppManager::getInstance();
  // The following scenes decide by these steps which guides to show, so without them the way leads
  // back to the title.
  if (!call->GetResponse().success) {
    app.checkError([&app] { app.changeScene("Title"); }, {}, &call->GetResponse());
    co_return;
  }
  game().user->userStep = call->GetResponse().steps;
  app.ad.sendOfferWallSdkID();
  GameController::getInstance()->isTouchEffect = true;
  app.changeScene(nextSceneName);
}

// --- a new player

void TitleMain::askForTerms() {
  UIWebViewDialog* dialog = UIWebViewDialog::create({});
  dialog->SetUrlType(WEBVIEW_URL::TERMS_OF_USE);
  dialog->SetCaption(WEBVIEW_URL::TERMS_OF_USE);
  dialog->SetMessage("利用規約に同意しますか？");
  dialog->SetAgreeButton([this] { askForPrivacy(); });
  dialog->SetCancelButton([this] { ButtonsEnable(true); });
}

void TitleMain::askForPrivacy() {
  UIWebViewDialog* dialog = UIWebViewDialog::create({});
  dialog->SetUrlType(WEBVIEW_URL::PRIVACY_POLICY);
  dialog->SetCaption(WEBVIEW_URL::PRIVACY_POLICY);
  dialog->SetMessage("プライバシーポリシーに同意しますか？");
  dialog->SetAgreeButton([this] { openSignup(); });
  dialog->SetCancelButton([this] { ButtonsEnable(true); });
}

void TitleMain::openSignup() {
  // The same signup object serves each attempt. Without the removal, a player who cancels once and
  // tries again would have two listeners, and AsyncNextScene() would run twice.
  signup->OnCloseYes.removeAll();
  signup->OnCloseNo.removeAll();
  signup->OnCloseYes.add(*this, [this] {
    CrashReporter::leaveBreadcrumb("NewUserSet");
    run(AsyncNextScene());
  });
  signup->OnCloseNo.add(*this, [this] { ButtonsEnable(true); });
  signup->ViewDialog();
}

// --- clearing the cache

void TitleMain::OnCacheButtonClick() {
  ButtonsEnable(false);
  setTap();
  Dialog()
      .head("キャッシュクリア確認")
      .text("ダウンロードしたキャッシュデータを\nクリアしてよろしいですか？")
      .ok(UIPageFooter::ENTER, [this] { completeCacheOkAction(); })
      .cancel(UIPageFooter::CANCEL, [this] { ButtonsEnable(true); })
      .open();
}

// Removes downloaded files and map pictures but not the account. The stored version is reset along
// with them, as it would otherwise describe data that is gone. The buttons need no enabling,
// because the scene is left.
void TitleMain::completeCacheOkAction() {
  AssetBundleManager::getInstance().clearCache();
  OSMStaticMapLoader::deleteCacheOSM();
  SystemInfo::setAssetBundleVersion("0");
  Preferences::current().flush();
  AppManager::getInstance().changeScene("Logo");
}

// --- an account from another device

void TitleMain::OnDataMigrationButtonClick() {
  ButtonsEnable(false);
  setTap();
  // Kept in transfer_, because the dialog must outlast the tap on ENTER: it stays open during the
  // check, and endDataMigration() closes it.
  transfer_ = Dialog(UIDialog::MEDIUM)
                  .head("アカウント引継ぎ")
                  .body(Template("Prefabs/UI/MainMenu/UserDataMigration/DataMigrationInputDialog"))
                  .ok(
                      UIPageFooter::ENTER, [this] { completeDataMigrationOkAction(); }, true)
                  .cancel(UIPageFooter::CANCEL, [this] { ButtonsEnable(true); })
                  .open();
}

void TitleMain::completeDataMigrationOkAction() {
  playSE(tapSound);
  // Keeps the form from being used again while the check is under way; the dialog itself holds the
  // lock.
  transfer_->lock = transfer_->object().get<CanvasGroup>().lock("account transfer");
  auto* input = transfer_->object().findInChildren<DataMigrationInput>();
  // True means that the answer will come through the callback. False means that the input was
  // refused at once, and then closing the message below calls endDataMigration() in its place.
  if (input->CheckUserID_Password([this](bool success) { endDataMigration(success); })) return;
  Dialog()
      .head("アカウント引継ぎ")
      .text("入力された情報が不正です")
      .close([this] { endDataMigration(false); })
      .open();
}

void TitleMain::endDataMigration(bool success) {
  if (!success) {
    ButtonsEnable(true);
    return transfer_->onCloseEventClick(1);
  }
  // The buttons stay disabled here, unlike after a failure, because Initialize() follows directly
  // and starts the game with the transferred account.
  const auto playOn = [this] {
    transfer_->onCloseEventClick(0);
    AppManager::getInstance().ad.setGUID(OrvApiStats::encodedUserIDforOfferWall(), {});
    run(Initialize());
  };
  Dialog().head("アカウント引継ぎ").text("アカウント引継ぎが完了しました").close(playOn).open();
}

// --- failures

void TitleMain::ViewErrorDialog(const std::string& reason, const Response* response) {
  ButtonsEnable(true);
  AppManager& app = AppManager::getInstance();
  // Must come after ButtonsEnable(true), which has just shown the banner; in the other order it
  // would remain during the error dialog.
  app.ad.closeBanner();
  // On the title, checkFatalError() accepts a data update without a dialog; the failure must still be shown.
  if (!app.checkFatalError(0, false) || !gameState().isCommonConnectErrorDialog)
    app.createErrorDialog([&app] { app.changeScene("Title"); }, reason, response);
}
