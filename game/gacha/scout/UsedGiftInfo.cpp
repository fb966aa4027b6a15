/*
 * Keeps the gifts chosen for one offer and works out the chances from them. The constructor finds
 * the fitting gift of each grade in the master tables and notes the player's stock; later calls
 * change only the chosen counts. Rates, diamonds and the item list are computed from those counts
 * on every call, so there is no total to keep in step. ADDUsedItem checks only the common limit,
 * so GiftADDCheck has to be asked first where stock matters.
 */
#include "game/gacha/scout/UsedGiftInfo.h"

#include <algorithm>

#include "game/core/GameManager.h"

namespace Orvane {
namespace {

constexpr int forEverybody = 0;  // the gift type of the star
constexpr float asGoodAsSure = 99.9f;

float rankBonusFor(int rarity) {
  const MasterUserLevelTable* row = game().master.getUserLevelTable(game().user->level);
  // An unknown level or a rarity outside 1 to 7 gives no bonus; the check also keeps the index
  // below within the array.
  if (!row || rarity < 1 || rarity > 7) return 0;
  const std::array byRarity{row->addPicUpRate1, row->addPicUpRate2, row->addPicUpRate3, row->addPicUpRate4,
                            row->addPicUpRate5, row->addPicUpRate6, row->addPicUpRate7};
  return byRarity[rarity - 1];
}

}  // namespace

UsedGiftInfo::UsedGiftInfo(const EnemyInfo& enemy, float pickUpRate, float escapeRate)
    : baseRate_(pickUpRate),
      escapeRate_(escapeRate),
      antiEscapeRate_(static_cast<float>(enemy.loweringEscapeRate)),
      rankBonus_(rankBonusFor(enemy.rarity)) {
  const MonsterInfo* monster = game().master.getMonsterInfo(enemy.pickupMonsterID);
  // In the order of GiftGrade, because the grade is the index.
  const std::array rates{enemy.pickupRate1, enemy.pickupRate2, enemy.pickupRate3, enemy.pickupRate10};
  for (const auto& [id, bait] : *game().master.dicItemBaitInfo) {
    // Values 1 to 3 become the grades COMMON to SUPERARE. For an unknown monster only the star can
    // be found.
    const bool liked = monster && bait.giftType == monster->giftType && bait.value >= 1 && bait.value <= 3;
    if (bait.giftType != forEverybody && !liked) continue;
    const std::size_t grade =
        bait.giftType == forEverybody ? std::size_t{CHARISMASTAR} : static_cast<std::size_t>(bait.value - 1);
    const auto stack = game().user->userItemInfo.find(bait.itemID);
    // The stock is a snapshot: later changes to the player's items do not reach it. An item that
    // the player has no entry for counts as 0.
    gifts_[grade] = {bait.itemID, stack ? stack->value : 0, 0, rates[grade]};
  }
}

bool UsedGiftInfo::GiftADDCheck(GiftGrade grade) const {
  const Gift& asked = gift(grade);
  if (asked.itemID.empty()) return false;
  // The stock does not limit the star, since missing ones cost diamonds. It also stays useful at a
  // full chance of success while the enemy could still escape.
  if (grade == CHARISMASTAR) return successRate() < asGoodAsSure || escapeRate() > 0;
  return asked.chosen < asked.stock && successRate() < asGoodAsSure;
}

void UsedGiftInfo::ADDUsedItem(GiftGrade grade) {
  // The limit holds for all grades together, not for each.
  if (GiftCountCheck() < _GiftSelectMaxCount) ++gifts_.at(grade).chosen;
}

void UsedGiftInfo::RemoveUsedItem(GiftGrade grade) {
  if (gift(grade).chosen > 0) --gifts_[grade].chosen;
}

void UsedGiftInfo::ClaerUsedItem() {
  for (Gift& each : gifts_) each.chosen = 0;
}

int UsedGiftInfo::GiftCountCheck() const {
  int count = 0;
  for (const Gift& each : gifts_) count += each.chosen;
  return count;
}

float UsedGiftInfo::CheckNowUsedItemPoint() const {
  float fromGifts = 0;
  for (const Gift& each : gifts_) fromGifts += static_cast<float>(each.chosen) * each.pickUpRate;
  return fromGifts;
}

float UsedGiftInfo::CheckUsedItemEscapePoint() const {
  return static_cast<float>(gift(CHARISMASTAR).chosen) * antiEscapeRate_;
}

int UsedGiftInfo::getNowUsedDiaCount() const {
  // With 5 stars chosen and 3 owned this is 2.
  return std::max(gift(CHARISMASTAR).chosen - gift(CHARISMASTAR).stock, 0);
}

engine::OrderedMap<std::string, int> UsedGiftInfo::GetUsedItemDic() const {
  engine::OrderedMap<std::string, int> counts;
  for (const Gift& each : gifts_)
    if (!each.itemID.empty()) counts[each.itemID] = each.chosen;
  return counts;
}

}  // namespace Orvane
