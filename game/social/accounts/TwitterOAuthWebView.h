#pragma once
#include "engine/web/PageView.h"
#include "game/base/Engine.h"

// The sign-in page of Twitter, and of Facebook too, in a dialog. The service ends it by leading to
// "gorlen://…".
class TwitterOAuthWebView : public Component, public BackListener {
 public:
  using Arguments = OrderedMap<std::string, std::string>;

  // The arguments of that address. None when the page can't be had or the player closes it, and when the
  // argument `proof` is not `expected`: the answer then belongs to a request that somebody else has made.
  static Step<Arguments> Show(std::string url, std::string proof, std::string expected);

  Ref<PageView> _webView;
  FIELDS(_webView)

  void OnCloseButtonClick();
  // Both close the page, which ends the sign-in. Unused at present.
  void ViewClose(PageView& webView);
  void ViewClosefromApplication();
  void operations(Operations& list) override { OPERATION(OnCloseButtonClick) }
  bool backPressed() override;

 private:
  void end(Arguments arguments);

  std::optional<Arguments> answer_;  // the first one counts
};
