#pragma once
#include <algorithm>
#include <array>
#include <string>

#include "engine/fields/OrderedMap.h"
#include "game/data/EnemyInfo.h"

namespace Orvane {

// The three gifts that a monster likes, and the star that every monster likes.
enum GiftGrade : std::size_t { COMMON, RARE, SUPERARE, CHARISMASTAR, GradeNumCount };

// The gifts for one offer to an enemy: how many the player owns and has chosen, and the expected chances. The
// server alone decides the result. Rates are percentages.
class UsedGiftInfo {
 public:
  struct Gift {
    std::string itemID;  // empty when the tables know no such gift
    int stock = 0, chosen = 0;
    float pickUpRate = 0;  // what each one adds to the chance of success
  };
  static constexpr int _GiftSelectMaxCount = 10;

  UsedGiftInfo(const EnemyInfo& enemy, float pickUpRate, float escapeRate);

  const Gift& gift(GiftGrade grade) const { return gifts_.at(grade); }
  bool GiftADDCheck(GiftGrade grade) const;  // one more is available and would improve the chances
  void ADDUsedItem(GiftGrade grade);
  void RemoveUsedItem(GiftGrade grade);
  void ClaerUsedItem();
  int GiftCountCheck() const;

  float baseRate() const { return baseRate_; }
  float getUserRankPicUpRate() const { return rankBonus_; }
  float CheckNowUsedItemPoint() const;     // what the chosen gifts add to the chance of success
  float CheckUsedItemEscapePoint() const;  // what they take off the chance that the enemy escapes
  float successRate() const { return rankBonus_ + (CheckNowUsedItemPoint() + baseRate_); }
  float escapeRate() const { return std::max(escapeRate_ - CheckUsedItemEscapePoint(), 0.f); }
  int getNowUsedDiaCount() const;  // one diamond for each star that the player does not own
  engine::OrderedMap<std::string, int> GetUsedItemDic() const;

 private:
  std::array<Gift, GradeNumCount> gifts_;
  float baseRate_, escapeRate_, antiEscapeRate_, rankBonus_;
};

}  // namespace Orvane
