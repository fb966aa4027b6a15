#pragma once
#include <functional>
#include <string>

#include "engine/draw/Image.h"
#include "game/base/Engine.h"
#include "game/device/CreateView.h"
#include "game/ui/navigation/UIController.h"

// A web page as a full screen of the menus: help, notices, terms. The back button first goes back through the
// visited web pages.
class UIWebViewPage : public Component {
 public:
  using BackEvent = std::function<void()>;
  using WEBVIEW_URL = Orvane::WEBVIEW_URL;

  void SetUrlType(WEBVIEW_URL type);
  void SetBackEvent(BackEvent callback) { backEvent_ = std::move(callback); }
  void BackButtonEvent();
  // Waits until the current web page has closed, then shows another one.
  Step<> newWebView(std::string url);

  std::string url_option;  // added to the address of the notices
  Ref<CreateView> webview;
  Ref<Image> titleImage;
  FIELDS(webview, titleImage)

 protected:
  void started() override;
  void frame() override;

 private:
  void SetTitle();
  void SetPageFooterButton();
  Orvane::UIController& controller() const { return object().get<Orvane::UIController>(); }

  BackEvent backEvent_;
  WEBVIEW_URL urlType_ = WEBVIEW_URL::INFORMATION;
  bool isOpen_ = false;
};
