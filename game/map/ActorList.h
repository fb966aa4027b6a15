#pragma once
#include "engine/draw/Geometry.h"
#include "engine/fields/OrderedMap.h"
#include "engine/object/Object.h"
#include "game/data/Actor.h"

namespace Orvane {

// The positions of all actors on the map, by the id of their scene object.
// The game does not use it at present.
class ActorList {
 public:
  struct ActorState {
    ACTORTYPE m_actorType = ACTORTYPE::NONE;
    engine::Ref<engine::Object> m_gameObject;
    engine::Vec2 m_position;   // on the map
    engine::Vec2 m_screenPos;  // on the screen
  };

  // Returns false when the object is in the list already.
  bool insertActor(engine::Object& object, engine::Vec2 position, engine::Vec2 screenPos,
                   const Actor& actor) {
    if (actors_.contains(object.id())) return false;
    actors_.insert_or_assign(object.id(), {actor.actorType, object, position, screenPos});
    return true;
  }
  const ActorState* getActorState(int id) const { return actors_.get(id); }
  bool deleteActor(int id) { return actors_.erase(id); }
  void deleteAll() { actors_.clear(); }
  int countActor() const { return static_cast<int>(actors_.size()); }
  void setMapPosition(int id, float x, float y) {
    if (ActorState* state = actors_.get(id)) state->m_position = {x, y};
  }

 private:
  engine::OrderedMap<int, ActorState> actors_;
};

}  // namespace Orvane
