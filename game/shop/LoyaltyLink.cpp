/*
 * Fetches the state of the account's link and opens the page where the player can change it;
 * callers check again after a visit that returns true.
 */
#include "game/shop/LoyaltyLink.h"
#include "engine/draw/Sheets.h"
#include "engine/platform/Browser.h"
#include "game/device/UIWebViewDialog.h"
#include "game/ui/dialogs/Connecting_Anim.h"

Step<LoyaltyLink> checkLoyaltyLink() {
  const auto call = Orvane::Net::Api::send<Orvane::Net::Api::TPointRelation>(nullptr);
  co_await replyTo(call);
  // A failed reply is returned without a message, so callers must look at success.
  co_return call->GetResponse();
}

Step<bool> visitLoyaltyPage(std::string url, bool inBrowser) {
  if (inBrowser) {
    Browser::instance().open(url);
    co_return false;
  }
  const Ref<UIWebViewDialog> page = UIWebViewDialog::create({});
  if (!page) co_return false;
  page->SetOnlyYes();
  page->SetAgreeButtonLabel(UIPageFooter::CLOSE);
  page->SetUrl(url);
  page->captionTitle->sprite = findSprite("Textures/UI/uitext", "text_link_title");
  page->captionTitle->setNativeSize();
  page->startCheckWebViewAlive();
  // The reference becomes null once the page is destroyed.
  co_await until([page] { return !page; });
  co_return true;
}
