/*
 * Holds the map's entries together with the flags and times that govern rare monsters and nests.
 * Adding or removing an entry changes only the vector, so the flags and times have to be set
 * separately, through init, the two resets or the public members. Lookups hand out pointers into
 * the vector. An entry keeps just the enemy's id and its own values; createEnemyInfo joins these
 * with the master record again.
 */
#include "game/data/player/MapSpawnList.h"

#include <algorithm>

#include "game/base/OrvaneCommon.h"
#include "game/data/GameData.h"

namespace Orvane {
namespace {

constexpr int nest = static_cast<int>(POPTYPE::NEST);
constexpr int levelMonster = static_cast<int>(POPTYPE::LEVELMONSTER);

using Spawns = std::vector<MapSpawnList::MapSpawnInfo>;

template <class Test>
MapSpawnList::MapSpawnInfo* first(Spawns& spawns, Test test) {
  const auto at = std::find_if(spawns.begin(), spawns.end(), test);
  return at == spawns.end() ? nullptr : &*at;
}

}  // namespace

bool MapSpawnList::MapSpawnInfo::isNest() const { return m_popType == nest; }
bool MapSpawnList::MapSpawnInfo::isRareMonster() const {
  return m_bRare && (m_popType == static_cast<int>(POPTYPE::MONSTER) || m_popType == levelMonster);
}

// The entries and the rare and nest flags stay as they are; initAllMapSpawn is what clears them.
void MapSpawnList::init(DateTime start, DateTime rareStart, DateTime nestStart) {
  isStartSpawn = true;
  lastSpawnTime = start;
  rareLastTime = rareStart;
  rareSpawnCoolTime = OrvaneCommon::RareCoolTime;
  nestLastTime = nestStart;
  nestSpawnCoolTime = OrvaneCommon::NestCoolTime;
}

// Ends the rare monster's turn in the flags and restarts its wait from `end`. Its entry stays in
// the list until removeMapSpawn takes it out.
void MapSpawnList::resetRareCoolTime(DateTime end) {
  isRareSpawn = isRareEvent = false;
  rareSpawnCoolTime = OrvaneCommon::RareCoolTime;
  rareLastTime = end;
}

void MapSpawnList::resetNestCoolTime(DateTime end) {
  isNestSpawn = isNestEvent = false;
  nestSpawnCoolTime = OrvaneCommon::NestCoolTime;
  nestLastTime = end;
}

bool MapSpawnList::addMapSpawn(MapSpawnInfo spawn) {
  mapSpawns.push_back(std::move(spawn));
  return true;
}

void MapSpawnList::addMapSpawn(const EnemyInfo& enemy) {
  MapSpawnInfo& spawn = mapSpawns.emplace_back();
  spawn.m_bEnable = true;
  spawn.m_enemyID = enemy.id;
}

bool MapSpawnList::removeMapSpawn(const EnemyInfo& enemy) {
  MapSpawnInfo* const spawn = getMapSpawnInfo(enemy.actorGuid);
  if (spawn) removeMapSpawn(*spawn);
  return spawn != nullptr;
}

void MapSpawnList::removeMapSpawn(const MapSpawnInfo& spawn) {
  // The address gives the index: the third entry lies 2 after data(), so begin() + 2 is erased. A
  // copy of an entry would give a meaningless distance.
  mapSpawns.erase(mapSpawns.begin() + (&spawn - mapSpawns.data()));
}

MapSpawnList::MapSpawnInfo* MapSpawnList::getMapSpawnInfo(const std::string& actorGuid) {
  return first(mapSpawns, [&](const MapSpawnInfo& spawn) { return spawn.m_actorGuid == actorGuid; });
}
MapSpawnList::MapSpawnInfo* MapSpawnList::getMapSpawnInfoRare() {
  return first(mapSpawns, [](const MapSpawnInfo& spawn) { return spawn.isRareMonster(); });
}
MapSpawnList::MapSpawnInfo* MapSpawnList::getMapSpawnInfoNest() {
  return first(mapSpawns, [](const MapSpawnInfo& spawn) { return spawn.isNest(); });
}

// Counts enabled entries only, so the result can be smaller than mapSpawns.size().
int MapSpawnList::countMapSpawn() const {
  return static_cast<int>(std::count_if(mapSpawns.begin(), mapSpawns.end(),
                                        [](const MapSpawnInfo& spawn) { return spawn.m_bEnable; }));
}

std::optional<EnemyInfo> MapSpawnList::createEnemyInfo(const MapSpawnInfo& spawn) {
  const EnemyInfo* record = gameData().master.getEnemyInfo(spawn.m_enemyID);
  if (!record) return std::nullopt;
  // Works on a copy, because the values set below belong to this one entry and not to the master
  // record.
  EnemyInfo enemy = *record;
  enemy.actorGuid = spawn.m_actorGuid;
  enemy.lat = spawn.m_lat;
  enemy.lng = spawn.m_lng;
  enemy.popType = spawn.m_popType == levelMonster ? levelMonster : static_cast<int>(POPTYPE::MONSTER);
  enemy.monsterLevel = spawn.m_monsterLevel;
  enemy.decisionValue = spawn.m_decisionValue;
  enemy.isRare = spawn.m_bRare;
  enemy.platoonGroup = spawn.m_platoonGroup;
  enemy.roundGroup = spawn.m_roundGroup;
  return enemy;
}

bool MapSpawnList::repair(int playerLevel) {
  constexpr int firstNestLevel = OrvaneCommon::USERSTEP_FIRSTNEST_LEVEL;
  // For a beginner nestSeen starts as true, so even the first nest is erased. Otherwise exchange
  // returns false for the first nest, which stays, and true for each later one.
  bool nestSeen = playerLevel < firstNestLevel, rareSeen = false;
  // Has to be read before the erasing, which may remove the only nest.
  const bool hadNest = getMapSpawnInfoNest() != nullptr;
  std::erase_if(mapSpawns, [&](const MapSpawnInfo& spawn) {
    return (spawn.isNest() && std::exchange(nestSeen, true)) ||
           (spawn.isRareMonster() && std::exchange(rareSeen, true));
  });
  // If there was a nest, it is lost only to a beginner. If there was none, it counts as lost when
  // the flag claims one and the level allows it; a beginner with the flag but no nest gets false,
  // and the flag stays set.
  const bool lost = hadNest ? playerLevel < firstNestLevel : isNestSpawn && playerLevel >= firstNestLevel;
  if (lost) isNestSpawn = false;
  return lost;
}

}  // namespace Orvane
