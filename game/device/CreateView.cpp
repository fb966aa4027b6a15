/*
 * Finds the address for a kind of page, loads it into a PageView and acts on the messages that
 * come back. show() builds the view on the first request and connects its events: a finished load
 * goes to OnLoadComplete, a link command to OnReceivedMessage, which hands moves on to move().
 * Menus are opened through openMenu, directly or by way of the home scene. Closing destroys the
 * view and clears webView_, so the next request builds a new one.
 */
#include "game/device/CreateView.h"

#include "engine/draw/Image.h"
#include "engine/fields/WholeNumber.h"
#include "engine/platform/Browser.h"
#include "game/base/OrvHttpSettings.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/device/UIWebViewDialog.h"
#include "game/ui/navigation/UIController.h"

using Orvane::MENUTYPE;
using Orvane::WEBVIEW_URL;

COMPONENT(CreateView)

std::function<void(MENUTYPE, int)> CreateView::openMenu;

namespace {

// The slashes at both ends keep a longer host name that merely contains these letters from
// matching.
constexpr const char* messenger = "/line.me/";

// Only the notices take the option; the other pages ignore it.
std::string addressOf(WEBVIEW_URL type, const std::string& option) {
  using Settings = Orvane::Net::OrvHttpSettings;
  switch (type) {
    case WEBVIEW_URL::INFORMATION:
      return Settings::web_announce_url() + option;
    case WEBVIEW_URL::LICENSE:
      return Settings::web_license_url();
    case WEBVIEW_URL::HELP:
      return Settings::web_help_url();
    case WEBVIEW_URL::TERMS_OF_USE:
      return Settings::web_terms_url();
    case WEBVIEW_URL::PRIVACY_POLICY:
      return Settings::web_privacy_url();
    case WEBVIEW_URL::SCT_LAW:
      return Settings::web_SCTlaw_url();
    case WEBVIEW_URL::FSM_LAW:
      return Settings::web_FSMlaw_url();
    case WEBVIEW_URL::MENU:
      return Settings::web_menu_url();
    case WEBVIEW_URL::NONE:
      break;
  }
  // NONE, or a value outside the enum, leads to the notices without the option.
  return Settings::web_announce_url();
}

// A missing argument becomes an empty text, which equals none of the words that the commands are
// compared with.
std::string argument(const PageView::Message& message, const char* name) {
  const std::string* value = message.arguments.get(name);
  return value ? *value : "";
}

void open(MENUTYPE menu, int detail = 0) {
  // Does nothing in a scene that has not set openMenu.
  if (CreateView::openMenu) CreateView::openMenu(menu, detail);
}

// Opens a menu of the home scene. On the map, the home scene is loaded first.
void openAtHome(MENUTYPE menu, const std::string& option = {}) {
  // The wish is stored before the change of scene starts, so that it is in place when the home
  // scene comes up.
  game().CallUIMyPage = {menu, option, ""};
  open(MENUTYPE::TOMYPAGE);
}

}  // namespace

// The picture only marks the place of the page in the template.
void CreateView::created() {
  if (Image* mark = object().find<Image>()) mark->setEnabled(false);
}

// --- pages

void CreateView::CreateWebView(WEBVIEW_URL urltype) { show(addressOf(urltype, optURL), optURL.empty()); }
// A page given by its address never shows its heading in the frame.
void CreateView::CreateWebView(std::string url) { show(std::move(url), false); }

// `named`: the page's heading is shown in the frame around it.
void CreateView::show(std::string url, bool named) {
  // The view and its listeners are made once and reused by later pages, so each event is handled
  // only once.
  if (!webView_) {
    Object& page = object().addChild("WebView");
    page.setAnchors({0, 0}, {1, 1});
    page.setSizeDelta({0, 0});
    webView_ = page.add<PageView>();
    webView_->verticalBar = Template("Prefabs/Parts/ScrollBar").instantiate<ScrollBar>(&page);
    missing_ = Template("Prefabs/Parts/PageMissing").instantiate(&page);
    webView_->addScheme("gorlen");
    webView_->addOutside(messenger);
    webView_->onMessage.add(*this, [this](const Message& message) { OnReceivedMessage(message); });
    webView_->onLoaded.add(*this, [this](bool success, const std::string&) { OnLoadComplete(success); });
  }
  // spURL replaces the requested page, so the heading in the frame is dropped as well. This is set
  // before loading starts.
  webView_->headingInFrame = named && spURL.empty();
  LoadURL(spURL.empty() ? url : spURL);
}

void CreateView::LoadURL(const std::string& in_url) {
  if (webView_) webView_->load(in_url);
}

// Handles three cases: a loaded page is shown; a failure with an earlier page changes nothing
// visible; a failure without one shows missing_ and plans another try.
void CreateView::OnLoadComplete(bool success) {
  if (!webView_) return;
  // When a link leads nowhere, the page before it stays.
  const bool nothing = !success && webView_->address().empty();
  missing_->setActive(nothing);
  if (nothing)
    after(webView_->object(), Orvane::Net::OrvHttpSettings::networkRetryWait / 1000.f, [page = webView_] {
      // Another page may have loaded during the wait, so the address is checked again. The wait
      // holds the page itself, because webView_ can be null or a newer view by then.
      if (page->address().empty()) page->reload();
    });
  if (!success) return;
  isShow = true;
  webView_->show();
}

