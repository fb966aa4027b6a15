#pragma once
#include <algorithm>
#include <array>
#include <string>

#include "engine/fields/OrderedMap.h"
#include "game/data/EnemyInfo.h"

namespace Orvane {

// The three gifts that a monster likes, and the star that all of them like.
enum GiftGrade : std::size_t { COMMON, RARE, SUPERARE, CHARISMASTAR, GradeNumCount };

// One attempt to win an enemy over: the gifts in stock, those chosen, and what the player may expect of them.
// The server alone decides. Rates are per cent.
class UsedGiftInfo {
 public:
  struct Gift {
    std::string itemID;  // empty when the tables know no such gift
    int stock = 0, chosen = 0;
    float pickUpRate = 0;  // for each one
  };
  static constexpr int _GiftSelectMaxCount = 10;

  UsedGiftInfo(const EnemyInfo& enemy, float pickUpRate, float escapeRate);

  const Gift& gift(GiftGrade grade) const { return gifts_.at(grade); }
  bool GiftADDCheck(GiftGrade grade) const;  // there is one more, and it would help
  void ADDUsedItem(GiftGrade grade);
  void RemoveUsedItem(GiftGrade grade);
  void ClaerUsedItem();
  int GiftCountCheck() const;

  float baseRate() const { return baseRate_; }
  float getUserRankPicUpRate() const { return rankBonus_; }
  float CheckNowUsedItemPoint() const;     // what the chosen gifts add to the success
  float CheckUsedItemEscapePoint() const;  // and take from the danger that it escapes
  float successRate() const { return rankBonus_ + (CheckNowUsedItemPoint() + baseRate_); }
  float escapeRate() const { return std::max(escapeRate_ - CheckUsedItemEscapePoint(), 0.f); }
  int getNowUsedDiaCount() const;  // each star that is missing costs a diamond
  engine::OrderedMap<std::string, int> GetUsedItemDic() const;

 private:
  std::array<Gift, GradeNumCount> gifts_;
  float baseRate_, escapeRate_, _AntiEscapeRate, rankBonus_;
};

}  // namespace Orvane
