#pragma once
#include <string>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

// Icons of the prizes of gachas, centred in their parent. They ignore taps.

// The icon of a monster. For an unknown monster it is an empty frame.
Object& createMonsterIcon(Object& parent, const std::string& monsterID);
// The icon of a monster, or of an item with its count if that is more than 1. Null when no icon can be made.
Object* createPrizeIcon(Object& parent, Orvane::ITEMTYPE category, const std::string& id, int count = 1);
// Empty for an unknown prize.
std::string prizeName(Orvane::ITEMTYPE category, const std::string& id);

// A line in a list of prizes.
class PrizeRow : public Component {
 public:
  static void Create(Object& list, Orvane::ITEMTYPE category, const std::string& id, int value);
  void addCount(int value);  // adds to the count that the row shows

  Ref<Object> icon;
  Ref<Text> name, count;
  FIELDS(icon, name, count)

 private:
  int sum_ = 0;
};
