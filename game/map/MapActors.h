#pragma once
#include <optional>
#include <string>

#include "game/base/Engine.h"
#include "game/data/EnemyInfo.h"
#include "game/map/GeoPos.h"

// The monsters and nests on the running map: putting them there, and finding them again. Offsets and radii are
// metres. What nothing calls is there for events to come.
namespace Orvane::MapActors {

Vec2 getRandomPosition(float radius);
GeoPos randomPlace(float metres);              // around the player
Vec2 getRadiusToRandomPosition(float radius);  // the same, among the map's figures

// Draws a monster of the city and places it around the player; in the active area it is within sight and reach.
// With `enemy` that one comes.
std::optional<EnemyInfo> spawnMapEnemyFromDrawing(int decisionCode, bool rare, bool activeArea,
                                                  std::optional<EnemyInfo> enemy = {});
// So far to the east and to the north of the player.
std::optional<EnemyInfo> spawnMapEnemyFromDrawing(int decisionCode, int x, int y, bool rare);
std::optional<EnemyInfo> spawnMapPortalEnemyFromDrawing(GeoPos near, int decisionCode, bool rare);
void spawnMapEnemy(EnemyInfo& enemy, GeoPos place);  // which the enemy remembers
void spawnMapNest();
void spawnMapNest(GeoPos place);
// A check-in leaves a monster, which comes when the map is in front again.
void setCheckinMonster(GeoPos place, int cityCode);
void spawnCheckinMonster();

Object* findMapEnemyObject(const std::string& actorGuid);
Object* findNestObject();
int getMapMonsterCount();
// Their entries in the spawn list stay.
void removeMapEnemy(const std::string& actorGuid);
void removeMapNest();
void removeMapMonster(bool withNests);  // all of them
// All monsters with the whole spawn list, so that new ones come.
void removeMapMonsterwithRefresh();

}  // namespace Orvane::MapActors
