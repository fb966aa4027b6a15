/*
 * Copies monsters under a fresh key and values them as material or for sale, from the level-up row
 * that growth curve, rarity and level select together.
 */
#include "game/data/MonsterInfo.h"

#include "game/base/Util.h"
#include "game/data/GameData.h"

namespace Orvane {

MonsterInfo::MonsterInfo() : createDate(Util::UnixNow()) {}

MonsterInfo MonsterInfo::clone(ACTORTYPE type) const {
  MonsterInfo copy = *this;
  copy.actorType = type;
  // The plain copy above took over the original's key.
  copy.createGuid();
  return copy;
}

int MonsterInfo::getMaterialExp() const {
  const auto* row = gameData().master.getMonsterLevelup(growType, rare, level);
  return row ? row->reinforceExp : 0;
}

int MonsterInfo::getSalesValue() const {
  const auto* row = gameData().master.getMonsterLevelup(growType, rare, level);
  return row ? row->saleValue : 0;
}

}  // namespace Orvane
