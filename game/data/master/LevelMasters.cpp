/*
 * Works out two values from the columns of a level's row: the scout bonus of a rarity, and a
 * random number of coins.
 */
#include "game/data/master/LevelMasters.h"

#include "game/base/Random.h"

namespace Orvane {

float MasterUserLevelTable::addPicUpRate(int rarity) const {
  // Index 0 is a filler, so that the rarity itself is the index.
  const float rates[] = {0,
                         addPicUpRate1,
                         addPicUpRate2,
                         addPicUpRate3,
                         addPicUpRate4,
                         addPicUpRate5,
                         addPicUpRate6,
                         addPicUpRate7};
  return rarity >= 1 && rarity <= 7 ? rates[rarity] : 0;
}

int MasterEnemyLevelInfo::getRnadMoney() const {
  return moneyMin == moneyMax ? moneyMin : Random::between(moneyMin, moneyMax);
}

}  // namespace Orvane
