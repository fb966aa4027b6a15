#include <algorithm>

#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t payCoins = 1, payMedals = 4;  // anything else is paid in diamonds
constexpr std::int64_t noviceDays = 14, mostOrdered = 99;

struct Purse {
  std::int64_t coins, diamonds, medals;

  std::int64_t of(std::int64_t currency) const {
    return currency == payCoins ? coins : currency == payMedals ? medals : diamonds;
  }
};

Purse purseOf(Call& call) {
  return {countOf(call, ItemCategory::coins, coinItem), countOf(call, ItemCategory::diamonds, diamondItem),
          countOf(call, ItemCategory::other, medalItem)};
}

// When the shop closes for this player; 0 when it is closed already.
std::int64_t closingOf(Call& call, const Table::Row& shop) {
  std::int64_t end = timeOf(shop.text("EndDate"), INT32_MAX);
  if (shop.number("NoviceFlag") != 0) {
    end =
        call.store.number(0, "SELECT created_at FROM players WHERE id = ?", call.player) + noviceDays * 86400;
  }
  return call.now < timeOf(shop.text("StartDate"), 0) || call.now > end ? 0 : end;
}

bool isOnSale(const Table::Row& article, std::int64_t now) {
  return now >= timeOf(article.text("StartDate"), 0) && now <= timeOf(article.text("EndDate"), INT64_MAX);
}

// Whether an article with a limit can be bought again every day. In the shop for newcomers it can't.
bool isRestocked(Call& call, const Table::Row& article) {
  return article.number("DailyFlag") > 0 &&
         call.world.masters.table("shop").row("ShopID", article.text("ShopID")).number("NoviceFlag") == 0;
}

// How many the player may still buy; -1 when there is no limit.
std::int64_t remaining(Call& call, const Table::Row& article) {
  if (article.number("DailyFlag") <= 0) return -1;
  const std::int64_t since = isRestocked(call, article) ? dayOf(call.now) : 0;
  const std::int64_t bought =
      call.store.number(0, "SELECT sum(count) FROM purchases WHERE player = ? AND article = ? AND day >= ?",
                        call.player, article.text("ShopItemID"), since);
  return std::max<std::int64_t>(article.number("LimitNum") - bought, 0);
}

struct Goods {
  std::int64_t category;
  std::string item;
  std::int64_t count;
};

// The items that one unit of the article brings: a single item, or everything in a set.
std::vector<Goods> goodsOf(Call& call, const Table::Row& article) {
  const std::int64_t category = article.number("ItemCategoryID"),
                     pieces = std::max<std::int64_t>(article.number("Num"), 1);
  if (category != ItemCategory::set) return {{category, article.text("ItemID"), pieces}};
  std::vector<Goods> goods;
  for (const Table::Row& part : call.world.itemSets) {
    if (part.text("set") != article.text("ItemID")) continue;
    const std::string& item = part.text("item");
    goods.push_back({call.world.masters.table("item").row("itemID", item).number("itemCategory"), item,
                     part.number("count") * pieces});
  }
  return goods;
}

// How many units the player still has room for.
std::int64_t unitsThatFit(Call& call, const Table::Row& article) {
  std::int64_t most = mostOrdered;
  for (const Goods& goods : goodsOf(call, article)) {
    most = std::min(most, roomFor(call, goods.category, goods.item) / goods.count);
  }
  return most;
}

Json recordOf(Call& call, const Table::Row& article, const Purse& purse) {
  const std::int64_t category = article.number("ItemCategoryID"), cost = article.number("Currency");
  const std::int64_t currency = article.number("CurrencyType"), remain = remaining(call, article);
  const std::int64_t pieces = std::max<std::int64_t>(article.number("Num"), 1);
  const std::string& item = article.text("ItemID");
  std::int64_t most = unitsThatFit(call, article);
  if (cost > 0) most = std::min(most, purse.of(currency) / cost);
  if (remain >= 0) most = std::min(most, remain);
  const std::int64_t having = countOf(call, category, item);
  return {{"shop_item_id", article.text("ShopItemID")},
          {"item_tmp", itemOf(category, item, pieces)},
          {"daily_flag", isRestocked(call, article)},
          {"remain", remain},
          {"currency_type", currency},
          {"cost", cost},
          {"disp_priority", article.number("DispPriority")},
          {"exhibit_to", timeOf(article.text("EndDate"), 0)},
          {"max_order", std::max<std::int64_t>(most, 0)},
          {"before_having", having},
          {"having", having}};
}

}  // namespace

