#pragma once
#include <string>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/data/Enums.h"

// Pictures of what the gachas give, in the middle of their parent. They do not answer to taps.

// An empty frame for a monster that the tables don't know.
Object& createMonsterIcon(Object& parent, const std::string& monsterID);
// A monster, or an item with its count from 2 on; null when no icon can be made.
Object* createPrizeIcon(Object& parent, Orvane::ITEMTYPE category, const std::string& id, int count = 1);
// Empty for what the tables don't know.
std::string prizeName(Orvane::ITEMTYPE category, const std::string& id);

// A line in a list of prizes.
class PrizeRow : public Component {
 public:
  static void Create(Object& list, Orvane::ITEMTYPE category, const std::string& id, int value);
  void addCount(int value);  // to what the row shows

  Ref<Object> icon;
  Ref<Text> name, count;
  FIELDS(icon, name, count)

 private:
  int sum_ = 0;
};
