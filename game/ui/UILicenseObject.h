#pragma once
#include "game/base/Engine.h"
#include "game/device/CreateView.h"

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
