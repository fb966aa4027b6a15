/*
 * Shows one offer of a shop and lets the player buy it. SetShopItemInfo fills the entry and keeps
 * the offer, the screen's canvas group and the callback for the button handlers. A purchase goes
 * from the question dialog in PurchaseButtonEvent to the order in purchaseEvent and then to a
 * result text. The entry doesn't update its own offer afterwards; the callback tells its owner.
 */
#include "game/shop/ShopContentItem.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/icons/RewardItemIcon.h"
#include "game/ui/texts/Wording.h"

using namespace Orvane;
using Net::Api::OrvApiConst;

COMPONENT(ShopContentItem)

namespace {

// Returns null for any other error.
const char* shortageText(OrvApiConst::ErrorCode code) {
  using enum OrvApiConst::ErrorCode;
  // These three get a text in the result dialog; other failures go to the general error message.
  switch (code) {
    case Shop_Purchase_Short_Dia:
      return "ダイヤが足りません";
    case Shop_Purchase_Short_Coin:
      return "コインが足りません";
    case Shop_Purchase_Short_Medal:
      return "商会メダルが足りません";
    default:
      return nullptr;
  }
}

std::string nameOf(const UserItem& item) { return item.itemInfo ? item.itemInfo->itemNamePrintable : ""; }

}  // namespace

void ShopContentItem::SetShopItemInfo(const Offer& item, Object& control_obj,
                                      onPurchaseComplete success_callback) {
  offer_ = item;
  screen_ = control_obj.get<CanvasGroup>();
  successCallback_ = std::move(success_callback);

  m_itemName->text = ShopItemDetail::nameOf(item);
  m_cost->text = std::to_string(item.cost);
  ShopItemDetail::showEndDate(item, *m_endDate);
  ShopItemDetail::showStock(item, *m_possibleNumText, *m_possibleBG);
  ShopItemDetail::showCurrency(item, *m_costIcon);
  ShopItemDetail::showIcon(item, *m_itemIconParent, RewardItemIcon::BASE_TYPE2);
  // Only 0 counts as sold out; a negative number leaves the button on.
  m_purchase->interactable = item.remain != 0;
  m_detailIcon->onClick.add(*this, [this] { ShowDetailButtonEvent(); });
  m_purchase->onClick.add(*this, [this] { run(PurchaseButtonEvent()); });
}

void ShopContentItem::ShowDetailButtonEvent() {
  playSE(tapSound);
  Dialog detail;
  detail.head("商品詳細")
      .body(Template("Prefabs/Monster/MedalExchangeShop/ShopItemDetail"))
      .close()
      .locks(screen_);
  if (detail.open()) detail.openedBody()->get<ShopItemDetail>().SetItemInfo(offer_, false);
}

Step<> ShopContentItem::PurchaseButtonEvent() {
  playSE(tapSound);
  // Held until the order and its result dialog are done, because purchaseEvent is awaited from
  // here.
  const CanvasGroup::Lock lock = screen_->lock("purchase");
  const Offer& offer = offer_;
  // Without room, or with max_order below 1, the dialog only informs and gets no order buttons.
  // Room and a max_order of 1 give the medium size, a max_order of 5 the large one.
  const bool full = ShopItemDetail::findsNoRoom(offer), canBuy = !full && offer.max_order >= 1;
  Dialog question(full ? UIDialog::SMALL : offer.max_order < 2 ? UIDialog::MEDIUM : UIDialog::LARGE);
  question.head("商品購入").body(Template("Prefabs/Monster/MedalExchangeShop/ShopItemPurchase"), true);
  if (canBuy) question.ok(UIPageFooter::ENTER).cancel(UIPageFooter::CANCEL);
  const Ref<UIDialog> dialog = question.open();
  if (!dialog) co_return;
  const Ref<ShopItemDetail> detail = question.openedBody()->get<ShopItemDetail>();
  detail->SetItemInfo(offer, true);

  const bool agreed = co_await answerTo(dialog);
  // canBuy is tested again, so a dialog without order buttons can't lead to an order, whatever its
  // answer.
  if (agreed && canBuy) co_await purchaseEvent(detail->chosen());
}

Step<> ShopContentItem::purchaseEvent(int num) {
  const auto call = Net::Api::send<Net::Api::ShopPurchase>(nullptr, offer_.shop_item_id, num);
  co_await replyTo(call);
  const Reply& reply = call->GetResponse();
  const char* shortage = shortageText(reply.errorcode);
  // From here on the reply is either a success or one of the shortages, so the result dialog below
  // never gets a null text.
  if (!reply.success && !shortage) {
    co_await failureShown(&reply);
    // Without an answer the order may still have gone through, so the owner is told. It receives a
    // reply whose success is false and has to expect that.
    if (isUnanswered(reply) && successCallback_) successCallback_(reply);
    co_return;
  }
  if (reply.success) playSE(SoundManager::USE_CURRENCY);
  const Ref<UIDialog> result =
      Dialog().dark().head("商品購入").text(reply.success ? resultText(reply, num) : inGold(shortage)).open();
  co_await answerTo(result);
  // Runs only after the player has closed the result; a shortage doesn't call it.
  if (reply.success && successCallback_) successCallback_(reply);
}

// A set is shown with the ordered number, any other item with the size of its pack.
std::string ShopContentItem::resultText(const Reply& reply, int num) const {
  const MasterShopItem* row = game().master.getShopItemInfo(offer_.shop_item_id);
  const ItemInfo* item = row ? game().master.getItemInfo(std::to_string(row->ItemID)) : nullptr;
  // Three sets ordered give "×3". Another item whose first purchased entry has the value 10 gives
  // "×10", however many were ordered. Without master data or purchased entries the number is 1 and
  // isn't shown.
  const int times = !item                                     ? 1
                    : item->itemCategory == ITEMTYPE::SETITEM ? num
                    : reply.purchased_items.empty()           ? 1
                                                              : reply.purchased_items.front().item.value;
  std::string text = item ? item->itemNamePrintable : nameOf(offer_.item);
  if (times > 1) text += "×" + std::to_string(times);
  text = inGold(text) + "\nを購入しました。\n";
  // Each thing received gets a line with the amount owned before and after, such as "(5 → 15)"; a
  // set can add several.
  for (const Offer& bought : reply.purchased_items)
    text += "\n" + nameOf(bought.item) + " (" + std::to_string(bought.before_having) + " → " +
            std::to_string(bought.having) + ")";
  return text;
}
