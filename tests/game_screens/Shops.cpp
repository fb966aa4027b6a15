/*
 * Registers the samples for shops, items, coupons and badges. The four exchange shops share
 * openShop(), which prepares the player's money and the master data, builds a reply out of offer()
 * entries and passes it to the opened screen. The remaining samples open a screen or dialog and
 * fill its component directly. Data that a screen reads from the game or master tables is set
 * before the screen is opened.
 */
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/rewards/EventDetailObject.h"
#include "game/shop/BreakdownDiamond.h"
#include "game/shop/CouponListObject.h"
#include "game/shop/GorlenBadge_Exchange.h"
#include "game/shop/ItemMenuObject.h"
#include "game/shop/ShopItemDetail.h"
#include "game/shop/UIExchangeShopBase.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "tests/game_screens/Screens.h"

// Shops, items, coupons and badges.
namespace {

using namespace Orvane;
using namespace Net::Api;

Object& openScreen(const char* screen) {
  return Template(screen).instantiate(LayerSet::getParentCanvasPoint("UIPoint"));
}

// Makes one offer of ten pieces, whose cost of 99999 in medals is far above the 998 in `having`.
// The callers vary only the item, the remaining number and the most per order.
ShopData::ShopItemInfo offer(const char* item, int remain, int most) {
  ShopData::ShopItemInfo made;
  made.item = {shareRecord(game().master.getItemInfo(item)), "", 10};
  made.daily_flag = true, made.remain = remain, made.max_order = most;
  made.exhibit_to = Util::UnixNow();
  made.currency_type = ShopItemDetail::Medal, made.cost = 99999, made.having = 998;
  return made;
}

void openShop(const char* screen) {
  game().user->money = 99999999;
  game().user->medal = game().user->userInfo.gamePurchase = 9999999;
  // Publishes a shop table with a single dated item. Below, the offers at 0, 1 and 3 refer to it
  // by the id "dated"; those at 2 and 4 keep their default id.
  MasterShopItem dated;
  dated.ShopItemID = "dated", dated.DateFlag = true;
  game().master.dicShopItemInfo.publish({{"1", {dated}}});
  ShopItemList::Response reply;
  // Only shop "3" gets an end time, one hour from now; indexing creates its entry.
  reply.shops["3"].available_to = Util::UnixNow() + 3600;
  for (const char* shop : {"1", "2", "3", "4"}) {
    // The offers differ in stock and limit: the second has nothing left, the fourth has one, and
    // the last has five left but allows one per order.
    reply.shop_items[shop] = {offer("203", -1, 9), offer("413", 0, 0), offer("701", 99, 9),
                              offer("423", 1, 1), offer("601", 5, 1)};
    for (const std::size_t at : {0, 1, 3}) reply.shop_items[shop].at(at).shop_item_id = "dated";
  }
  // Asks for the common base class, so one helper serves every exchange shop.
  openScreen(screen).get<UIExchangeShopBase>().SetShopInfo(reply);
}

}  // namespace

SCREEN(ItemShop, ITEMSHOP) { openShop("Prefabs/UI/ShopMenu/UIItemShop"); }
SCREEN(DiamondExchangeShop) { openShop("Prefabs/UI/ShopMenu/UIDiamondExchangeShop"); }
SCREEN(CoinExchangeShop) { openShop("Prefabs/UI/ShopMenu/UICoinExchangeShop"); }
SCREEN(MedalShop, MEDALSHOP) {
  // Must come before the shop opens: the empty table replaces the scenarios.
  game().master.dicScenarioInfo.publish(
      OrderedMap<std::string, OrderedMap<int, std::vector<MasterScenarioInfo>>>());  // no guide
  openShop("Prefabs/UI/ShopMenu/UIMedalExchangeShop");
}
SCREEN(DiamondShop, SHOP) { openScreen("Prefabs/UI/ShopMenu/UIShop_Diamond"); }

SCREEN(Purchase) {
  Dialog dialog(UIDialog::LARGE);
  dialog.head("商品購入")
      .body(Template("Prefabs/Monster/MedalExchangeShop/ShopItemPurchase"), true)
      .yes({})
      .no()
      .open();
  // The body can be reached only once the dialog is open, so its details are set after open().
  dialog.openedBody()->get<ShopItemDetail>().SetItemInfo(offer("423", 99, 99), true);
}

SCREEN(DiamondBreakdown) {
  Dialog dialog;
  dialog.head("所持内訳").body(Template("Prefabs/UI/MainMenu/Profile/diamond_breakdown")).open();
  dialog.openedBody()->get<BreakdownDiamond>().SetFreeDiamond(1234567);
}

SCREEN(ItemMenu, ITEM) {
  // Gives the player 9999 of each item whose category lies above DIA in the enum; the categories
  // up to and including DIA are left out.
  for (const auto& [id, item] : *game().master.dicItemInfo)
    if (item.itemCategory > ITEMTYPE::DIA) game().user->userItemInfo.addValue(item, 9999);
  openScreen("Prefabs/UI/MainMenu/Item/ItemMenuObject").get<ItemMenuObject>().Init();
}
// Adds no items first, so the menu shows what the player has after loading.
SCREEN(ItemMenuEmpty) { openScreen("Prefabs/UI/MainMenu/Item/ItemMenuObject").get<ItemMenuObject>().Init(); }

SCREEN(StaminaItems) {
  game().user->userItemInfo.addValue(ITEMTYPE::STAMINACURE, "101", 3);
  ItemMenuObject::StaminaRecoveryDialogCreate();
}

SCREEN(Coupons, COUPON) {
  // Two coupons: the first has an effect of 60 seconds that ends 60 seconds from now, the second
  // has only `use` set.
  std::vector<CouponData::CouponInfo> coupons(2);
  coupons[0].item_id = "801", coupons[0].effect_sec = 60, coupons[0].effect_at = Util::UnixNow() + 60;
  coupons[1].use = true;
  openScreen("bundle:ui/event/CouponListObject").get<CouponListObject>().CreateCouponList(coupons);
}

SCREEN(BadgeExchange, BADGEEXCHANGE) {
  LoyaltyLink link;
  link.success = link.relation = true, link.badges = 99999;
  openScreen("bundle:ui/event_badge/GorlenBadge_Exchange").get<GorlenBadge_Exchange>().SetAPIResponce(link);
}
