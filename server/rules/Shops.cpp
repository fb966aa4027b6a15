/*
 * Sells the articles of the master tables for coins, medals or diamonds. The tables say what is
 * sold and when, and the purchases rows in the store say how much the player has bought, so limits
 * are worked out anew on each call. The listing and the purchase use the same helpers for dates,
 * limits, room and money. A purchase checks dates, limit and room, then takes the money, records
 * the units, gives the goods and answers with a fresh listing.
 */
#include <algorithm>

#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t noviceDays = 14, mostOrdered = 99;

const Item& moneyOf(const Table::Row& article) {
  constexpr std::int64_t coins = 1, medals = 4;  // anything else is paid in diamonds
  const std::int64_t type = article.number("CurrencyType");
  return type == coins ? Currency::coins : type == medals ? Currency::medals : Currency::diamonds;
}

// When the shop closes for this player; 0 when it is closed already.
std::int64_t closingOf(Call& call, const Table::Row& shop) {
  // A shop for newcomers ignores its EndDate and closes 14 days after the player was created.
  // Another shop without an EndDate gets INT32_MAX.
  std::int64_t end = timeOf(shop.text("EndDate"), INT32_MAX);
  if (shop.number("NoviceFlag") != 0) {
    end =
        call.store.number(0, "SELECT created_at FROM players WHERE id = ?", call.player) + noviceDays * 86400;
  }
  // The closing second itself still counts as open. A shop that has not started yet gives 0 too,
  // so callers can't tell it from one that has ended.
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
  // Without DailyFlag the LimitNum is not looked at. Callers must keep -1 apart from 0, which
  // means sold out.
  if (article.number("DailyFlag") <= 0) return -1;
  // Starting at day 0 counts the purchases of all days. With a LimitNum of 5, 2 bought yesterday
  // and 1 today, a restocked article leaves 4 and another one leaves 2.
  const std::int64_t since = isRestocked(call, article) ? dayOf(call.now) : 0;
  const std::int64_t bought =
      call.store.number(0, "SELECT sum(count) FROM purchases WHERE player = ? AND article = ? AND day >= ?",
                        call.player, article.text("ShopItemID"), since);
  return std::max<std::int64_t>(article.number("LimitNum") - bought, 0);
}

struct Goods {
  Item item;
  std::int64_t count;
};

// The items that one unit of the article brings: a single item, or everything in a set.
std::vector<Goods> goodsOf(Call& call, const Table::Row& article) {
  const Item item{article.number("ItemCategoryID"), article.text("ItemID")};
  const std::int64_t pieces = std::max<std::int64_t>(article.number("Num"), 1);
  if (item.category != ItemCategory::set) return {{item, pieces}};
  std::vector<Goods> goods;
  // Num multiplies each part of a set: with Num 2, a part with count 3 yields 6 of its item.
  for (const Table::Row& part : call.world.itemSets)
    if (part.text("set") == item.id)
      goods.push_back({itemWithId(call, part.text("item")), part.number("count") * pieces});
  return goods;
}

// How many units the player still has room for.
std::int64_t unitsThatFit(Call& call, const Table::Row& article) {
  // The part with the least room decides. With room for 10 of an item and 3 in each unit, 3 units
  // fit, as the division drops the rest.
  std::int64_t most = mostOrdered;
  for (const Goods& goods : goodsOf(call, article))
    most = std::min(most, roomFor(call, goods.item) / goods.count);
  return most;
}

Json recordOf(Call& call, const Table::Row& article) {
  const Item item{article.number("ItemCategoryID"), article.text("ItemID")};
  const std::int64_t cost = article.number("Currency"), remain = remaining(call, article);
  const std::int64_t pieces = std::max<std::int64_t>(article.number("Num"), 1);
  std::int64_t most = unitsThatFit(call, article);
  // A free article skips this, as its cost can't be divided by. The smallest bound wins: 500 coins
  // at a cost of 120 pay for 4 units, and a remain of 2 lowers that to 2.
  if (cost > 0) most = std::min(most, countOf(call, moneyOf(article)) / cost);
  if (remain >= 0) most = std::min(most, remain);
  const std::int64_t having = countOf(call, item);
  return {{"shop_item_id", article.text("ShopItemID")},
          {"item_tmp", itemOf(item, pieces)},
          {"daily_flag", isRestocked(call, article)},
          {"remain", remain},
          {"currency_type", article.number("CurrencyType")},
          {"cost", cost},
          {"disp_priority", article.number("DispPriority")},
          {"exhibit_to", timeOf(article.text("EndDate"), 0)},
          {"max_order", std::max<std::int64_t>(most, 0)},
          {"before_having", having},
          {"having", having}};
}

}  // namespace

Json listShops(Call& call) {
  std::vector<Table::Row> onSale;
  for (const Table::Row& article : call.world.masters.table("shop_item"))
    if (isOnSale(article, call.now)) onSale.push_back(article);
  // Sorted once for all shops. Articles with the same DispPriority stay in the order of the table.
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
      if (article.text("ShopID") == id) articles[id].push_back(recordOf(call, article));
  }
  return {{"shops", shops},
          {"shop_items", articles},
          {"have_coin", countOf(call, Currency::coins)},
          {"have_dia", countOf(call, Currency::diamonds)},
          {"have_medal", countOf(call, Currency::medals)}};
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

  // Read before the money is taken, since the reply shows the old balances beside the new ones
  // from listShops.
  const Json before = {{"before_coin", countOf(call, Currency::coins)},
                       {"before_dia", countOf(call, Currency::diamonds)},
                       {"before_medal", countOf(call, Currency::medals)}};
  const Item& money = moneyOf(*article);
  // This is the test and the payment in one, so it comes after the other checks: a refusal above
  // has taken no money.
  if (!takeItem(call, money, article->number("Currency") * number))
    throw Refusal(money == Currency::coins    ? Code::purchaseTooFewCoins
                  : money == Currency::medals ? Code::purchaseTooFewMedals
                                              : Code::purchaseTooFewDiamonds,
                  "the player cannot pay for it");
  // One row holds a day's units of an article: 2 units and later 3 more become 5. remaining sums
  // these rows, so this must run before the records and the listing below are made.
  call.store.run(
      "INSERT INTO purchases(player, article, day, count) VALUES(?, ?, ?, ?)"
      " ON CONFLICT(player, article, day) DO UPDATE SET count = count + excluded.count",
      call.player, article->text("ShopItemID"), dayOf(call.now), number);

  count(call, "purchase");

  Json bought = Json::array();
  for (const Goods& goods : goodsOf(call, *article)) {
    const std::int64_t held = countOf(call, goods.item);
    giveItem(call, goods.item, goods.count * number);
    Json record = recordOf(call, *article);
    // item_tmp tells what one unit brings, but the gift is for the whole order: for 3 units of 10
    // pieces it says 10, while 30 are given.
    record["item_tmp"] = itemOf(goods.item, goods.count);
    record["before_having"] = held;
    record["having"] = countOf(call, goods.item);
    bought.push_back(record);
  }
  Json reply = listShops(call);
  reply["purchased_items"] = bought;
  reply.update(before);
  return reply;
}