Json listShops(Call& call) {
  const Purse purse = purseOf(call);
  std::vector<Table::Row> onSale;
  for (const Table::Row& article : call.world.masters.table("shop_item"))
    if (isOnSale(article, call.now)) onSale.push_back(article);
  std::ranges::stable_sort(onSale, {},
                           [](const Table::Row& article) { return article.number("DispPriority"); });
  Json shops = emptyObject(), articles = emptyObject();
  for (const Table::Row& shop : call.world.masters.table("shop")) {
    const std::string& id = shop.text("ShopID");
    const std::int64_t closing = closingOf(call, shop);
    if (closing == 0) continue;
    shops[id] = {{"shop_id", id}, {"shop_name", shop.text("ShopName")}, {"available_to", closing}};
    articles[id] = Json::array();
    for (const Table::Row& article : onSale)
      if (article.text("ShopID") == id) articles[id].push_back(recordOf(call, article, purse));
  }
  return {{"shops", shops},
          {"shop_items", articles},
          {"have_coin", purse.coins},
          {"have_dia", purse.diamonds},
          {"have_medal", purse.medals}};
}

Json purchase(Call& call) {
  const auto article =
      call.world.masters.table("shop_item").findRow("ShopItemID", call.text("purchase_item_id", 32));
  if (!article) throw Refusal(Code::purchaseNotFound, "there is no such article");
  const Table::Row shop = call.world.masters.table("shop").row("ShopID", article->text("ShopID"));
  if (closingOf(call, shop) == 0) throw Refusal(Code::purchaseShopClosed, "this shop is closed");
  if (!isOnSale(*article, call.now))
    throw Refusal(Code::purchaseExpired, "this article is no longer on sale");

  const std::int64_t number = call.number("purchase_num", 1, mostOrdered), remain = remaining(call, *article);
  if (remain >= 0 && number > remain) throw Refusal(Code::purchaseSoldOut, "there are not so many left");
  if (unitsThatFit(call, *article) < number) throw Refusal(Code::refused, "the player cannot hold so many");

  const Purse before = purseOf(call);
  const std::int64_t currency = article->number("CurrencyType"), cost = article->number("Currency") * number;
  if (before.of(currency) < cost) {
    throw Refusal(currency == payCoins    ? Code::purchaseTooFewCoins
                  : currency == payMedals ? Code::purchaseTooFewMedals
                                          : Code::purchaseTooFewDiamonds,
                  "the player cannot pay for it");
  }
  if (currency == payCoins) {
    takeItem(call, ItemCategory::coins, coinItem, cost);
  } else if (currency == payMedals) {
    takeItem(call, ItemCategory::other, medalItem, cost);
  } else {
    takeItem(call, ItemCategory::diamonds, diamondItem, cost);
  }
  call.store.run(
      "INSERT INTO purchases(player, article, day, count) VALUES(?, ?, ?, ?)"
      " ON CONFLICT(player, article, day) DO UPDATE SET count = count + excluded.count",
      call.player, article->text("ShopItemID"), dayOf(call.now), number);

  count(call, "purchase");

  Json bought = Json::array();
  for (const Goods& goods : goodsOf(call, *article)) {
    const std::int64_t held = countOf(call, goods.category, goods.item);
    giveItem(call, goods.category, goods.item, goods.count * number);
    Json record = recordOf(call, *article, purseOf(call));
    record["item_tmp"] = itemOf(goods.category, goods.item, goods.count);
    record["before_having"] = held;
    record["having"] = countOf(call, goods.category, goods.item);
    bought.push_back(record);
  }
  Json reply = listShops(call);
  reply["purchased_items"] = bought;
  reply["before_coin"] = before.coins;
  reply["before_dia"] = before.diamonds;
  reply["before_medal"] = before.medals;
  return reply;
}
