/*
 * Runs the diamond shop's screen. On start it writes the balances, sends both ways of going back
 * to the shop menu, connects the legal buttons and registers the offer wall's block with
 * GameController. The block stays registered under a fixed key until the screen is destroyed.
 */
#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/device/UIWebViewDialog.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/navigation/UIPageFooter.h"
#include "game/ui/widgets/UINumber.h"

namespace Orvane {
namespace {

// The diamond shop. It sells nothing: it shows the player's diamonds and coins, the offer wall if there is
// one, and the legally required pages.
class UIShopMenu : public Component {
 public:
  Ref<Text> m_money, m_diamond;
  Ref<Button> m_buttonSctLaw, m_buttonFsmLaw;
  Ref<Object> m_OfferWallContent;
  FIELDS(m_money, m_diamond, m_buttonSctLaw, m_buttonFsmLaw, m_OfferWallContent)

  void operations(Operations& list) override { OPERATION(callOfferWallView) }

 private:
  static constexpr const char* m_offerWallObjectKey = "UIShopMenu";

  void started() override {
    m_money->text = UINumber::grouped(game().user->money);
    m_diamond->text = UINumber::grouped(game().user->userInfo.gamePurchase);
    const auto back = [] { game().setUITransition(MENUTYPE::SHOPMENU); };
    object().get<UIController>().setReturnEvent(back);
    UIPageFooter::Create(object())->SetReturnEvent(back);
    m_buttonSctLaw->onClick.add(*this, [this] { run(webViewShow(WEBVIEW_URL::SCT_LAW)); });
    m_buttonFsmLaw->onClick.add(*this, [this] { run(webViewShow(WEBVIEW_URL::FSM_LAW)); });
    initOfferWallObject();
  }

  // GameController may already be gone when the screen is destroyed, hence the null check. Removal
  // by key also runs when the offer wall was never registered.
  void destroyed() override {
    if (GameController* controller = GameController::getInstance())
      controller->removeOfferWallObject(m_offerWallObjectKey);
  }

  Step<> webViewShow(WEBVIEW_URL type) {
    playSE(tapSound);
    // The lock belongs to the routine, so the screen stays locked until the page has closed or the
    // routine returns early.
    const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("a legal page");
    const Ref<UIWebViewDialog> page = UIWebViewDialog::create({});
    if (!page) co_return;
    page->SetOnlyYes();
    page->SetAgreeButtonLabel(UIPageFooter::CLOSE);
    page->SetUrlType(type);
    page->SetCaption(type);
    // The reference turns null once the dialog is destroyed, which ends the wait.
    co_await until([page] { return !page; });
  }

  void initOfferWallObject() {
    const AppManager& app = AppManager::getInstance();
    const bool offered = ADManager::enableOfferWallSdk() && app.CheckFunctionEnabled_OfferWallSdk() &&
                         app.CheckFunctionEnabled_OfferWall();
    // Being offered depends on the platform and on switched-on functions; being visible also needs
    // a connection and a viewable offer. The block is registered even while hidden, so that
    // GameController knows it when the connection comes later.
    m_OfferWallContent->setActive(offered && app.ad.isConnect() && app.ad.enableOfferView());
    if (offered) GameController::getInstance()->addOfferWallObject(m_offerWallObjectKey, *m_OfferWallContent);
  }

  void callOfferWallView() {
    // The connection is checked again because it may have changed since the block was shown.
    if (ADManager& wall = AppManager::getInstance().ad; wall.isConnect()) wall.viewOffer({});
  }
};

}  // namespace

COMPONENT(UIShopMenu)

}  // namespace Orvane
