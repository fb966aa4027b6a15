/*
 * Holds the rules for the player's options: volume limits, first values, the sort orders on offer
 * and the chat phrases. SetInit() sets the general values and leaves the settings of the screens
 * to DicInit().
 */
#include "game/data/player/UserOptionInfo.h"

#include <algorithm>

#include "game/data/GameData.h"

namespace Orvane {

void UserOptionInfo::SEvolume(float volume) { seVolume_ = std::clamp(volume, 0.0f, 1.0f); }
void UserOptionInfo::BGMvolume(float volume) { bgmVolume_ = std::clamp(volume, 0.0f, 1.0f); }

void UserOptionInfo::DicInit() {
  for (int i = 0; i < static_cast<int>(NowMode::Mode_Num); ++i) {
    const auto screen = static_cast<NowMode>(i);
    SortData.insert_or_assign(screen, screen == NowMode::Book ? SortState::Rarity : SortState::Level);
    SortType.insert_or_assign(screen, AscDesc::Desc);
    auto& elements = elementFilter[screen];
    auto& rarities = rareFilter[screen];
    elements.clear();
    rarities.clear();
    // Clearing first drops any other keys; afterwards elements and rarities 1 to 5 are all
    // switched on.
    for (int k = 1; k <= 5; ++k) elements[static_cast<ACTOR_ATTRIBUTE>(k)] = rarities[k] = true;
  }
}

// With isConfig true, the sorting and filters of the screens stay as they are.
void UserOptionInfo::SetInit(bool isConfig) {
  SEvolume(0.5f);
  BGMvolume(0.5f);
  mute = false;
  pushNotification = shareAuto = true;
  if (!isConfig) DicInit();
}

const std::vector<SortState>& UserOptionInfo::NomalSortSet() const {
  static const std::vector<SortState> orders = {SortState::Level, SortState::Rarity, SortState::Get,
                                                SortState::HP,    SortState::Atack,  SortState::Spd,
                                                SortState::Def};
  return orders;
}

const std::vector<SortState>& UserOptionInfo::BookSortSet() const {
  static const std::vector<SortState> orders = {SortState::Rarity};
  return orders;
}

// The master's phrases must be loaded before this. Ids without a phrase are skipped, so the list
// can be shorter than nine.
void UserOptionInfo::InitFixedPhrase() {
  chatPhraseList.clear();
  for (int id = 1; id <= 9; ++id)
    if (const auto* phrase = gameData().master.dicFixedPhrase->get(id)) chatPhraseList.push_back(*phrase);
}

}  // namespace Orvane