void CreateView::Show() {
  // isShow mirrors the view's state, so a second call in a row does nothing. Hide() works the same
  // way.
  if (isShow || !webView_) return;
  isShow = true;
  webView_->show();
}

void CreateView::Hide() {
  if (!isShow || !webView_) return;
  isShow = false;
  webView_->hide();
}

bool CreateView::TryBackView() {
  if (!CheckCanBackView()) return false;
  webView_->goBack();
  return true;
}

bool CreateView::TryForwardView() {
  if (!webView_ || !webView_->canGoForward()) return false;
  webView_->goForward();
  return true;
}

// Expects the view held in webView_, since that reference is cleared whichever view is passed.
// After this, the functions that test webView_ do nothing until show() builds a new view.
void CreateView::ViewClose(PageView& webView) {
  isShow = false;
  webView.hide();
  webView.object().destroy();
  webView_ = nullptr;
}

void CreateView::ViewClosefromApplication() {
  if (webView_) ViewClose(*webView_);
}

// False, without a page or a function, means that the key was not used here.
bool CreateView::backPressed() {
  if (!webView_ || !onBack_) return false;
  onBack_();
  return true;
}

// --- commands in links

void CreateView::OnReceivedMessage(const Message& message) {
  if (message.scheme == "gorlen" && message.path == "move") move(message);
  if (message.path == "close" && argument(message, "rel") == "ZIV") {
    // Only these three codes close the page; with another code, or none, it stays open.
    const std::string code = argument(message, "code");
    if (code == "ok" || code == "error" || code == "cancel") ViewClosefromApplication();
  }
  if (message.raw.find(messenger) != std::string::npos) Browser::instance().open(message.raw);
}

// The page closes before the target is read, so a command with an unknown `to` or `type` still
// closes it and then opens nothing.
void CreateView::move(const Message& message) {
  ViewClosefromApplication();
  // Notices shown inside a dialog need the dialog closed too; dialogs of other kinds are not
  // touched here.
  if (UIWebViewDialog* dialog = object().findInParents<UIWebViewDialog>();
      dialog && dialog->urlType == WEBVIEW_URL::INFORMATION)
    dialog->ButtonEventAgree();
  auto& state = game().state;
  // The INITEVENT state is left before a menu is opened.
  if (state.state == Orvane::StateManager::STATE::INITEVENT) state.setMap();

  const std::string to = argument(message, "to"), type = argument(message, "type");
  if (to == "shop") {
    if (type == "dia") TransitionShop(MENUTYPE::SHOP);
    if (type == "item") TransitionShop(MENUTYPE::ITEMSHOP);
    if (type == "medal") TransitionShop(MENUTYPE::MEDALSHOP);
  } else if (to == "gacha") {
    if (type == "dia") TransitionGacha(DIAMOND);
    if (type == "coin") TransitionGacha(COIN);
    if (type == "event") TransitionGacha(TICKET);
  } else if (to == "present") {
    TransitionPresent();
  } else if (to == "badgeExchange") {
    // Without a campaign the player goes to the map or home menu; an id that is not a whole number
    // opens nothing.
    if (!message.arguments.contains("campaign_id")) return TransitionFailed();
    if (const auto id = wholeNumber<int>(argument(message, "campaign_id"))) TransitionBadgeExchange(*id);
  }
}

void CreateView::TransitionShop(MENUTYPE type) {
  isOnMap() ? openAtHome(type) : open(type);
  TransitionEnd();
}

void CreateView::TransitionGacha(GachaType type) {
  // The order must follow GachaType, which is the index: TICKET is 2 and gives "EVENT". By way of
  // the home scene the tab travels as this text, otherwise as the number.
  constexpr const char* tabs[] = {"DIAMOND", "COIN", "EVENT"};
  isOnMap() ? openAtHome(MENUTYPE::GACHA, tabs[type]) : open(MENUTYPE::GACHA, type);
  TransitionEnd();
}

void CreateView::TransitionPresent() {
  // Opened directly, on the map as well, unlike the shops and the gacha.
  open(MENUTYPE::PRESENT);
  TransitionEnd();
}

void CreateView::TransitionBadgeExchange(int campaignID) {
  open(MENUTYPE::BADGEEXCHANGE, campaignID);
  TransitionEnd();
}

void CreateView::TransitionFailed() {
  // Falls back to the main menu of the scene that the player is in.
  open(isOnMap() ? MENUTYPE::MAP : MENUTYPE::MYPAGE);
  TransitionEnd();
}

// Keeps the home scene from covering the opened menu with its own when the notices close.
void CreateView::TransitionEnd() {
  auto& state = game().state;
  if (!state.isInformation) state.isInformationFromTransiton = true;
}
