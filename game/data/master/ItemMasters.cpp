/*
 * Fills in an item's texts, either from the master tables by category and id or from a coupon's
 * own row.
 */
#include "game/data/master/ItemMasters.h"

#include "game/data/GameData.h"

namespace Orvane {

const std::string& ItemInfo::updateItemName() {
  // A static string, as the function returns a reference.
  static const std::string none;
  // The id "0" means no item, and the stored names stay untouched. An id that the tables lack also
  // keeps them, but returns the old name.
  if (itemID == "0") return none;
  const MasterGameInfo& master = gameData().master;
  if (itemCategory == ITEMTYPE::MONSTER) {
    if (const MonsterInfo* monster = master.getMonsterInfo(itemID)) {
      m_itemName = itemNamePrintable = monster->name;
      itemDescription.clear();
    }
  } else if (const ItemInfo* item = master.getItemInfo(itemID)) {
    m_itemName = itemNamePrintable = std::string(item->itemNamePrintable);
    itemDescription = item->itemDescription;
  }
  return itemNamePrintable;
}

ItemInfo MasterItemCouponInfo::toItemInfo() const {
  ItemInfo item;
  item.itemID = itemId;
  item.itemCategory = itemCategory;
  item.m_itemName = name;
  item.itemNamePrintable = namePrintable;
  item.itemDescription = description;
  item.numLimit = 1;
  item.filePath = filePath;
  item.startDate = startDate;
  item.endDate = endDate;
  // An end date of minimumDate stands for none.
  item.dateDispFlag = endDate != minimumDate;
  return item;
}

}  // namespace Orvane
