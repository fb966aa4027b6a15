/*
 * Defines the rows for shops, login bonuses and trophies, whose ids link them to each other. A
 * shop item names its shop, and a trophy names its reward through DropID. The rows are plain data
 * with defaults for fields that aren't set, and their dates are kept as text, so code that
 * compares them must convert them first.
 */
#pragma once
#include <cstdint>
#include <string>

#include "engine/fields/Fields.h"
#include "game/data/Enums.h"

namespace Orvane {

struct MasterShop {
  std::string ShopID, ShopName;
  int NoviceFlag = 0;
  bool DateFlag = false;
  std::string StartDate, EndDate;
  FIELDS(ShopID, ShopName, NoviceFlag, DateFlag, StartDate, EndDate)
};

struct MasterShopItem {
  std::string ShopItemID, ShopID;
  int ItemCategoryID = 0;
  int ItemID = 0;
  int Num = 0;
  int DailyFlag = 0;  // above 0: LimitNum applies
  int LimitNum = 0;
  int CurrencyType = 0;  // 1 coins, 4 medals, all else diamonds
  int Currency = 0;      // the price
  int DispPriority = 0;
  bool DateFlag = false;
  std::string StartDate, EndDate;
  FIELDS(ShopItemID, ShopID, ItemCategoryID, ItemID, Num, DailyFlag, LimitNum, CurrencyType, Currency,
         DispPriority, DateFlag, StartDate, EndDate)
};

struct MasterLoginBonusInfo {
  int ID = 0;
  std::string name;
  int type = 0;
  int rewardCount = 0;
  bool period = false;
  std::string fromDate, toDate;
  FIELDS(ID, name, type, rewardCount, period, fromDate, toDate)
};

// One day of a login bonus.
struct MasterLoginBonusRewardGroupInfo {
  // Several rows make up one bonus, so this id alone doesn't identify a row.
  int ID = 0;
  int count = 0;
  int groupID = 0;
  FIELDS(ID, count, groupID)
};

struct MasterLoginBonusRewardItemInfo {
  int ID = 0;
  int itemCategory = 0;
  // Text here, while MasterShopItem and MasterTrophyRewardInfo hold their item ids as int. Convert
  // before comparing them.
  std::string itemID = "0";
  int value = 0;
  FIELDS(ID, itemCategory, itemID, value)
};

struct MasterTrophyInfo {
  std::int64_t TrophyID = 0;
  int TrophyCategory = 0;
  int GroupID = 0;  // the same for all levels of one achievement
  int TrophyLevel = 0;
  int TrophyRank = 0;
  std::string Desc, Title;
  int DropID = 0;  // id of the reward
  int Display = 0, Order = 0, Priority = 0;
  std::string FromDate, ToDate;
  int DateFlg = 0;
  FIELDS(TrophyID, TrophyCategory, GroupID, TrophyLevel, TrophyRank, Desc, Title, DropID, Display, Order,
         Priority, FromDate, ToDate, DateFlg)
};

struct MasterTrophyRewardInfo {
  int RewardID = 0;
  int ItemCategory = 0;
  int ItemID = 0;
  int Num = 0;
  // The category is stored as a plain int, hence the cast. Check this before reading ItemID as a
  // passive skill's id.
  bool isPassiveSkill() const { return ItemCategory == static_cast<int>(ITEMTYPE::TPASSIVE); }
  FIELDS(RewardID, ItemCategory, ItemID, Num)
};

}  // namespace Orvane
