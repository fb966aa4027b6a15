#pragma once
#include <string>

#include "engine/fields/Fields.h"
#include "game/base/DateTime.h"
#include "game/data/Enums.h"

namespace Orvane {

struct ItemInfo {
  ITEMTYPE itemCategory = ITEMTYPE::NONE;
  std::string itemID = "0";  // "0": no item
  std::string m_itemName;    // the raw name; players see the printable one
  std::string itemNamePrintable;
  std::string itemDescription;
  int numLimit = 0;
  std::string filePath;  // the icon's file and sprite name
  int assetType = 0;
  bool dateDispFlag = false;
  DateTime startDate = minimumDate;
  DateTime endDate = minimumDate;

  const std::string& itemName() const { return itemNamePrintable; }
  bool isAssetBundleLoad() const { return assetType == 1; }
  // Copies names and description from the master record of the monster or item. Returns the printable name.
  const std::string& updateItemName();

  FIELDS_AS(
      "itemCategory, itemID, itemName, itemNamePrintable, itemDescription, numLimit, filePath, assetType,"
      "dateDispFlag, startDate, endDate",
      itemCategory, itemID, m_itemName, itemNamePrintable, itemDescription, numLimit, filePath, assetType,
      dateDispFlag, startDate, endDate)
};

struct MasterItemCouponInfo {
  std::string itemId;
  ITEMTYPE itemCategory = ITEMTYPE::NONE;
  int campaignId = 0;
  std::string name;
  std::string couponCode;
  std::string namePrintable;
  std::string description;
  std::string descriptionUse;  // two parts with a backslash and an n between
  std::string notice1, notice2;
  std::string filePath;
  std::string smallImage, largeImage;
  DateTime startDate = minimumDate;
  DateTime endDate = minimumDate;
  int limitTime = 0;
  int effectTime = 0;
  int recycleFlag = 0;

  ItemInfo toItemInfo() const;

  FIELDS(itemId, itemCategory, campaignId, name, couponCode, namePrintable, description, descriptionUse,
         notice1, notice2, filePath, smallImage, largeImage, startDate, endDate, limitTime, effectTime,
         recycleFlag)
};

// Strengthening material: the experience that one item gives.
struct MasterItemComposeInfo {
  std::string itemID = "0";
  std::string itemName;
  int expType = 0;
  int value = 0;
  FIELDS(itemID, itemName, expType, value)
};

struct MasterItemGachaInfo {
  std::string itemID = "0";
  std::string itemName;
  int gachaID = 0;
  FIELDS(itemID, itemName, gachaID)
};

struct MasterHealInfo {
  ITEMTYPE itemCategory = ITEMTYPE::NONE;
  std::string itemID = "0";
  int healValue = 0;
  FIELDS(itemCategory, itemID, healValue)
};

// A gift for scout time. Monsters with the same gift type like it. `value` is its grade, 1 to 3: the higher,
// the better it works.
struct ItemBaitInfo {
  std::string itemID = "0";
  int giftType = 0;
  int value = 0;
  FIELDS(itemID, giftType, value)
};

struct MasterItemRecieveType {
  int typeID = 0;  // an item category
  std::string typeName = "0";
  FIELDS(typeID, typeName)
};

struct MasterRewardInfo {
  int rewardID = 0;
  int categoryID = 0;
  std::string itemID = "0";
  int rate = 0;
  FIELDS(rewardID, categoryID, itemID, rate)
};

}  // namespace Orvane
