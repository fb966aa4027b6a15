#pragma once
#include <string>

#include "game/data/player/UserMonsterInfo.h"
#include "game/data/player/UserOptionInfo.h"

namespace Orvane {

// In which order the lists of monsters stand, and what they leave out, for each screen that has one. The
// player's options hold it, so it is saved with them (the filters are not). All here is about the screen that
// was chosen last.
class SortObject {
 public:
  void NowModeSet(NowMode mode) { mode_ = mode; }
  NowMode nowMode() const { return mode_; }
  SortState GetSortMode() const;
  void SetSortMode(SortState order);
  AscDesc GetSortType() const;
  void SetSortType(AscDesc direction);

  // Shown are those whose element and rarity are both true.
  engine::OrderedMap<ACTOR_ATTRIBUTE, bool>& elementFilter() const;
  engine::OrderedMap<int, bool>& rareFilter() const;
  bool setElementFilterValue(int element) const;  // the other way round; what it is now
  bool setRareFilterValue(int rarity) const;
  bool currentElementFilterValue(int element) const;
  bool currentRareFilterValue(int rarity) const;
  bool checkElementFilterValue(int element) const { return !currentElementFilterValue(element); }
  bool checkRareFilterValue(int rarity) const { return !currentRareFilterValue(rarity); }
  bool isElementFilterOn() const;  // something is left out
  bool isRareFilterOn() const;
  bool shows(const MonsterInfo& monster) const;  // also one of a rarity or element that no filter knows

  std::string GetStringNowSortMode() const { return GetStringSortMode(static_cast<int>(GetSortMode())); }
  static std::string GetStringSortMode(int order);

  // The same monsters in their order; those alike by master id and graphic too stay as they stood.
  MonsterDic SortStart(const MonsterDic& monsters) const;

 private:
  NowMode mode_ = NowMode::DeckFormation;
};

}  // namespace Orvane
