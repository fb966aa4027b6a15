/*
 * Runs particle systems in frames of 0.1 seconds and checks how many sparks live, how they move
 * and when a system ends. Most ranges have equal ends, which takes chance out of the expected
 * numbers.
 */
#include "engine/particles/Particles.h"

#include <gtest/gtest.h>

#include "engine/object/World.h"

using namespace engine;

namespace {

class ParticlesTest : public testing::Test {
 protected:
  void run(int frames) {
    for (int i = 0; i < frames; ++i) world.step(0.1f);
  }
  World world;
  // Must stand after world, which has to exist when this member is created in it.
  Particles& sparks = world.create("Sparks").add<Particles>();
};

TEST_F(ParticlesTest, GivesOutByRateAndInBursts) {
  sparks.rate = 20;
  sparks.duration = 1;
  sparks.life = {10, 10};
  sparks.bursts = {{0, 5, 5}, {0.45f, 3, 3}};
  run(1);
  // A rate of 20 gives 2 sparks in 0.1 seconds, and the first burst adds 5.
  EXPECT_EQ(sparks.live.size(), 7u);
  run(20);
  // 20 by rate in the one second of duration, plus bursts of 5 and 3. With a life of 10 none has
  // died yet.
  EXPECT_NEAR(static_cast<double>(sparks.live.size()), 28, 1);
  EXPECT_FALSE(sparks.playing());
  EXPECT_TRUE(sparks.alive());
  sparks.clear();
  EXPECT_FALSE(sparks.alive());
}

TEST_F(ParticlesTest, FliesAndFalls) {
  sparks.bursts = {{0, 1, 1}};
  sparks.direction = {90, 90};
  sparks.speed = {10, 10};
  sparks.gravity = {0, -10};
  sparks.life = {3, 3};
  run(1);
  ASSERT_EQ(sparks.live.size(), 1u);
  run(20);
  EXPECT_NEAR(sparks.live[0].position.x, 0, 1e-3);
  // Up at 10 and pulled down by 10, a spark is back at its start after 2 seconds. The tolerance
  // leaves room for the error of moving in steps.
  EXPECT_NEAR(sparks.live[0].position.y, 10 * 2 - 10 * 2 * 2 / 2, 1.1);
  // 21 frames take only 2 seconds off the life of 3, as the first frame does not age the new
  // spark.
  EXPECT_NEAR(sparks.live[0].left, 1, 1e-3);
}

TEST_F(ParticlesTest, SameSeedSameSparks) {
  Particles& twin = world.create("Twin").add<Particles>();
  for (Particles* one : {&sparks, &twin}) {
    one->seed = 7;
    one->bursts = {{0, 3, 9}};
    one->speed = {10, 50};
  }
  run(3);
  // The loop below indexes both lists, so a difference in length must stop the test here.
  ASSERT_EQ(sparks.live.size(), twin.live.size());
  for (std::size_t i = 0; i < sparks.live.size(); ++i)
    EXPECT_EQ(sparks.live[i].position, twin.live[i].position);
}

TEST_F(ParticlesTest, DestroysItselfAfterItsChildren) {
  sparks.autoDestroy = true;
  sparks.duration = 0.1f;
  sparks.bursts = {{0, 2, 2}};
  sparks.life = {0.2f, 0.2f};
  Particles& below = world.create("Below", &sparks.object()).add<Particles>();
  below.duration = 0.1f;
  below.bursts = {{0, 1, 1}};
  below.life = {1, 1};
  // The reference sparks dangles once the object is destroyed; a Ref can still be asked.
  const Ref<Particles> reference(sparks);
  run(6);
  // After 0.6 seconds its own sparks are gone, but the child's spark with a life of 1 still holds
  // it.
  EXPECT_TRUE(reference);
  run(8);
  EXPECT_FALSE(reference);
}

TEST_F(ParticlesTest, LoopsWithItsBursts) {
  sparks.loop = true;
  sparks.duration = 0.5f;
  sparks.bursts = {{0, 1, 1}};
  sparks.life = {100, 100};
  run(25);
  // 2.5 seconds hold five rounds of 0.5 with one spark each, and a life of 100 keeps them all
  // countable.
  EXPECT_EQ(sparks.live.size(), 5u);
}

}  // namespace
