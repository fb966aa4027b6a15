/*
 * Opens the licence web page once, as soon as the UIController has reached WAIT, and takes it away
 * again on the way back to the main menu.
 */
#include "game/ui/UILicenseObject.h"

#include "game/core/GameManager.h"
#include "game/ui/UIController.h"

COMPONENT(UILicenseObject)

void UILicenseObject::started() {
  if (!webview) webview = object().findInChildren<CreateView>(true);
}

// Pages stand above the game's own canvases, so the fade comes first.
void UILicenseObject::frame() {
  if (openwebview || object().get<Orvane::UIController>().state() != Orvane::UIController::WAIT) return;
  openwebview = true;
  webview->CreateWebView(Orvane::WEBVIEW_URL::LICENSE);
}

// Pressed before the fade has ended, there is no page yet to close, hence the check.
void UILicenseObject::BackButtonEvent() {
  game().setUITransition(Orvane::MENUTYPE::MAINMENU);
  if (openwebview) webview->ViewClosefromApplication();
}
