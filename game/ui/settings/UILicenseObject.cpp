#include "game/base/Engine.h"
#include "game/core/GameManager.h"
#include "game/device/CreateView.h"
#include "game/ui/navigation/UIController.h"

// The licences of what the game is made with, as a full screen with a page from the server.
class UILicenseObject : public Component {
 public:
  Ref<CreateView> webview;  // by default the first one below
  FIELDS(webview)

  void BackButtonEvent();
  void operations(Operations& list) override { OPERATION(BackButtonEvent) }

 protected:
  void started() override;
  void frame() override;

 private:
  bool openwebview = false;
};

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

void UILicenseObject::BackButtonEvent() {
  game().setUITransition(Orvane::MENUTYPE::MAINMENU);
  if (openwebview) webview->ViewClosefromApplication();
}
