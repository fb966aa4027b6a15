#pragma once
#include <functional>
#include <string>

#include "engine/web/PageView.h"
#include "game/base/Engine.h"
#include "game/base/MENUTYPE.h"
#include "game/ui/navigation/WEBVIEW_URL.h"

// Shows the game's web pages in its own rectangle and carries out the commands in their links:
// "gorlen://move?to=shop&type=dia" closes the page and opens a menu, "gorlen://close?rel=ZIV&code=ok" closes
// the page. Links to the messenger open in the browser. A page becomes visible when it has loaded; as long as it
// can't be, a line in its place says so, and it is tried again.
class CreateView : public Component, public BackListener {
 public:
  using backEventFunc = std::function<void()>;
  enum GachaType { DIAMOND, COIN, TICKET };

  // Opens a menu in the current scene; `detail` is the gacha's tab or the campaign of a badge exchange. Set
  // by the scenes that have menus.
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
  // Sets what the back key does while a page is open.
  void SetBackEventFunc(backEventFunc func) { onBack_ = std::move(func); }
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
  Ref<Object> missing_;  // says in place of the page that it could not be loaded
  backEventFunc onBack_;
};
