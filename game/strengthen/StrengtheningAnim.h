#pragma once
#include "engine/draw/Image.h"
#include "engine/skeleton/Skeleton.h"
#include "game/actor/ActorDetector.h"
#include "game/strengthen/StrengthenItemData.h"

// The production of a strengthening: the items gather round the monster and fly into it, and the monster
// flashes. The events in the animation of the magic circle control the timing.
class StrengtheningAnim : public Component {
 public:
  Ref<Skeleton> PowerUpChar, Item, Shine, MagicBG, BG;
  Ref<Object> monsterPoint;
  std::vector<Ref<Image>> _ItemIconList;  // as many as the animations have places for
  FIELDS(PowerUpChar, Item, Shine, MagicBG, BG, monsterPoint, _ItemIconList)

  void SetInit(const std::vector<StrengthenItemData>& useItemList, const Orvane::MonsterInfo& mInfo,
               std::function<void()> done);

 private:
  void placeItems(const std::vector<StrengthenItemData>& items);
  void MagicBGEvent(const std::string& event);
  void scaleItems(float scale, float seconds);
  Step<> flash();

  Ref<Orvane::ActorDetector> figure_;
  std::function<void()> done_;
};
