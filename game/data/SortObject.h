#pragma once
#include <functional>
#include <string>

#include "game/data/player/UserMonsterInfo.h"
#include "game/data/player/UserOptionInfo.h"

namespace Orvane {

// Order and filters of the monster lists, separately for each screen that has such a list. Both are part of
// the player's options, which save the order but not the filters. All functions refer to the screen that
// NowModeSet has set last.
class SortObject {
 public:
  using CheckFilter = std::function<void()>;
  CheckFilter checkFilter;  // runs when the dialog for order and filters closes, before the list is sorted

  void NowModeSet(NowMode mode) { mode_ = mode; }
  NowMode nowMode() const { return mode_; }
  SortState GetSortMode() const;
  void SetSortMode(SortState order);
  AscDesc GetSortType() const;
  void SetSortType(AscDesc direction);

  // A monster is shown when the values of its element and of its rarity are both true.
  engine::OrderedMap<ACTOR_ATTRIBUTE, bool>& elementFilter() const;
  engine::OrderedMap<int, bool>& rareFilter() const;
  bool setElementFilterValue(int element) const;  // switches the value and returns the new one
  bool setRareFilterValue(int rarity) const;
  bool currentElementFilterValue(int element) const;
  bool currentRareFilterValue(int rarity) const;
  bool checkElementFilterValue(int element) const { return !currentElementFilterValue(element); }
  bool checkRareFilterValue(int rarity) const { return !currentRareFilterValue(rarity); }
  bool isElementFilterOn() const;  // true when the filter hides something
  bool isRareFilterOn() const;
  bool shows(const MonsterInfo& monster) const;  // true also for a rarity or element without a filter

  std::string GetStringNowSortMode() const { return GetStringSortMode(static_cast<int>(GetSortMode())); }
  static std::string GetStringSortMode(int order);

  // Returns the monsters in the chosen order. Equal ones keep the order that they had.
  MonsterDic SortStart(const MonsterDic& monsters) const;

 private:
  NowMode mode_ = NowMode::DeckFormation;
};

}  // namespace Orvane
