// The functions of GameManager that create actor views.
#include "game/actor/ActorDetector.h"
#include "game/core/GameManager.h"

namespace Orvane {
namespace {

// The position is set before the caller attaches a skeleton or a record. A null parent is passed
// on unchanged, and createEmptyActorObject then picks the default one.
ActorDetector& emptyAt(Object* parent, float x, float y) {
  ActorDetector& view = game().createEmptyActorObject(parent);
  view.setPosition(x, y);
  return view;
}

}  // namespace

ActorDetector& GameManager::createEmptyActorObject(Object* parent) {
  // Player, nest and portal views are created with a null parent, so they hang below the object
  // tagged ListOfActor.
  return Template("Prefabs/ActorObject")
      .instantiate<ActorDetector>(parent ? parent : world().findTagged("ListOfActor"));
}

ActorDetector& GameManager::createEnemyActorObject(Object* parent, const EnemyInfo& enemy, float x, float y,
                                                   MONSTERTYPE type, ActorLoaded loaded, MOTION motion) {
  ActorDetector& view = emptyAt(parent, x, y);
  // The type goes in with the skeleton call here, while the monster variants below assign
  // monsterType themselves.
  view.setEnemySkeleton(enemy, type, std::move(loaded), motion);
  return view;
}

ActorDetector& GameManager::createRareEnemyActorObject(Object* parent, const EnemyInfo& enemy, float x,
                                                       float y, MONSTERTYPE type, ActorLoaded loaded,
                                                       MOTION motion) {
  // A rare enemy is built like a common one, and the effect is switched on after setEnemySkeleton
  // has been called.
  ActorDetector& view = createEnemyActorObject(parent, enemy, x, y, type, std::move(loaded), motion);
  view.setRareEffect(true);
  return view;
}

ActorDetector& GameManager::createMonsterActorObject(Object* parent, const MonsterInfo& monster, float x,
                                                     float y, MONSTERTYPE type, ActorLoaded loaded,
                                                     MOTION motion) {
  ActorDetector& view = emptyAt(parent, x, y);
  // setMonsterSkeleton doesn't receive the type, so it is stored here. destroyed() later reads it
  // to decide whether the view counts as spawned.
  view.monsterType = type;
  view.setMonsterSkeleton(monster, std::move(loaded), motion);
  return view;
}

ActorDetector& GameManager::createMonsterActorObject(Object* parent, const MonsterInfo& monster, float x,
                                                     float y, MONSTERTYPE type) {
  ActorDetector& view = emptyAt(parent, x, y);
  view.monsterType = type;
  // This variant asks for no skeleton. It gives the view its own copy of the monster, so the
  // caller's object may go away afterwards.
  view.actor(std::make_shared<MonsterInfo>(monster));
  return view;
}

ActorDetector& GameManager::createPlayerActorObject(const PlayerInfo& player, float x, float y,
                                                    ActorLoaded loaded) {
  ActorDetector& view = emptyAt(nullptr, x, y);
  view.setPlayerSkeleton(player, std::move(loaded));
  return view;
}

ActorDetector& GameManager::createNestActorObject(const NestInfo* nest, float x, float y,
                                                  ActorLoaded loaded) {
  // Stands in when `nest` is null, so that setNestSkeleton gets a usable record in both cases.
  NestInfo plain;
  plain.id = "9999";
  plain.objid = 9999;
  plain.actorType = ACTORTYPE::MONSTER_NEST;
  ActorDetector& view = emptyAt(nullptr, x, y);
  // NESTPOP is one of the two types that destroyed() treats as spawned, next to MAPPOP.
  view.monsterType = MONSTERTYPE::NESTPOP;
  view.setNestSkeleton(nest ? *nest : plain, std::move(loaded));
  return view;
}

ActorDetector& GameManager::createPortalActorObject(const std::shared_ptr<PortalInfo>& portal, float x,
                                                    float y, ActorLoaded loaded) {
  ActorDetector& view = emptyAt(nullptr, x, y);
  view.setPortal(portal, std::move(loaded));
  return view;
}

}  // namespace Orvane
