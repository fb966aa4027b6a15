/*
 * Fills menu screens with a web page. A menu loader builds the screen and sets its page type,
 * which picks the title and the footer's return action. The web view is created later, in the
 * frame routine, when the screen's controller has reached WAIT. Back presses from the web view and
 * from the footer end in the same handler.
 */
#include "game/device/UIWebViewPage.h"

#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/UIPageFooter.h"

using Orvane::UIController;

COMPONENT(UIWebViewPage)

void UIWebViewPage::SetUrlType(WEBVIEW_URL type) {
  urlType_ = type;
  SetTitle();
  SetPageFooterButton();
}

void UIWebViewPage::SetTitle() {
  titleImage->sprite = game().GetTextureSet().GetWebHeaderLabel(urlType_);
  titleImage->setNativeSize();
}

void UIWebViewPage::SetPageFooterButton() {
  if (UIPageFooter* footer = UIPageFooter::Create(object()))
    footer->SetReturnEvent([this] { BackButtonEvent(); });
}

void UIWebViewPage::started() {
  webview->SetBackEventFunc([this] { BackButtonEvent(); });
}

void UIWebViewPage::frame() {
  // isOpen_ lets this run once. The options are read only here, so a later change of url_option
  // has no effect on the open page.
  if (!isOpen_ && controller().state() == UIController::WAIT) {
    isOpen_ = true;
    if (!url_option.empty()) webview->optURL = url_option;
    webview->CreateWebView(urlType_);
  }
  game().state.isDialog ? webview->Hide() : webview->Show();
}

void UIWebViewPage::BackButtonEvent() {
  // A press while the controller is in another state is dropped. When TryBackView returns true,
  // the press is used up and the screen stays.
  if (controller().state() != UIController::WAIT || webview->TryBackView()) return;
  if (backEvent_)
    backEvent_();
  else if (CreateView::openMenu)
    CreateView::openMenu(Orvane::MENUTYPE::MAINMENU, 0);
  if (isOpen_) webview->ViewClosefromApplication();
}

Step<> UIWebViewPage::newWebView(std::string url) {
  // The old view must be gone before CreateWebView runs again, and spURL must be set before that
  // call.
  co_await until([this] { return !webview->checkWebViewAlive(); });
  co_await nextFrame();
  webview->spURL = url;
  webview->CreateWebView(WEBVIEW_URL::HELP);
}

namespace {

using Orvane::FooterMenu;
using Orvane::WEBVIEW_URL;

template <WEBVIEW_URL url>
void openPage(FooterMenu& footer, const Orvane::MenuInfo& info, const FooterMenu::Action& action) {
  footer.buildScreen(info, [action](Object& screen) {
    UIWebViewPage& page = screen.get<UIWebViewPage>();
    page.SetUrlType(url);
    if (url == WEBVIEW_URL::INFORMATION && isOnMap())
      page.SetBackEvent([] { game().setUITransition(Orvane::MENUTYPE::MAP); });
    // Runs last, so the caller's action can replace the back event set above.
    if (action) action(screen);
  });
}

}  // namespace

MENU_LOADER(NOTICE, openPage<WEBVIEW_URL::INFORMATION>)
MENU_LOADER(HELP, openPage<WEBVIEW_URL::HELP>)
MENU_LOADER(LICENCE, openPage<WEBVIEW_URL::LICENSE>)
MENU_LOADER(PRIVACY, openPage<WEBVIEW_URL::PRIVACY_POLICY>)
MENU_LOADER(TERMS, openPage<WEBVIEW_URL::TERMS_OF_USE>)
MENU_LOADER(TERMSMENU, openPage<WEBVIEW_URL::MENU>)
