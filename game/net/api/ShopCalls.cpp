/*
 * Fills the shop replies from JSON and turns each received item into the game's UserItem. A reply
 * without its main list is rejected before a field is filled.
 */
#include "game/net/api/ShopCalls.h"

namespace Orvane::Net::Api {

namespace {

void convertItems(std::vector<ShopData::ShopItemInfo>& offers) {
  // exchange empties item_tmp while taking it, and an offer without a received item keeps the item
  // it has.
  for (ShopData::ShopItemInfo& offer : offers)
    if (const auto sent = std::exchange(offer.item_tmp, {}))
      offer.item = UserData::convertUserItemFromAPI(*sent);
}

}  // namespace

void ShopItemListResponse::read(const Json& data) {
  if (!data["shop_items"].isObject()) throw engine::JsonError("no shop_items");
  engine::fromJson(data, *this);
  for (auto& [shop, offers] : shop_items) convertItems(offers);
}

void ShopPurchaseResponse::read(const Json& data) {
  if (!data["purchased_items"].isList()) throw engine::JsonError("no purchased_items");
  ShopItemListResponse::read(data);
  engine::fromJson(data, *this);
  convertItems(purchased_items);
}

}  // namespace Orvane::Net::Api
