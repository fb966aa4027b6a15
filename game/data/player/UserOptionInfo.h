#pragma once
#include <atomic>
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/data/Enums.h"
#include "game/data/master/PortalMasters.h"

namespace Orvane {

// The screens that list monsters, each with its own order and filters.
enum class NowMode : int {
  DeckFormation,
  MonsterBox,
  Reinforce,
  ReinforceBase,
  ReinforceMaterial,
  Evol,
  Sell,
  Book,
  Mode_Num
};
enum class SortState : int {
  Level = 0,
  Rarity = 2,
  Get = 4,
  Cost = 5,
  Attr = 6,
  Atack = 7,
  Def = 8,
  Spd = 9,
  HP = 10,
  NomalSortCount = 11,
  ID = 12,
  Name = 13
};
enum class AscDesc : int { Asc, Desc };

// The player's settings. There is one object for the whole run of the game, separate from the player's data.
class UserOptionInfo {
 public:
  UserOptionInfo() { DicInit(); }

  float SEvolume() const { return seVolume_; }
  float BGMvolume() const { return bgmVolume_; }
  void SEvolume(float volume);  // kept within 0 to 1
  void BGMvolume(float volume);
  bool seState = false;
  bool bgmState = false;
  bool mute = false;
  bool pushNotification = true;
  std::string pushToken;
  bool shareAuto = true;

  engine::OrderedMap<NowMode, SortState> SortData;
  engine::OrderedMap<NowMode, AscDesc> SortType;
  engine::OrderedMap<NowMode, engine::OrderedMap<ACTOR_ATTRIBUTE, bool>> elementFilter;
  engine::OrderedMap<NowMode, engine::OrderedMap<int, bool>> rareFilter;
  std::vector<ChatFixedPhraseInfo> chatPhraseList;

  void DicInit();               // resets order and filters of every screen
  void SetInit(bool isConfig);  // resets volumes, mute, push and sharing; without `isConfig` also DicInit
  const std::vector<SortState>& NomalSortSet() const;  // the orders that the lists offer
  const std::vector<SortState>& BookSortSet() const;
  void InitFixedPhrase();  // the phrases 1 to 9, as far as the master has them

 private:
  // Atomic, because a worker thread sets them from the server's reply.
  std::atomic<float> seVolume_ = 0.5f;
  std::atomic<float> bgmVolume_ = 0.5f;
};

}  // namespace Orvane
