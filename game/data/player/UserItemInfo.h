#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/data/master/ItemMasters.h"

namespace Orvane {

// A stack of items that the player owns. An item that the server tracks separately has a uuid and is never
// merged with others.
struct UserItem {
  std::shared_ptr<const ItemInfo> itemInfo;
  std::string itemUUID;
  int value = 0;
  FIELDS(itemInfo, itemUUID, value)
};

// The player's items, in the order in which they came.
class UserItemInfo {
 public:
  using Stack = std::shared_ptr<UserItem>;
  std::vector<Stack> itemList;

  // The stack without uuid of that category and id, or null.
  Stack find(const ItemInfo& item) const { return find(item.itemCategory, item.itemID); }
  Stack find(ITEMTYPE itemCategory, const std::string& itemID) const;
  Stack find(int itemCategory, const std::string& itemID) const {
    return find(static_cast<ITEMTYPE>(itemCategory), itemID);
  }
  // The first stack of that id, of any category, with or without uuid.
  Stack find(const std::string& itemID) const;
  bool checkHaveItemType(int type) const;

  // Adds to the stack; null when neither the player nor the master has the item.
  Stack addValue(const UserItem& item);
  Stack addValue(ITEMTYPE itemCategory, const std::string& itemID, int value);
  Stack addValue(const ItemInfo& item, int value) { return addValue(item.itemCategory, item.itemID, value); }
  // Sets the count that the server reports: for the stack with the same uuid or, if `item` has no uuid, for
  // the stack without one.
  Stack update(const UserItem& item);
};

}  // namespace Orvane
