#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "game/map/ActorList.h"

namespace {
using namespace Orvane;

TEST(ActorList, KnowsEachObjectOnce) {
  engine::World world;
  engine::Object& object = world.create("Monster");
  Actor monster;
  monster.actorType = ACTORTYPE::ENEMY;
  ActorList actors;
  EXPECT_TRUE(actors.insertActor(object, {1, 2}, {3, 4}, monster));
  EXPECT_FALSE(actors.insertActor(object, {5, 6}, {7, 8}, monster));
  actors.setMapPosition(object.id(), 9, 10);
  actors.setMapPosition(object.id() + 1, 0, 0);
  const ActorList::ActorState* state = actors.getActorState(object.id());
  ASSERT_TRUE(state);
  EXPECT_EQ(state->m_actorType, ACTORTYPE::ENEMY);
  EXPECT_EQ(state->m_position, engine::Vec2(9, 10));
  EXPECT_EQ(state->m_screenPos, engine::Vec2(3, 4));
  EXPECT_TRUE(actors.deleteActor(object.id()));
  EXPECT_FALSE(actors.deleteActor(object.id()));
  EXPECT_EQ(actors.countActor(), 0);
}

}  // namespace
