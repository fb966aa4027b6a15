#pragma once
#include <functional>
#include <string>

#include "engine/web/PageView.h"
#include "game/base/Engine.h"
#include "game/base/MENUTYPE.h"
#include "game/ui/navigation/WEBVIEW_URL.h"

// Shows the game's web pages over its own rectangle, and does what their links ask of the game:
// "gorlen://move?to=shop&type=dia" closes the page and opens a menu, "gorlen://close?rel=ZIV&code=ok" closes
// it. Links to the messenger leave the game. A page is shown once it is there.
class CreateView : public Component, public BackListener {
 public:
  using backEventFunc = std::function<void()>;
  enum GachaType { DIAMOND, COIN, TICKET };

  // Opens a menu over the scene of the moment; `detail` is the gacha's tab or the campaign of a badge
  // exchange. Given by the scenes that have menus.
  static std::function<void(Orvane::MENUTYPE menu, int detail)> openMenu;

  std::string spURL;   // loaded in place of every page, when not empty
  std::string optURL;  // added to the address of the notices
  bool isShow = false;

  void CreateWebView(Orvane::WEBVIEW_URL urltype);
  void CreateWebView(std::string url);
  void LoadURL(const std::string& in_url);
  void Show();
  void Hide();
  bool checkWebViewAlive() const { return static_cast<bool>(webView_); }
  bool CheckCanBackView() const { return webView_ && webView_->canGoBack(); }
  bool TryBackView();
  bool TryForwardView();
  // What the back key does while there is a page.
  void SetBackEventFunc(backEventFunc func) { m_backEventFunc = std::move(func); }
  void ViewClose(PageView& webView);
  void ViewClosefromApplication();  // nothing without a page

  bool backPressed() override;

 protected:
  void created() override;

 private:
  using Message = PageView::Message;
  void show(std::string url, bool named);
  void OnLoadComplete(bool success);
  void OnReceivedMessage(const Message& message);
  void move(const Message& message);
  void TransitionShop(Orvane::MENUTYPE type);
  void TransitionGacha(GachaType type);
  void TransitionPresent();
  void TransitionBadgeExchange(int campaignID);
  void TransitionFailed();
  void TransitionEnd();

  Ref<PageView> webView_;
  backEventFunc m_backEventFunc;
};
