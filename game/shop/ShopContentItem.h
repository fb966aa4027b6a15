#pragma once
#include "game/shop/ShopItemDetail.h"

// The row of one offer in a shop, with its dialogs and the purchase.
class ShopContentItem : public Component {
 public:
  using Offer = ShopItemDetail::Offer;
  using Reply = Orvane::Net::Api::ShopPurchase::Response;
  using onPurchaseComplete = std::function<void(const Reply&)>;

  Ref<Object> m_itemIconParent, m_possibleBG;
  Ref<Button> m_purchase, m_detailIcon;
  Ref<Text> m_itemName, m_endDate, m_cost, m_possibleNumText;
  Ref<Image> m_costIcon;
  FIELDS(m_itemIconParent, m_possibleBG, m_purchase, m_detailIcon, m_itemName, m_endDate, m_cost,
         m_possibleNumText, m_costIcon)

  // `control_obj`: the screen, which is locked while a dialog of the row is open. `success_callback` also runs
  // when it is unknown whether the purchase was carried out; its reply then tells no success.
  void SetShopItemInfo(const Offer& item, Object& control_obj, onPurchaseComplete success_callback);

 private:
  void ShowDetailButtonEvent();
  Step<> PurchaseButtonEvent();
  Step<> purchaseEvent(int num);
  std::string resultText(const Reply& reply, int num) const;

  Offer offer_;
  Ref<CanvasGroup> screen_;
  onPurchaseComplete successCallback_;
};
