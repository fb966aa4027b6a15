/*
 * Lets wild monsters, a rare monster and a nest come and go on the map. While the map is shown,
 * each frame keeps the rare monster and the nest in reach, and at most every five seconds a full
 * check runs. The check removes what has expired, restores the stored monsters the first time,
 * draws new ones and then announces a rare monster or a nest that is due. The state is the
 * player's spawn list, which outlives the map's objects, so entries and objects have to be changed
 * together.
 */
#include "game/map/DataManager.h"

#include "game/base/Random.h"
#include "game/base/Util.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/map/MapActors.h"
#include "game/map/MapController.h"
#include "game/map/MapProductions.h"

namespace Orvane {

COMPONENT(DataManager)

namespace {

using Spawn = MapSpawnList::MapSpawnInfo;

constexpr double POPMONSTER_PROC_TERM = 5;  // seconds
constexpr std::size_t maxSpawnEntries = 4;  // with more entries than this no wild monster comes
constexpr int spawnsBetweenUnloads = 30;

MapSpawnList& list() { return game().user->mapSpawnList; }

// Keeps fractions: 90 seconds are 1.5. The limits and cool times compared with it are therefore
// minutes.
double minutesSince(DateTime then, DateTime now) {
  return std::chrono::duration<double, std::ratio<60>>(now - then).count();
}

// A clock that was ahead when the list was written must not hold up what comes and goes.
void forgetFuture(DateTime now) {
  // With the clock at 12:00, a stored 12:10 becomes 12:00; otherwise the time passed would be -10
  // minutes and nothing would be due until the clock caught up.
  for (DateTime* time : {&list().lastSpawnTime, &list().rareLastTime, &list().nestLastTime})
    *time = std::min(*time, now);
  for (Spawn& spawn : list().mapSpawns) spawn.m_spawnTime = std::min(spawn.m_spawnTime, now);
}

bool isWild(const Spawn& spawn) { return !spawn.isNest() && !spawn.m_bRare; }

void Save(bool force) {
  // Needs a living GameController. Without force this only sets a flag and leaves the writing to
  // the controller.
  GameController& controller = *GameController::getInstance();
  if (force) return controller.saveForce();
  controller.isUpdateSaveFlg = true;
}

Spawn entryFor(const EnemyInfo& enemy, bool rare, DateTime now) {
  // Every type other than LEVELMONSTER is stored as MONSTER.
  const bool byLevel = enemy.popType == static_cast<int>(POPTYPE::LEVELMONSTER);
  return {.m_actorGuid = enemy.actorGuid,
          .m_bEnable = true,
          .m_lat = enemy.lat,
          .m_lng = enemy.lng,
          .m_enemyID = enemy.id,
          .m_monsterLevel = enemy.monsterLevel,
          .m_popType = static_cast<int>(byLevel ? POPTYPE::LEVELMONSTER : POPTYPE::MONSTER),
          .m_decisionValue = enemy.decisionValue,
          .m_bRare = rare,
          .m_platoonGroup = enemy.platoonGroup,
          .m_roundGroup = enemy.roundGroup,
          .m_spawnTime = now,
          .m_appearTime = static_cast<double>(enemy.popLimitTime)};
}

// The rare monster and the nest have one entry each, which is reused.
void keep(Spawn* old, Spawn spawn) {
  // `old` points into the list, so it has to be looked up right before the call, with no change to
  // the list in between.
  if (old)
    *old = std::move(spawn);
  else
    list().addMapSpawn(std::move(spawn));
  Save(true);
}

bool expire(DateTime now) {
  return std::erase_if(list().mapSpawns, [now](const Spawn& spawn) {
           // Only wild monsters expire; rare monsters and nests stay. With a limit of 10 a monster
           // goes at the first check after more than 10 minutes, its object together with its
           // entry.
           const bool over = isWild(spawn) && minutesSince(spawn.m_spawnTime, now) > spawn.m_appearTime;
           if (over) MapActors::removeMapEnemy(spawn.m_actorGuid);
           return over;
         }) > 0;
}

// Plays the announcement of a rare monster or a nest once, then calls `create`.
void announce(SpawnEventView::EVENT event, bool MapSpawnList::*announced,
              const std::function<void()>& create) {
  // In another state nothing is noted, so a later check tries again as long as the spawn is still
  // due.
  if (game().state.mapState != StateManager::MAPSTATE::DEFAULT) return;
  // Also taken when an announcement was played but no enemy could be drawn: the next try is
  // silent.
  if (list().*announced) return create();
  // The callback may run after this function has returned, so it holds its own copy of `create`.
  SpawnEventView::Create(event, [announced, create] {
    game().state.setMapState(StateManager::MAPSTATE::DEFAULT);
    list().*announced = true;
    create();
  });
}

// Moves the rare monster or the nest near the player when the player has walked away from it.
void keepInReach(Object* actor) {
  const MapController& map = *MapController::instance;
  // The area is tested in coordinates shifted by half a screen, so the same half is added back to
  // the new position.
  if (actor && !map.IsInnerObjectActiveArea(actor->localPosition() - map.mapViewScreenSizeHalf, 0))
    actor->setLocalPosition(MapActors::getRandomPosition(180) + map.mapViewScreenSizeHalf);
}

}  // namespace

void DataManager::frame() {
  if (isRunDataManager && game().state.isMap()) monster.update();
}

void DataManager::Monster::update() {
  const double now = engine::world().realTime();
  // Empty before the first check, which is then due at once.
  const bool due = !lastSpawnAt_ || now - *lastSpawnAt_ >= POPMONSTER_PROC_TERM;
  // The time is noted only when a check really runs, so the first one does not lag once spawning
  // has started and a city is known.
  if (due && list().isStartSpawn && nearestCityId_ != 0) {
    lastSpawnAt_ = now;
    updateMapMonsterTimeDate();
  }
  if (const Spawn* rare = list().getMapSpawnInfoRare())
    keepInReach(MapActors::findMapEnemyObject(rare->m_actorGuid));
  keepInReach(MapActors::findNestObject());
}

void DataManager::Monster::updateMapMonsterTimeDate() {
  const DateTime now = Util::nowInJapan();
  // Has to come first, as everything below measures from the stored times.
  forgetFuture(now);
  // Before the restore, so that expired monsters are not put on the map again, and before the
  // draw, so that they make room for new ones.
  const bool expired = expire(now);
  // Runs at the first check only; the flag is set before the call.
  if (!std::exchange(isLoaded_, true)) RetrieveSpawnList();
  const int spawned = minutesSince(list().lastSpawnTime, now) >= 1 ? spawnNormal(now) : 0;
  if (spawned > 0 || expired) Save(false);

  // The entry of an earlier rare monster may still be in the list: isRareSpawn, not the entry,
  // tells whether one is out.
  if (enabledRarePop_ && !list().isRareSpawn &&
      minutesSince(list().rareLastTime, now) > list().rareSpawnCoolTime)
    announce(SpawnEventView::RARE, &MapSpawnList::isRareEvent, [this, now] { spawnRare(now); });
  if (enabledNestPop_ && !list().isNestSpawn &&
      minutesSince(list().nestLastTime, now) > list().nestSpawnCoolTime)
    announce(SpawnEventView::NEST, &MapSpawnList::isNestEvent, [now] { spawnNest(now); });

  totalSpawnCount_ += spawned;
  // The count starts again after a request: 29 and then 3 more make 32, which is over 30. Nothing
  // that every check needs may stand below this return.
  if (totalSpawnCount_ <= spawnsBetweenUnloads) return;
  totalSpawnCount_ = 0;
  GameController::getInstance()->requestUnload();
}

// Shows the monsters that were on the map when the player left it. Deletes entries whose enemy is no longer
// in the master tables.
void DataManager::Monster::RetrieveSpawnList() {
  // Returning true deletes the entry. A nest and a rare monster that is not out keep theirs, so
  // that keep() can reuse it.
  const auto dropped = std::erase_if(list().mapSpawns, [](const Spawn& spawn) {
    if (spawn.isNest()) {
      if (list().isNestSpawn) MapActors::spawnMapNest();
      return false;
    }
    // A monster from a check-in may be on the map already.
    if ((spawn.m_bRare && !list().isRareSpawn) || MapActors::findMapEnemyObject(spawn.m_actorGuid))
      return false;
    std::optional<EnemyInfo> enemy = MapSpawnList::createEnemyInfo(spawn);
    if (!enemy) {
      // Otherwise the missing rare monster would count as present and block the next one.
      if (spawn.m_bRare) list().isRareSpawn = false;
      return true;
    }
    // A wild monster returns to its stored place, a rare one gets a new random place.
    MapActors::spawnMapEnemy(*enemy,
                             spawn.m_bRare ? MapActors::randomPlace(100) : GeoPos{enemy->lat, enemy->lng});
    return false;
  });
  if (dropped > 0) Save(false);
}

int DataManager::Monster::spawnNormal(DateTime now) const {
  // The size includes the entries of the rare monster and the nest. With exactly 4 entries a round
  // still starts, so the list can grow past 4.
  if (list().mapSpawns.size() > maxSpawnEntries) return 0;
  const int count = Random::between(1, 3);
  for (int i = 0; i < count; ++i)
    if (const auto enemy = MapActors::spawnMapEnemyFromDrawing(nearestCityId_, false, i == 0))
      list().addMapSpawn(entryFor(*enemy, false, now));
  // Set even when no enemy could be drawn, so the next round is a minute away in any case.
  list().lastSpawnTime = now;
  // The number of draws, not of successes: the caller then saves the new time even after a round
  // without an enemy.
  return count;
}

void DataManager::Monster::spawnRare(DateTime now) const {
  const auto enemy = MapActors::spawnMapEnemyFromDrawing(nearestCityId_, true, true);
  // Nothing has changed yet, so a later check can try again.
  if (!enemy) return;
  // Set before keep(), which saves at once, so that flag and entry are saved together.
  list().isRareSpawn = true;
  keep(list().getMapSpawnInfoRare(), entryFor(*enemy, true, now));
}

void DataManager::Monster::spawnNest(DateTime now) {
  MapActors::spawnMapNest();
  list().isNestSpawn = true;
  Spawn nest;
  nest.m_bEnable = true;
  nest.m_popType = static_cast<int>(POPTYPE::NEST);
  nest.m_spawnTime = now;
  // Does not end the nest, since expire() passes over nests.
  nest.m_appearTime = 1;
  keep(list().getMapSpawnInfoNest(), std::move(nest));
}

void DataManager::Monster::addSpawnListNormalMonster(const EnemyInfo& enemy) {
  // Adds just the entry: the caller has to see to the object on the map, and nothing is saved
  // here. From now on the monster expires like a drawn one.
  list().addMapSpawn(entryFor(enemy, false, Util::nowInJapan()));
}

}  // namespace Orvane
