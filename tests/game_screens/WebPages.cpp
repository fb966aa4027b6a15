/*
 * Shows the dialogs and the page that frame web content, each with its kind of address and its
 * caption or buttons set. The two dialogs differ in their buttons: one asks for consent, the other
 * can only be closed.
 */
#include "game/device/UIWebViewDialog.h"
#include "game/device/UIWebViewPage.h"
#include "tests/game_screens/Screens.h"

// The frames around web pages, without the pages.

SCREEN(WebPageQuestion) {
  UIWebViewDialog* dialog = UIWebViewDialog::create({});
  dialog->SetUrlType(Orvane::WEBVIEW_URL::PRIVACY_POLICY);
  dialog->SetCaption(Orvane::WEBVIEW_URL::PRIVACY_POLICY);
  dialog->SetMessage("プライバシーポリシーに同意しますか？");
  dialog->SetAgreeButtonLabel(UIPageFooter::AGREE);
  dialog->SetCancelButtonLabel(UIPageFooter::DISAGREE);
}
SCREEN(WebPageToClose) {
  UIWebViewDialog* dialog = UIWebViewDialog::create({});
  dialog->SetUrlType(Orvane::WEBVIEW_URL::SCT_LAW);
  dialog->SetCaption(Orvane::WEBVIEW_URL::SCT_LAW);
  // Leaves one button, so only the agree button gets a label.
  dialog->SetOnlyYes();
  dialog->SetAgreeButtonLabel(UIPageFooter::CLOSE);
}
SCREEN(Notices) { UIWebViewDialog::createInfomation("CanvasPoint", "FrontPoint", {}); }
SCREEN(WebPage, HELP) {
  Object* page =
      Orvane::UIController::create("Prefabs/UI/UseWebview/UIWebViewPage", "CanvasPoint", "UIPoint");
  page->get<UIWebViewPage>().SetUrlType(Orvane::WEBVIEW_URL::FSM_LAW);
}
