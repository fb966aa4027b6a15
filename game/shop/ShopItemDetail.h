#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "game/base/Engine.h"
#include "game/net/api/ShopCalls.h"

// The body of an offer's two dialogs: the item and its price; for a purchase, also the guide and the number
// to buy.
class ShopItemDetail : public Component {
 public:
  using Offer = Orvane::Net::Api::ShopData::ShopItemInfo;
  enum CurrencyType { Coin = 1, Dia = 2, Medal = 4 };

  Ref<Object> m_iconParent, m_haveBlock, m_descriptionBlock;
  Ref<Text> m_itemName, m_itemDetail, m_cost, m_have;
  Ref<Image> m_costIcon;
  // These exist only in the purchase dialog.
  Ref<Object> m_possibleBG, m_vuvavada, m_noPurchaseVuvavada, m_numberObject;
  Ref<Text> m_purchaseCount, m_endDate, m_confirmation, m_numPurchase;
  Ref<Slider> m_slider;
  FIELDS(m_iconParent, m_haveBlock, m_descriptionBlock, m_itemName, m_itemDetail, m_cost, m_have, m_costIcon,
         m_possibleBG, m_vuvavada, m_noPurchaseVuvavada, m_numberObject, m_purchaseCount, m_endDate,
         m_confirmation, m_numPurchase, m_slider)

  void SetItemInfo(const Offer& offer, bool isPurchase);
  int chosen() const { return static_cast<int>(m_slider->value()); }
  void addPurchase(int addNum);
  void operations(Operations& list) override { OPERATION(addPurchase) }

  // Parts that the rows of a shop show in the same way.
  static std::string nameOf(const Offer& offer);
  static void showIcon(const Offer& offer, Object& parent, int frameType);
  static void showCurrency(const Offer& offer, Image& icon);
  static void showStock(const Offer& offer, Text& stock, Object& box);
  static void showEndDate(const Offer& offer, Text& date);
  // Whether the player could pay for the item but has no room for it.
  static bool findsNoRoom(const Offer& offer);

 private:
  void offerToBuy(const Offer& offer);
};
