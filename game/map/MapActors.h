#pragma once
#include <optional>
#include <string>

#include "game/base/Engine.h"
#include "game/data/EnemyInfo.h"
#include "game/map/GeoPos.h"

// The monsters and nests on the running map: placing, finding and removing them. Offsets and radii are in
// metres. Functions without a caller are meant for future events.
namespace Orvane::MapActors {

Vec2 getRandomPosition(float radius);
GeoPos randomPlace(float metres);              // a random place around the player
Vec2 getRadiusToRandomPosition(float radius);  // the same as a position in the map's actor list

// Draws a monster of the city at random and places it around the player; with `activeArea`, it is visible and
// in reach. With `enemy`, that monster is placed instead.
std::optional<EnemyInfo> spawnMapEnemyFromDrawing(int decisionCode, bool rare, bool activeArea,
                                                  std::optional<EnemyInfo> enemy = {});
// Places a monster `x` metres to the east and `y` metres to the north of the player.
std::optional<EnemyInfo> spawnMapEnemyFromDrawing(int decisionCode, int x, int y, bool rare);
std::optional<EnemyInfo> spawnMapPortalEnemyFromDrawing(GeoPos near, int decisionCode, bool rare);
void spawnMapEnemy(EnemyInfo& enemy, GeoPos place);  // also stores `place` in the enemy
void spawnMapNest();
void spawnMapNest(GeoPos place);
// Remembers that a check-in left a monster; spawnCheckinMonster() places it when the map is shown again.
void setCheckinMonster(GeoPos place, int cityCode);
void spawnCheckinMonster();

Object* findMapEnemyObject(const std::string& actorGuid);
Object* findNestObject();
int getMapMonsterCount();
// These three remove figures from the map and leave the spawn list unchanged.
void removeMapEnemy(const std::string& actorGuid);
void removeMapNest();
void removeMapMonster(bool withNests);  // all monsters, and on request also the nests
// Removes all monsters and clears the spawn list, so that new monsters appear.
void removeMapMonsterwithRefresh();

}  // namespace Orvane::MapActors
