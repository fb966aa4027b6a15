/*
 * Fills the two dialogs about a shop offer and supplies the static helpers that rows of a shop
 * share with them. SetItemInfo writes what both dialogs show, then for a purchase hands over to
 * offerToBuy, which chooses between offering, refusing for lack of room and refusing for lack of
 * money. From then on the slider holds the chosen number, and its change handler keeps the number
 * and the total price in step.
 */
#include "game/shop/ShopItemDetail.h"
#include "game/audio_fx/SoundManager.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/RewardItemIcon.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/texts/Wording.h"

using namespace Orvane;

COMPONENT(ShopItemDetail)

namespace {

// An offer may come without item data; the shared empty ItemInfo then stands in, so callers need
// no null check. The reference may point into the offer and must not outlive it.
const ItemInfo& itemOf(const ShopItemDetail::Offer& offer) {
  static const ItemInfo unknown;
  return offer.item.itemInfo ? *offer.item.itemInfo : unknown;
}

std::string currencyWord(int currency) {
  switch (currency) {
    case ShopItemDetail::Coin:
      return "コイン";
    case ShopItemDetail::Dia:
      return "ダイヤ";
    case ShopItemDetail::Medal:
      return "商会メダル";
    default:
      return "";
  }
}

}  // namespace

// The amount is added only above one: a value of 5 gives the name followed by "×5", a value of 1
// the bare name.
std::string ShopItemDetail::nameOf(const Offer& offer) {
  return itemOf(offer).itemNamePrintable +
         (offer.item.value > 1 ? "×" + std::to_string(offer.item.value) : "");
}

void ShopItemDetail::showIcon(const Offer& offer, Object& parent, int frameType) {
  RewardItemIcon* icon = RewardItemIcon::CreateIcon(itemOf(offer).itemID, offer.item.value);
  if (!icon) return;
  icon->object().setParent(&parent);
  icon->ChangeIconBGType(frameType);
}

void ShopItemDetail::showCurrency(const Offer& offer, Image& icon) {
  icon.sprite = game().GetTextureSet().GetCostIcon(offer.currency_type == Medal  ? UITexutreSet::MEDAL
                                                   : offer.currency_type == Coin ? UITexutreSet::COIN
                                                                                 : UITexutreSet::DIAMOND);
  // Without a sprite the image is switched off instead of being drawn empty.
  icon.setEnabled(static_cast<bool>(icon.sprite));
}

void ShopItemDetail::showStock(const Offer& offer, Text& stock, Object& box) {
  // A remain of -1 means unlimited stock and hides the box. At 0, daily_flag decides whether the
  // text announces new stock or a final sell-out.
  box.setActive(offer.remain != -1);
  stock.text = offer.remain == -1  ? "制限なし"
               : offer.remain != 0 ? std::to_string(offer.remain) + "個"
               : offer.daily_flag  ? "入荷待ち"
                                   : "売り切れ";
}

void ShopItemDetail::showEndDate(const Offer& offer, Text& date) {
  const MasterShopItem* row = game().master.getShopItemInfo(offer.shop_item_id);
  // Offers without a master row, or whose row has no DateFlag, hide the date, although the text is
  // still written.
  date.object().setActive(row && row->DateFlag);
  date.text = formatDate(Util::UTtoDT(offer.exhibit_to), "yyyy/MM/dd HH:mm まで");
}

// A pack or a set may not fit although the limit is not reached. The server then allows no order (max_order
// 0) even though the player has enough money.
bool ShopItemDetail::findsNoRoom(const Offer& offer) {
  // With a limit of 0 only the second test counts. For max_order 0 and cost 50, a purse of 80
  // means no room, while a purse of 30 gives false, and offerToBuy then reports missing money.
  const UserGameInfo& user = *game().user;
  const int purse = offer.currency_type == Coin    ? user.money
                    : offer.currency_type == Medal ? user.medal
                                                   : user.userInfo.gamePurchase;
  const int limit = itemOf(offer).numLimit;
  return (limit > 0 && offer.having >= limit) || (offer.max_order < 1 && purse >= offer.cost);
}

void ShopItemDetail::SetItemInfo(const Offer& offer, bool isPurchase) {
  showIcon(offer, *m_iconParent, RewardItemIcon::BASE_TYPE1);
  showCurrency(offer, *m_costIcon);
  m_cost->text = "×" + std::to_string(offer.cost);
  m_itemName->text = nameOf(offer);
  m_itemDetail->text = itemOf(offer).itemDescription;
  m_have->text = std::to_string(offer.having);
  m_haveBlock->setActive(itemOf(offer).itemCategory != ITEMTYPE::SETITEM);
  // This comes last because offerToBuy reads the name written above, and it uses fields that the
  // plain detail dialog lacks.
  if (isPurchase) offerToBuy(offer);
}

// The blocks are laid out in a column, so hidden blocks leave no gap, and the rest fits into the smaller
// dialogs.
void ShopItemDetail::offerToBuy(const Offer& offer) {
  showStock(offer, *m_purchaseCount, *m_possibleBG);
  showEndDate(offer, *m_endDate);

  // Lack of room takes precedence over lack of money, so the player isn't told to get more
  // currency for an item that he couldn't hold anyway.
  const bool full = findsNoRoom(offer), refused = full || offer.max_order < 1;
  m_confirmation->text = full      ? "このアイテムは、\nもう持ちきれないみたいね"
                         : refused ? currencyWord(offer.currency_type) + "が足りないみたいよ"
                                   : "<color=#FFC000>" + m_itemName->text + "</color>を\n購入するのね？";
  m_descriptionBlock->setActive(!full);
  m_vuvavada->setActive(!refused);
  m_noPurchaseVuvavada->setActive(refused);

  m_numberObject->setActive(!refused && offer.max_order > 1);
  if (offer.max_order > 1) m_slider->setRange(1, static_cast<float>(offer.max_order));
  // The handler outlives this call, so it copies the cost instead of referring to the offer. The
  // 64-bit type keeps the total from overflowing: 99 times 30,000,000 is already beyond a 32-bit
  // int.
  m_slider->onChanged.add(*this, [this, cost = std::int64_t{offer.cost}](float) {
    m_numPurchase->text = std::to_string(chosen());
    m_cost->text = "×" + std::to_string(chosen() * cost);
  });
}

// A negative addNum lowers the number. Only the slider is set here, since its change handler
// writes the labels.
void ShopItemDetail::addPurchase(int addNum) {
  playSE(tapSound);
  m_slider->set(static_cast<float>(chosen() + addNum));
}
