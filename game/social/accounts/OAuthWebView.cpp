/*
 * Shows a sign-in page in a dialog and returns the arguments with which the page calls back into
 * the game. A redirect, a load failure, the close button and the back key all go through end, and
 * Show waits for the first of them. Empty arguments mean that there is no usable answer.
 */
#include "game/social/accounts/OAuthWebView.h"

#include "game/audio_fx/SoundManager.h"
#include "game/ui/UIController.h"

using Orvane::UIController;

COMPONENT(OAuthWebView)

Step<OAuthWebView::Arguments> OAuthWebView::Show(std::string url, std::string proof, std::string expected) {
  Object* made =
      UIController::create("Prefabs/UI/UseWebview/UITwitterOAuthDialog", "CanvasPoint", "FrontPoint");
  if (!made) co_return Arguments();
  const Ref<OAuthWebView> dialog = made->get<OAuthWebView>();
  const Ref<UIController> screen = made->get<UIController>();
  PageView& page = *dialog->_webView;
  page.addScheme("gorlen");
  page.onMessage.add(dialog, [dialog](const PageView::Message& message) { dialog->end(message.arguments); });
  page.onLoaded.add(dialog, [dialog](bool there, const std::string&) {
    there ? dialog->_webView->show() : dialog->end({});
  });
  page.load(url);
  // An answer can arrive while the dialog is still opening, so the wait also needs the screen to
  // reach WAIT before it is faded out. If the dialog is destroyed meanwhile, the wait ends as
  // well.
  co_await until(
      [dialog, screen] { return !dialog || (dialog->answer_ && screen->state() == UIController::WAIT); });
  if (!dialog) co_return Arguments();
  screen->startFadeOut();
  // The page must hand back the expected value under the agreed name; otherwise all its arguments
  // are discarded.
  const std::string* shown = dialog->answer_->get(proof);
  if (!shown || *shown != expected) dialog->answer_->clear();
  co_return *dialog->answer_;
}

void OAuthWebView::end(Arguments arguments) {
  // The first answer counts, so a redirect that arrives after the player has closed the dialog
  // changes nothing.
  if (!answer_) answer_ = std::move(arguments);
}

void OAuthWebView::OnCloseButtonClick() {
  playSE(cancelSound);
  end({});
}

bool OAuthWebView::backPressed() {
  OnCloseButtonClick();
  return true;
}
