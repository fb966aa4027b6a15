/*
 * Steps a World by hand and checks what objects, components, routines, scenes, tweens and
 * placements do from frame to frame. Witness writes its hooks into the global list calls, and the
 * fixture collects reported failures in faults through onFault. Time moves only through
 * world.step, so the expected counts depend on the number and length of the steps.
 */
#include "engine/object/World.h"

#include <gtest/gtest.h>

namespace {
using namespace engine;

std::vector<std::string> calls;

// Records the hooks that are called.
struct Witness : Component {
  void created() override { calls.push_back(object().name + " created"); }
  void started() override { calls.push_back(object().name + " started"); }
  void frame() override { calls.push_back(object().name + " frame"); }
  void lateFrame() override { calls.push_back(object().name + " late"); }
  void switchedOff() override { calls.push_back(object().name + " off"); }
  void destroyed() override { calls.push_back(object().name + " destroyed"); }

  // Counts before it first waits, so the count is 1 as soon as the routine is started. It has no
  // end of its own, and the int must outlive it.
  Step<> count(int* steps) {
    for (;; co_await nextFrame()) ++*steps;
  }
  Step<int> waited(double time) {
    co_await seconds(time);
    co_return 7;
  }
  // Writes 7 after the wait. The cast cuts fractions off, so 8 appears only once the tween
  // delivers exactly 1. The throw then ends the routine with a failure.
  Step<> nested(int* out) {
    *out = co_await waited(0.1);
    co_await tween(object(), 0, 1, 0.05f, [out](float way) {
      *out = 7 + static_cast<int>(way);
    }).ease(Ease::outQuad);
    throw std::runtime_error("on purpose");
  }
  Step<> shares(std::shared_ptr<float> way) {
    const auto step = [way](float value) { *way = value; };
    co_await tween(object(), 0, 1, 0.05f, step).ease(Ease::outQuad);
  }
  // Once the other object is gone, reading its name through the Ref throws, which ends the wait.
  Step<> waitsFor(Ref<Object> other) {
    co_await until([other] { return other->name == "ready"; });
  }
  // Destroys its own owner and then waits. Being resumed after that would leave "never" in calls.
  Step<> endsItself() {
    object().destroy();
    co_await nextFrame();
    calls.push_back("never");
  }
};

class WorldTest : public testing::Test {
 protected:
  WorldTest() {
    calls.clear();
    world.onFault = [this](const std::string& text) { faults.push_back(text); };
  }
  World world;
  std::vector<std::string> faults;
};

TEST_F(WorldTest, ALifeInOrder) {
  Object& parent = world.create("a");
  parent.add<Witness>();
  EXPECT_EQ(calls, std::vector<std::string>{"a created"});
  // The second Witness is off from here on, so it adds nothing to the expected list but its
  // "destroyed".
  parent.add<Witness>().setEnabled(false);
  parent.setActive(false);
  world.step(0.1f);
  parent.setActive(true);
  calls.clear();
  const Ref<Object> kept = parent;
  world.step(0.1f);
  parent.destroy();
  EXPECT_TRUE(kept) << "there for everybody until the frame ends";
  world.step(0.1f);
  EXPECT_FALSE(kept);
  EXPECT_THROW(static_cast<void>(kept->name.size()), std::logic_error);
  // destroy() takes effect at the end of the next step, so that step still brings a whole frame.
  // One "off" but two "destroyed", because the second Witness was already off.
  EXPECT_EQ(calls, (std::vector<std::string>{"a started", "a frame", "a late", "a frame", "a late", "a off",
                                             "a destroyed", "a destroyed"}));
}

TEST_F(WorldTest, AReferenceNeverFindsTheNextObjectInItsPlace) {
  const Ref<Object> old = world.create("old");
  old->destroy();
  world.step(0.1f);
  // Created after the step has removed the old object, when its place may be used again.
  const Ref<Object> next = world.create("next");
  EXPECT_FALSE(old);
  EXPECT_NE(old, next);
}

TEST_F(WorldTest, RoutinesRunAtOnceAndEndWithTheirOwner) {
  Witness& owner = world.create("o").add<Witness>();
  int steps = 0, result = 0;
  const Routine counting = owner.run(owner.count(&steps));
  EXPECT_EQ(steps, 1);
  world.step(0.05f);
  EXPECT_EQ(steps, 1) << "the next frame is the next one, not the rest of this";
  world.step(0.05f);
  EXPECT_EQ(steps, 2);
  const Routine nested = owner.run(owner.nested(&result));
  // The wait of 0.1 and the tween of 0.05 fit into six steps of 0.05. The bound keeps a routine
  // that hangs from blocking the test.
  for (int i = 0; i < 6 && nested.running(); ++i) world.step(0.05f);
  EXPECT_EQ(result, 8);
  EXPECT_EQ(faults.size(), 1u) << "a failure ends that routine alone";
  EXPECT_TRUE(counting.running());
  // Hiding the object ends a routine begun with run() at once and reports it, which is the second
  // fault after the throw in nested().
  owner.object().setActive(false);
  EXPECT_FALSE(counting.running());
  EXPECT_EQ(faults.size(), 2u) << "the rest of its work will never be done";
  owner.object().setActive(true);
  owner.run(owner.endsItself());
  world.step(0.05f);
  EXPECT_EQ(std::count(calls.begin(), calls.end(), "never"), 0);
}

TEST_F(WorldTest, WhatARoutineSharesIsFreedOnce) {
  Witness& owner = world.create("o").add<Witness>();
  const auto way = std::make_shared<float>(0.f);
  const Routine sharing = owner.run(owner.shares(way));
  for (int i = 0; i < 6 && sharing.running(); ++i) world.step(0.05f);
  EXPECT_FALSE(sharing.running());
  EXPECT_EQ(*way, 1);
  // Only the local pointer is left: the copies in the routine's parameter, the lambda and the
  // tween are released, although the handle sharing still exists.
  EXPECT_EQ(way.use_count(), 1);
}

TEST_F(WorldTest, ARoutineEndsWhenWhatItWaitsForIsGone) {
  Witness& owner = world.create("o").add<Witness>();
  Object& other = world.create("other");
  const Routine waiting = owner.run(owner.waitsFor(other));
  other.destroy();
  for (int i = 0; i < 3; ++i) world.step(0.05f);
  EXPECT_FALSE(waiting.running());
  EXPECT_EQ(faults.size(), 1u);
}

TEST_F(WorldTest, ALastingRoutineOutlivesHiding) {
  Witness& owner = world.create("o").add<Witness>();
  int steps = 0;
  // Both counts reach 1 at once. The first step does not resume them and the second does, so steps
  // ends at 2, while shown stays at 1 because hiding ended its routine, this time without a fault.
  owner.runLasting(owner.count(&steps));
  int shown = 0;
  owner.runWhileOn(owner.count(&shown));
  owner.object().setActive(false);
  world.step(0.1f);
  world.step(0.1f);
  EXPECT_EQ(steps, 2);
  EXPECT_EQ(shown, 1);
  EXPECT_TRUE(faults.empty());
}

TEST_F(WorldTest, ASceneReplacesAllButWhatIsKept) {
  world.setSceneBuilder([this](const std::string& name) {
    calls.push_back("builds " + name);
    world.create(name);
  });
  world.create("controller");
  world.keepAcrossScenes(*world.find("controller"));
  world.create("title").add<Witness>();
  // A scene change waits for the next step, so title can still be found. Of the two requests the
  // later one counts: "builds Home" directly follows "title destroyed", with no Shop between them.
  world.loadScene("Shop");
  world.loadScene("Home");
  EXPECT_TRUE(world.find("title"));
  calls.clear();
  world.step(0.1f);
  EXPECT_EQ(calls.back(), "builds Home");
  EXPECT_EQ(calls.at(calls.size() - 2), "title destroyed");
  EXPECT_FALSE(world.find("title"));
  EXPECT_TRUE(world.find("controller"));
  EXPECT_EQ(world.activeScene(), "Home");
}

TEST_F(WorldTest, TweensReachTheirEndAndDieWithTheirHost) {
  Object& host = world.create("host");
  std::vector<float> values;
  int ended = 0;
  tween(host, 0, 10, 0.2f, [&](float value) { values.push_back(value); }).then([&] { ++ended; });
  // A tween without length and without a function still calls then().
  tween(host, 3, 4, 0, {}).then([&] { ++ended; });
  for (int i = 0; i < 4; ++i) world.step(0.1f);
  // The first step delivers the start value and passes no time; the next two add 0.1 each, giving
  // 5 and 10.
  EXPECT_EQ(values, (std::vector<float>{0, 5, 10}));
  EXPECT_EQ(ended, 2);
  // Starts at a value that the tween cannot deliver, so that a final 0 must come from it.
  float last = -1;
  tween(host, 0, 1, 0.2f, [&](float value) { last = value; }).pingPong(2);
  for (int i = 0; i < 6; ++i) world.step(0.1f);
  EXPECT_EQ(last, 0) << "there and back";
  std::vector<std::int64_t> ticks;
  every(host, 0.5f, [&](std::int64_t tick) { ticks.push_back(tick); });
  for (int i = 0; i < 17; ++i) world.step(0.1f);
  // The first step passes no time, so 17 steps make 1.6 seconds, with ticks at 0.5, 1.0 and 1.5.
  EXPECT_EQ(ticks, (std::vector<std::int64_t>{0, 1, 2}));
  host.destroy();
  world.step(1);
  world.step(1);
  EXPECT_EQ(ticks.size(), 3u);
}

TEST_F(WorldTest, AnIntervalIsKeptInLongFramesToo) {
  Object& host = world.create("host");
  // This local count hides the global list of the same name.
  int calls = 0, frames = 0;
  every(host, 0.05f, [&](std::int64_t) { ++calls; });
  every(host, 0, [&](std::int64_t) { ++frames; });
  for (int i = 0; i < 4; ++i) world.step(0.1f);
  EXPECT_EQ(calls, 6) << "two in each frame after the first";
  EXPECT_EQ(frames, 4);
}

TEST_F(WorldTest, PlacementFollowsAnchorsAndParents) {
  Object& layout = world.create("layout");
  layout.setSize({540, 960});
  Object& bar = layout.addChild("bar");
  bar.setAnchors({0, 1}, {1, 1});
  bar.setPivot({0.5f, 1});
  bar.setSizeDelta({-20, 90});
  // The anchors span the full width at the top edge: 540 - 20 = 520 wide and 0 + 90 high. The
  // pivot lies on the top edge, at 960 / 2 = 480.
  EXPECT_EQ(bar.size(), (Vec2{520, 90}));
  EXPECT_EQ(bar.worldPosition(), (Vec2{0, 480}));
  Object& button = bar.addChild("button");
  button.setAnchors({1, 0.5f}, {1, 0.5f});
  button.setAnchoredPosition({-10, 0});
  // The bar's right edge is at 520 / 2 = 260 and its middle at 480 - 45 = 435; the offset of -10
  // gives 250.
  EXPECT_EQ(button.worldPosition(), (Vec2{250, 435}));
  layout.setScale(2);
  EXPECT_EQ(button.worldPosition(), (Vec2{500, 870})) << "a cached placement follows its parents";
  // With true the world position is kept, although the scale of the former parents no longer
  // applies.
  button.setParent(nullptr, true);
  EXPECT_EQ(button.worldPosition(), (Vec2{500, 870}));
}

}  // namespace
