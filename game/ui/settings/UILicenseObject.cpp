#include "game/base/Engine.h"
#include "game/core/GameManager.h"
#include "game/device/CreateView.h"
#include "game/ui/navigation/UIController.h"

// A full screen with the licences of the software that the game uses, loaded from the server.
class UILicenseObject : public Component {
 public:
  Ref<CreateView> webview;  // by default the first CreateView below this object
  FIELDS(webview)

  void BackButtonEvent();
  void operations(Operations& list) override { OPERATION(BackButtonEvent) }

 protected:
  void started() override;
  void frame() override;

 private:
  bool isOpen_ = false;
};

COMPONENT(UILicenseObject)

void UILicenseObject::started() {
  if (!webview) webview = object().findInChildren<CreateView>(true);
}

// Web pages lie above the game's canvases, so the page opens after the fade-in.
void UILicenseObject::frame() {
  if (isOpen_ || object().get<Orvane::UIController>().state() != Orvane::UIController::WAIT) return;
  isOpen_ = true;
  webview->CreateWebView(Orvane::WEBVIEW_URL::LICENSE);
}

void UILicenseObject::BackButtonEvent() {
  game().setUITransition(Orvane::MENUTYPE::MAINMENU);
  if (isOpen_) webview->ViewClosefromApplication();
}
