#include "game/social/accounts/TwitterOAuthWebView.h"

#include "game/audio_fx/SoundManager.h"
#include "game/ui/navigation/UIController.h"

using Orvane::UIController;

COMPONENT(TwitterOAuthWebView)

Step<TwitterOAuthWebView::Arguments> TwitterOAuthWebView::Show(std::string url, std::string proof,
                                                               std::string expected) {
  Object* made =
      UIController::create("Prefabs/UI/UseWebview/UITwitterOAuthDialog", "CanvasPoint", "FrontPoint");
  if (!made) co_return Arguments();
  const Ref<TwitterOAuthWebView> dialog = made->get<TwitterOAuthWebView>();
  const Ref<UIController> screen = made->get<UIController>();
  PageView& page = *dialog->_webView;
  page.addScheme("gorlen");
  page.onMessage.add(dialog, [dialog](const PageView::Message& message) { dialog->end(message.arguments); });
  page.onLoaded.add(dialog, [dialog](bool there, const std::string&) {
    there ? dialog->_webView->show() : dialog->end({});
  });
  page.load(url);
  co_await until(
      [dialog, screen] { return !dialog || (dialog->answer_ && screen->state() == UIController::WAIT); });
  if (!dialog) co_return Arguments();
  screen->startFadeOut();
  const std::string* shown = dialog->answer_->get(proof);
  if (!shown || *shown != expected) dialog->answer_->clear();
  co_return *dialog->answer_;
}

void TwitterOAuthWebView::end(Arguments arguments) {
  if (!answer_) answer_ = std::move(arguments);
}

void TwitterOAuthWebView::OnCloseButtonClick() {
  playSE(cancelSound);
  end({});
}

void TwitterOAuthWebView::ViewClose(PageView& webView) {
  webView.object().destroy();
  _webView = nullptr;
  end({});
}

void TwitterOAuthWebView::ViewClosefromApplication() {
  if (_webView) ViewClose(*_webView);
}

bool TwitterOAuthWebView::backPressed() {
  OnCloseButtonClick();
  return true;
}
