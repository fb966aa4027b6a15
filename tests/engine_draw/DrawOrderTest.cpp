/*
 * Checks in which order a world's drawables are painted, which are left out, and what alpha, clip
 * and hit test they get from the objects above them. Each test builds a small tree of canvases and
 * marks, steps the world so that they start, and then reads the list from drawOrder(). Names of
 * one letter, joined into a word, make the order easy to compare.
 */
#include "engine/draw/DrawOrder.h"

#include <gtest/gtest.h>

#include "engine/object/World.h"

namespace engine {
namespace {

class Mark : public Drawable {
 public:
  void draw(Painter&, const Affine&, Color) override {}
};

class DrawOrderTest : public testing::Test {
 protected:
  Object& mark(const std::string& name, Object& parent) {
    Object& made = parent.addChild(name);
    made.setSize({10, 10});
    made.add<Mark>();
    return made;
  }
  Object& canvas(const std::string& name, const char* layer, int order) {
    Object& made = world.create(name);
    Canvas& canvas = made.add<Canvas>();
    canvas.sortingLayer = layer;
    canvas.order = order;
    return made;
  }
  std::string order() {
    std::string names;
    for (const DrawEntry& entry : drawOrder(world)) names += entry.drawable->object().name;
    return names;
  }
  World world;
};

TEST_F(DrawOrderTest, LayerThenOrderThenDepthThenTree) {
  Object& front = canvas("Front", "UI", 5);
  Object& rear = canvas("Rear", "UI", -1);
  Object& behind = canvas("Behind", "Default", 99);
  mark("e", front);
  mark("a", behind);
  // Added before b and c, yet expected after them: the depth of -1 brings it nearer than its
  // siblings at 0.
  Object& near = mark("d", rear);
  near.setDepth(-1);
  mark("b", rear);
  mark("c", rear);
  // Its own sorting outranks that of its canvas, so it comes after "e" at order 5 although Rear
  // has -1.
  mark("f", rear).get<Mark>().setSorting("UI", 6);
  world.step(0.1f);
  EXPECT_EQ(order(), "abcdef");
}

TEST_F(DrawOrderTest, WhatDoesNotShowIsLeftOut) {
  Object& screen = canvas("Screen", "UI", 0);
  mark("a", screen);
  mark("b", screen).setActive(false);
  mark("c", screen).get<Mark>().setEnabled(false);
  Object& hidden = canvas("Hidden", "UI", 1);
  mark("d", hidden);
  hidden.get<Canvas>().setEnabled(false);
  EXPECT_EQ(order(), "") << "nothing has started yet";
  world.step(0.1f);
  EXPECT_EQ(order(), "a");
  // Added after the step, so it has not started and stays out of the list.
  mark("e", screen);
  EXPECT_EQ(order(), "a");
}

TEST_F(DrawOrderTest, GroupsAndClipsHoldForAllBelow) {
  Object& screen = canvas("Screen", "UI", 0);
  screen.add<CanvasGroup>().alpha = 0.5f;
  Object& list = screen.addChild("List");
  list.setSize({100, 100});
  list.add<ClipRect>();
  CanvasGroup& group = list.add<CanvasGroup>();
  group.alpha = 0.5f;
  Object& inner = list.addChild("Inner");
  inner.setSize({100, 100});
  inner.setAnchoredPosition({0, 80});
  inner.add<ClipRect>();
  mark("a", inner).setSize({400, 400});
  world.step(0.1f);

  const DrawEntry entry = drawOrder(world).at(0);
  EXPECT_FLOAT_EQ(entry.alpha, 0.25f);
  // The list spans -50 to 50 in height and the inner one, 80 higher, 30 to 130. They share 30 to
  // 50, a strip 20 high.
  EXPECT_EQ(entry.clip, (Rect{-50, 30, 100, 20}));
  EXPECT_TRUE(hit(entry, {0, 40}));
  EXPECT_FALSE(hit(entry, {0, 60})) << "cut off by the list";
  EXPECT_FALSE(hit(entry, {0, 20})) << "cut off by the inner one";
  group.blocksRaycasts = false;
  EXPECT_FALSE(hit(drawOrder(world).at(0), {0, 40}));
}

TEST_F(DrawOrderTest, ALockLetsGoOnEveryWayOut) {
  Object& screen = canvas("Screen", "UI", 0);
  CanvasGroup& group = screen.add<CanvasGroup>();
  {
    const auto first = group.lock("fade");
    auto second = group.lock("load");
    // Assigning gives up "load" before the lock takes "save".
    second = group.lock("save");
    EXPECT_EQ(group.lockedBy(), (std::vector<std::string>{"fade", "save"}));
    const auto moved = std::move(second);
    // Its lock has moved away, so this must release nothing.
    second.release();
    EXPECT_EQ(group.lockedBy().size(), 2u);
  }
  EXPECT_FALSE(group.blocked());
  // This lock is let go only at the end of the test, when its group has already been destroyed.
  const auto outliving = group.lock("close");
  screen.destroy();
  world.step(0.1f);
}

}  // namespace
}  // namespace engine
