// The four shops, which differ in what they sell and where their return buttons lead.
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/shop/UIExchangeShopBase.h"
#include "game/ui/dialogs/NaviWindow.h"

using Orvane::MENUTYPE;

namespace {

// On the last day, when days is 0, the text says that the offer ends today; other values get the
// base class's wording.
class UIItemShop : public UIExchangeShopBase {
  std::vector<SHOPTYPE> shopTypes() const override { return {DIAMOND_EXCHANGE, COIN_EXCHANGE, BEGINNER}; }
  std::string remainingText(std::int64_t days) const override {
    return days == 0 ? " 本日まで！" : UIExchangeShopBase::remainingText(days);
  }
  void gotoDiaShop() {
    playSE(tapSound);
    game().setUITransition(MENUTYPE::SHOP);
  }
  void operations(Operations& list) override { OPERATION(gotoDiaShop) }
};

// Unlike the operation of the same name in UIItemShop, this one leads to SHOPMENU and plays no
// sound.
class UIDiamondExchangeShop : public UIExchangeShopBase {
  std::vector<SHOPTYPE> shopTypes() const override { return {DIAMOND_EXCHANGE, BEGINNER}; }
  void gotoDiaShop() { game().setUITransition(MENUTYPE::SHOPMENU); }
  void operations(Operations& list) override { OPERATION(gotoDiaShop) }
};

class UICoinExchangeShop : public UIExchangeShopBase {
  std::vector<SHOPTYPE> shopTypes() const override { return {COIN_EXCHANGE}; }
  MENUTYPE wayBack() const override { return MENUTYPE::MAINMENU; }
};

// The guide speaks when this shop opens; the shop is locked until she has finished.
class UIMedalExchangeShop : public UIExchangeShopBase {
 public:
  // shopTypes returns this value, so it is set before anything can ask for the list.
  UIMedalExchangeShop() { m_inittype = MEDAL_EXCHANGE; }

 private:
  std::vector<SHOPTYPE> shopTypes() const override { return {m_inittype}; }

  void started() override {
    UIExchangeShopBase::started();
    run(showComingSoonEvent());
  }

  // Without lines for the scenario it ends before taking the lock, and the shop is usable at once.
  Step<> showComingSoonEvent() {
    constexpr const char* scenario = "coming_soon_medal";
    if (game().master.getScenarioCount(scenario) == 0) co_return;
    // Lives in the coroutine, so every way out below releases it, also when no window could be
    // created.
    const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("the guide");
    guide_ = NaviWindow::Create();
    if (!guide_) co_return;
    guide_->setTextAsset(scenario);
    // The wait below ends when guide_ becomes null, so the window has to destroy itself after its
    // last line.
    guide_->setAfterCompleteDestory();
    co_await until([this] { return !guide_; });
  }

  // If the shop closes while the guide is still speaking, her window is faded out with it.
  void destroyed() override {
    if (guide_) guide_->fadeOut(true);
  }

  Ref<NaviWindow> guide_;
};

}  // namespace

COMPONENT(UIItemShop)
COMPONENT(UIDiamondExchangeShop)
COMPONENT(UICoinExchangeShop)
COMPONENT(UIMedalExchangeShop)
