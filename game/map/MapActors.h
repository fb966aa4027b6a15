#pragma once
#include <optional>
#include <string>

#include "game/base/Engine.h"
#include "game/data/EnemyInfo.h"
#include "game/map/GeoPos.h"

// The monsters and nests on the running map: putting them there, and finding them again.
namespace Orvane::MapActors {

Vec2 getRandomPosition(float radius);
GeoPos randomPlace(float metres);  // around the player

// Draws a monster of the city and places it around the player; in the active area it is within sight and reach.
std::optional<EnemyInfo> spawnMapEnemyFromDrawing(int decisionCode, bool rare, bool activeArea);
void spawnMapEnemy(EnemyInfo& enemy, GeoPos place);  // which the enemy remembers
void spawnMapNest();
void spawnCheckinMonster();  // the one that a check-in has left, if any

Object* findMapEnemyObject(const std::string& actorGuid);
Object* findNestObject();
// Their entries in the spawn list stay.
void removeMapEnemy(const std::string& actorGuid);
void removeMapNest();

}  // namespace Orvane::MapActors
