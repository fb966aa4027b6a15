/*
 * Puts monsters and nests on the map as children of its actor list, and finds and removes them
 * there by tag. For a monster, an offset from the player or another place gives the position, a
 * draw gives the enemy unless the caller supplies one, and spawn() sets its time limit and creates
 * the figure. The spawn list is written only for the check-in monster and the full refresh, so
 * other callers must record what they place.
 */
#include "game/map/MapActors.h"

#include "engine/input/Input.h"
#include "game/actor/ActorDetector.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Random.h"
#include "game/battle/MonsterController.h"
#include "game/core/GameManager.h"
#include "game/map/DataManager.h"
#include "game/map/MapController.h"
#include "game/map/MapTouches.h"

namespace Orvane::MapActors {
namespace {

constexpr double latMeter = 9.0133729745762e-06, lngMeter = 1.0966404715491395e-05;  // degrees per metre

// The x part points north and the y part east, the reverse of screen axes. Both are cut to whole
// metres towards zero, so 3.9 becomes 3 and -0.9 becomes 0.
GeoPos beside(GeoPos base, Vec2 metres) {
  return {base.Latitude + std::trunc(static_cast<double>(metres.x)) * latMeter,
          base.Longitude + std::trunc(static_cast<double>(metres.y)) * lngMeter};
}

Vec2 inActorList(GeoPos place) {
  const MapController& map = *MapController::instance;
  return MapController::CoordToLocal(place, map.GetMapCenterCoord()) + map.mapViewScreenSizeHalf;
}

// A monster that is farther away stays longer, as the player needs time to reach it.
void addWalkingTime(EnemyInfo& enemy, double metres) {
  // Adds 2 for each full 100 metres, up to 20 from 1000 metres on: 250 metres give 4.
  enemy.popLimitTime += 2 * static_cast<int>(std::min(metres / 100, 10.0));
}

// Whether a figure at this place would be inside the window and not covered by menus.
bool isInSight(GeoPos place) {
  constexpr float half = 40;  // of a figure's size
  const MapController& map = *MapController::instance;
  const Vec2 feet =
      map.GetObjectmapViewScreenPos(MapController::CoordToLocal(place, map.GetMapCenterCoord()));
  const Vec2 low = input().toWorld({}), high = input().toWorld(input().screen());
  // The position is the figure's foot, so two halves must fit above it and none below. The second
  // cover test looks at the figure's middle.
  return feet.x > low.x + half && feet.x < high.x - half && feet.y > low.y && feet.y < high.y - 2 * half &&
         !MapTouches::isCovered(feet) && !MapTouches::isCovered(feet + Vec2{0, half});
}

// An offset from the player that is visible at once but not on the player's own position.
Vec2 offsetInSight() {
  constexpr float nearest = 35, farthest = OrvaneCommon::popRareEnemyRadius;  // metres
  constexpr int maxAttempts = 100;  // in case menus cover the whole window
  Vec2 at;
  for (int i = 0; i < maxAttempts; ++i) {
    at = getRandomPosition(farthest);
    if (at.length() >= nearest && isInSight(beside(GeoPos::GetMapCenterPos(), at))) break;
  }
  // When no attempt fits, the last offset is used, even if it is hidden or too near.
  return at;
}

std::optional<EnemyInfo> draw(int city, bool rare) {
  std::optional<EnemyInfo> enemy =
      MonsterController::drawingEnemy(static_cast<int>(POPTYPE::MONSTER), city, rare);
  // The default enemy, used when the tables lack a row, has neither a type nor a time limit.
  if (enemy && enemy->popType == 0) {
    enemy->popType = static_cast<int>(POPTYPE::MONSTER);
    enemy->popLimitTime = 4;
  }
  return enemy;
}

// Collects the pointers first, so that callers can remove actors without disturbing a loop over
// the children. The result is empty when no map is running, and objects already being destroyed
// are left out.
std::vector<Object*> actors(std::string_view tag) {
  std::vector<Object*> found;
  if (MapController::instance)
    for (const auto& actor : MapController::instance->listOfActor->children())
      if (actor->tag == tag && !actor->dying()) found.push_back(actor.get());
  return found;
}

void remove(Object* actor) {
  if (actor) actor->get<ActorDetector>().destroyActorObject(false);
}

void showNest(Vec2 at) { game().createNestActorObject(nullptr, at.x, at.y, {}); }

// A rare monster gets no extra time, as it never leaves by itself.
std::optional<EnemyInfo> spawn(std::optional<EnemyInfo> enemy, bool rare, GeoPos place, double metres) {
  if (!enemy) return {};
  enemy->isRare = rare;
  if (!rare) addWalkingTime(*enemy, metres);
  spawnMapEnemy(*enemy, place);
  return enemy;
}

}  // namespace

// Draws from a square and rejects what lies outside the circle, about 21 percent of the draws.
// After three misses, in about 1 percent of the calls, a square of half the size is used; its
// corners are at 0.71 of the radius, so the result still lies inside.
Vec2 getRandomPosition(float radius) {
  const auto inSquare = [](float half) {
    return Vec2{Random::real() * 2 - 1, Random::real() * 2 - 1} * half;
  };
  for (int i = 0; i < 3; ++i)
    if (const Vec2 at = inSquare(radius); at.length() < radius) return at;
  return inSquare(radius / 2);
}

GeoPos randomPlace(float metres) { return beside(GeoPos::GetMapCenterPos(), getRandomPosition(metres)); }
Vec2 getRadiusToRandomPosition(float radius) { return inActorList(randomPlace(radius)); }

std::optional<EnemyInfo> spawnMapEnemyFromDrawing(int decisionCode, bool rare, bool activeArea,
                                                  std::optional<EnemyInfo> enemy) {
  if (!enemy) enemy = draw(decisionCode, rare);
  // Rare monsters are placed in sight even without activeArea. A supplied enemy is not drawn
  // again, but unless it is rare, its time limit still grows with the distance.
  const Vec2 offset = rare || activeArea ? offsetInSight() : getRandomPosition(OrvaneCommon::popEnemyRadius);
  return spawn(std::move(enemy), rare, beside(GeoPos::GetMapCenterPos(), offset),
               static_cast<double>(offset.length()));
}

std::optional<EnemyInfo> spawnMapEnemyFromDrawing(int decisionCode, int x, int y, bool rare) {
  // Swapped because beside() takes north first: x = 30 and y = 40 mean 40 metres north and 30
  // east, 50 metres away.
  const Vec2 offset{static_cast<float>(y), static_cast<float>(x)};
  return spawn(draw(decisionCode, rare), rare, beside(GeoPos::GetMapCenterPos(), offset),
               static_cast<double>(offset.length()));
}

std::optional<EnemyInfo> spawnMapPortalEnemyFromDrawing(GeoPos near, int decisionCode, bool rare) {
  const GeoPos place = beside(near, getRandomPosition(OrvaneCommon::popPortalEnemyRadius));
  // The distance is measured from the player, not from `near`, since it sets the extra walking
  // time.
  return spawn(draw(decisionCode, rare), rare, place, place.distance(GeoPos::GetMapCenterPos()));
}

void spawnMapEnemy(EnemyInfo& enemy, GeoPos place) {
  enemy.lat = place.Latitude;
  enemy.lng = place.Longitude;
  const Vec2 at = inActorList(place);
  game()
      .createEnemyActorObject(MapController::instance->listOfActor.get(), enemy, at.x, at.y,
                              MONSTERTYPE::MAPPOP, {}, MOTION::IDLE)
      .setRareEffect(enemy.isRare);
}

void spawnMapNest() { showNest(getRadiusToRandomPosition(OrvaneCommon::popNestRadius)); }
void spawnMapNest(GeoPos place) { showNest(inActorList(place)); }

void setCheckinMonster(GeoPos place, int cityCode) {
  game().checkinMonster = {place.Latitude, place.Longitude, cityCode};
}

void spawnCheckinMonster() {
  // Taken out before anything is placed, so a check-in gives one attempt at most, even when the
  // draw yields nothing.
  const auto due = std::exchange(game().checkinMonster, {});
  if (!due) return;
  if (const auto enemy =
          spawnMapPortalEnemyFromDrawing({due->latitude, due->longitude}, due->cityCode, false))
    DataManager::Monster::addSpawnListNormalMonster(*enemy);
}

Object* findMapEnemyObject(const std::string& actorGuid) {
  for (Object* monster : actors("Monster")) {
    const EnemyInfo* enemy = monster->get<ActorDetector>().enemy();
    if (enemy && enemy->actorGuid == actorGuid) return monster;
  }
  return nullptr;
}

Object* findNestObject() {
  const auto nests = actors("Nest");
  return nests.empty() ? nullptr : nests.front();
}

int getMapMonsterCount() { return static_cast<int>(actors("Monster").size()); }

void removeMapEnemy(const std::string& actorGuid) { remove(findMapEnemyObject(actorGuid)); }
void removeMapNest() { remove(findNestObject()); }

void removeMapMonster(bool withNests) {
  std::ranges::for_each(actors("Monster"), remove);
  if (withNests) std::ranges::for_each(actors("Nest"), remove);
}

void removeMapMonsterwithRefresh() {
  removeMapMonster(false);
  // Figures and list must go together, as entries left in the list would still stand for monsters
  // on the map.
  MapSpawnList& list = game().user->mapSpawnList;
  list.removeAllMapSpawn();
  list.isRareSpawn = false;  // or none would ever come again
}

}  // namespace Orvane::MapActors
