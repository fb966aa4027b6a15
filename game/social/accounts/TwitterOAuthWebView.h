#pragma once
#include "engine/web/PageView.h"
#include "game/base/Engine.h"

// The sign-in page of Twitter or Facebook in a dialog. The service ends the sign-in with a
// redirect to "gorlen://…".
class TwitterOAuthWebView : public Component, public BackListener {
 public:
  using Arguments = OrderedMap<std::string, std::string>;

  // Returns the arguments of the redirect. None when the page cannot be loaded or the player closes
  // it, and when the argument `proof` does not have the value `expected`: the answer then does not
  // belong to this sign-in.
  static Step<Arguments> Show(std::string url, std::string proof, std::string expected);

  Ref<PageView> _webView;
  FIELDS(_webView)

  void OnCloseButtonClick();
  // Both close the page, which ends the sign-in.
  void ViewClose(PageView& webView);
  void ViewClosefromApplication();
  void operations(Operations& list) override { OPERATION(OnCloseButtonClick) }
  bool backPressed() override;

 private:
  void end(Arguments arguments);

  std::optional<Arguments> answer_;  // only the first answer counts
};
