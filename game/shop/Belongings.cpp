/*
 * Loads the currencies and then the items, and writes each successful reply straight into the
 * user's data. A failed currency call leaves the old amounts in place.
 */
#include "game/shop/Belongings.h"
#include "game/core/GameManager.h"
#include "game/net/api/GetItemList.h"
#include "game/net/api/LoadCurrency.h"

using namespace Orvane::Net::Api;

Step<OrvApiBase::APIResponseBase> reloadBelongings() {
  const auto currency = send<LoadCurrency>(nullptr);
  co_await *currency;
  const LoadCurrency::Response& purse = currency->GetResponse();
  if (purse.success) {
    game().user->userInfo.gamePurchase = purse.currency.total;
    game().user->money = purse.money;
    game().user->medal = purse.medal;
    game().updateUIHeader();
  }
  const auto items = send<GetItemList>(nullptr);
  co_await *items;
  if (items->GetResponse().success) game().user->userItemInfo.itemList = items->GetResponse().items;
  // A currency failure takes precedence over the result of the item call.
  if (!purse.success) co_return purse;
  co_return items->GetResponse();
}
