#include "game/device/UIWebViewPage.h"

#include "game/core/GameManager.h"
#include "game/ui/UIPageFooter.h"
#include "game/ui/UITexutreSet.h"

using Orvane::GameManager;
using Orvane::UIController;

COMPONENT(UIWebViewPage)

void UIWebViewPage::SetUrlType(WEBVIEW_URL type) {
  urltype = type;
  SetTitle();
  SetPageFooterButton();
}

void UIWebViewPage::SetTitle() {
  titleImage->sprite = GameManager::getInstance().GetTextureSet().GetWebHeaderLabel(urltype);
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
  if (!openwebview && controller().state() == UIController::WAIT) {
    openwebview = true;
    if (!url_option.empty()) webview->optURL = url_option;
    webview->CreateWebView(urltype);
  }
  GameManager::getInstance().state.isDialog ? webview->Hide() : webview->Show();
}

void UIWebViewPage::BackButtonEvent() {
  if (controller().state() != UIController::WAIT || webview->TryBackView()) return;
  if (m_backEvent)
    m_backEvent();
  else if (CreateView::openMenu)
    CreateView::openMenu(Orvane::MENUTYPE::MAINMENU, 0);
  if (openwebview) webview->ViewClosefromApplication();
}

Step<> UIWebViewPage::newWebView(std::string url) {
  co_await until([this] { return !webview->checkWebViewAlive(); });
  co_await nextFrame();
  webview->spURL = url;
  webview->CreateWebView(WEBVIEW_URL::HELP);
}
