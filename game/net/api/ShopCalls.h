/*
 * Holds the calls that list the shops and buy from them. Both replies go through a read method of
 * the response instead of the plain field reading, because received items need a conversion. The
 * purchase reply extends the list reply, so after buying the caller also gets the shops, offers
 * and balances anew.
 */
#pragma once
#include "game/data/player/UserData.h"
#include "game/net/api/OrvApiBase.h"

namespace Orvane::Net::Api {

struct ShopData {
  struct ShopInfo {
    std::string shop_id, shop_name;
    std::int64_t available_to = 0;
    FIELDS(shop_id, shop_name, available_to)
  };
  // One offer of a shop.
  struct ShopItemInfo {
    std::string shop_item_id;
    std::optional<UserData::UserItems> item_tmp;  // as received; converted into `item`
    UserItem item;                                // what the player gets for one unit
    bool daily_flag = false;
    int remain = 0;  // -1: no limit
    int currency_type = 0, cost = 0, disp_priority = 0;
    std::int64_t exhibit_to = 0;
    int max_order = 0, before_having = 0, having = 0;
    // item is left out because it is not read from the JSON directly: convertItems fills it from
    // item_tmp.
    FIELDS(shop_item_id, item_tmp, daily_flag, remain, currency_type, cost, disp_priority, exhibit_to,
           max_order, before_having, having)
  };
  using Shops = engine::OrderedMap<std::string, ShopInfo>;
  using Offers = engine::OrderedMap<std::string, std::vector<ShopItemInfo>>;  // by shop
};

struct ShopItemListResponse : OrvApiBase::APIResponseBase {
  ShopData::Shops shops;
  ShopData::Offers shop_items;
  int have_coin = 0, have_dia = 0, have_medal = 0;
  FIELDS(shops, shop_items, have_coin, have_dia, have_medal)
  void read(const Json& data);
};

// Its read hides the inherited one and calls it first, so a purchase reply needs shop_items as
// well as purchased_items.
struct ShopPurchaseResponse : ShopItemListResponse {
  std::vector<ShopData::ShopItemInfo> purchased_items;
  int before_coin = 0, before_dia = 0, before_medal = 0;
  FIELDS(purchased_items, before_coin, before_dia, before_medal)
  void read(const Json& data);
};

class ShopItemList : public ApiCall<ShopItemListResponse> {
 public:
  explicit ShopItemList(ApiCallback done)
      : ApiCall(OrvApiInfo::ShopItemList, SuccessBy::codeAndReading, std::move(done)) {}

 private:
  void read(const BaseResponse& reply) override { response.read(reply.ApiResponse); }
};

class ShopPurchase : public ApiCall<ShopPurchaseResponse> {
 public:
  ShopPurchase(ApiCallback done, const std::string& purchase_item_id, int purchase_num)
      : ApiCall(OrvApiInfo::ShopPurchase, SuccessBy::codeAndReading, std::move(done)) {
    SetRequestParameter(Json().set("purchase_item_id", purchase_item_id).set("purchase_num", purchase_num));
  }

 private:
  // response is a ShopPurchaseResponse here, so the read that also converts purchased_items runs.
  void read(const BaseResponse& reply) override { response.read(reply.ApiResponse); }
};

}  // namespace Orvane::Net::Api
