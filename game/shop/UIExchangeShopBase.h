#pragma once
#include "engine/text/Text.h"
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"
#include "game/base/MENUTYPE.h"
#include "game/net/api/ShopCalls.h"
#include "game/ui/widgets/Tabs.h"

// A screen that sells items for the game's currencies: a list of offers for each shop type, on tabs when
// there are several, and the player's currencies.
class UIExchangeShopBase : public Component {
 public:
  enum SHOPTYPE { DIAMOND, DIAMOND_EXCHANGE, MEDAL_EXCHANGE, BEGINNER, COIN_EXCHANGE };

  Ref<Text> m_diaNum, m_coinNum, m_medalNum;  // optional
  std::vector<Ref<ScrollRect>> m_lists;       // in the order of shopTypes()
  Ref<TabSwitch> m_tabController;             // tabs in the same order
  Ref<Text> m_beginnerRemainingDays;
  Template m_contentItemPrefab;
  SHOPTYPE m_inittype = DIAMOND_EXCHANGE;  // the tab to open on
  FIELDS(m_diaNum, m_coinNum, m_medalNum, m_lists, m_tabController, m_beginnerRemainingDays,
         m_contentItemPrefab, m_inittype)

  // Builds the lists from a reply. The first time, it also fades in.
  void SetShopInfo(const Orvane::Net::Api::ShopItemList::Response& reply);

 protected:
  void started() override;
  virtual std::vector<SHOPTYPE> shopTypes() const = 0;
  virtual Orvane::MENUTYPE wayBack() const { return Orvane::MENUTYPE::SHOPMENU; }
  virtual std::string remainingText(std::int64_t days) const { return "あと" + std::to_string(days) + "日"; }

 private:
  Step<> GetShopInfo();
  void updateCurrency();
  void CreateItemListFromApi(const Orvane::Net::Api::ShopData::Offers& offers);
  void initTabs();
  void showTab(std::size_t index);
  void OnPurchaseComplete(const Orvane::Net::Api::ShopPurchase::Response& reply);
  Step<> LoadUserGameData();

  bool isInitialized_ = false, beginner_ = false;
};
