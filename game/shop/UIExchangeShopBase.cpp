#include "game/shop/UIExchangeShopBase.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/core/AppManager.h"
#include "game/core/Belongings.h"
#include "game/core/GameManager.h"
#include "game/shop/ShopContentItem.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/navigation/UIPageFooter.h"
#include "game/ui/widgets/UINumber.h"

using namespace Orvane;
using namespace Net::Api;

namespace {

// Shows the currencies from the reply, because the server has used these amounts to decide what can be
// ordered.
void takePurse(const ShopItemList::Response& reply) {
  game().user->money = reply.have_coin;
  game().user->medal = reply.have_medal;
  game().user->userInfo.gamePurchase = reply.have_dia;
  game().updateUIHeader();
}

}  // namespace

void UIExchangeShopBase::started() {
  UIPageFooter::Create(object())->SetReturnEvent([this] { game().setUITransition(wayBack()); });
  belongingsReplaced.add(*this, [this] { updateCurrency(); });
  if (!isInitialized_) run(GetShopInfo());
}

// When loading fails, the shop opens without offers. Later it keeps those that it shows: the player has just read
// of the failure that made the shop load them again.
Step<> UIExchangeShopBase::GetShopInfo() {
  const auto call = send<ShopItemList>(nullptr);
  co_await replyTo(call);
  const auto& reply = call->GetResponse();
  if (!reply.success && isInitialized_) co_return;
  if (reply.success) takePurse(reply);
  SetShopInfo(reply);
  if (!reply.success) AppManager::getInstance().checkError([] {}, {}, &reply);
}

void UIExchangeShopBase::SetShopInfo(const ShopItemList::Response& reply) {
  if (const auto* shop = reply.shops.get(std::to_string(BEGINNER)); shop && m_beginnerRemainingDays) {
    const std::int64_t remaining = shop->available_to - Util::UnixNow();
    m_beginnerRemainingDays->text = remainingText(remaining / 86400);
    beginner_ = remaining > 0;
  }
  updateCurrency();
  CreateItemListFromApi(reply.shop_items);
  if (!std::exchange(isInitialized_, true) && m_tabController) initTabs();
  object().get<UIController>().startFadeIn();
}

void UIExchangeShopBase::updateCurrency() {
  const UserGameInfo& user = *game().user;
  if (m_diaNum) m_diaNum->text = UINumber::grouped(user.userInfo.gamePurchase);
  if (m_coinNum) m_coinNum->text = UINumber::grouped(user.money);
  if (m_medalNum) m_medalNum->text = UINumber::grouped(user.medal);
}

// Offers that are sold out for good are not listed.
void UIExchangeShopBase::CreateItemListFromApi(const ShopData::Offers& offers) {
  const std::vector<SHOPTYPE> types = shopTypes();
  for (std::size_t i = 0; i < types.size(); ++i) {
    Object& rows = *m_lists.at(i)->content;
    // Hiding the rows first keeps the scroll position.
    for (const auto& old : rows.children()) old->setActive(false);
    rows.destroyChildren();
    const auto* listed = offers.get(std::to_string(types[i]));
    if (!listed || (types[i] == BEGINNER && !beginner_)) continue;
    for (const ShopData::ShopItemInfo& offer : *listed)
      if (offer.daily_flag || offer.remain != 0)
        m_contentItemPrefab.instantiate<ShopContentItem>(&rows).SetShopItemInfo(
            offer, object(), [this](const auto& reply) { OnPurchaseComplete(reply); });
  }
}

// Beginners see their own shop first, as long as it has offers.
void UIExchangeShopBase::initTabs() {
  const std::vector<SHOPTYPE> types = shopTypes();
  std::size_t first = 0;
  for (std::size_t i = 0; i < types.size(); ++i) {
    Object& tab = m_tabController->m_tabs.at(i)->object();
    tab.get<Button>().onClick.add(*this, [this, i] {
      playSE(tapSound);
      showTab(i);
    });
    if (types[i] == BEGINNER) tab.setActive(beginner_);
    if (types[i] == BEGINNER ? !m_lists.at(i)->content->children().empty() : types[i] == m_inittype)
      first = i;
  }
  showTab(first);
}

void UIExchangeShopBase::showTab(std::size_t index) {
  m_tabController->SetTabActive(static_cast<int>(index));
  for (std::size_t i = 0; i < m_lists.size(); ++i) m_lists[i]->object().setActive(i == index);
}

void UIExchangeShopBase::OnPurchaseComplete(const ShopPurchase::Response& reply) {
  if (!reply.success) {  // only the server knows now what is left
    run(GetShopInfo());
    return;
  }
  takePurse(reply);
  updateCurrency();
  run(LoadUserGameData());
  CreateItemListFromApi(reply.shop_items);
}

// When the currencies and items can't be loaded after a purchase, the game returns to the title.
Step<> UIExchangeShopBase::LoadUserGameData() {
  OrvApiBase::APIResponseBase outcome;
  {
    const Connecting busy;
    outcome = co_await reloadPurseAndItems();
  }
  updateCurrency();
  AppManager& app = AppManager::getInstance();
  if (!outcome.success) app.checkError([&app] { app.changeTitleScene(); }, "タイトルに戻ります", &outcome);
}
