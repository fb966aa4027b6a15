/*
 * Checks a Skeleton component, the Pose beneath it and the reader of their text format, mostly
 * against one small figure. parse turns the text into shared SkeletonData, which the fixture gives
 * to a component in a new world; two tests also pose a Pose of their own. play chooses an
 * animation, and step moves its time on, poses the bones and sends the signals that the listeners
 * collect in strings or counters.
 */
#include "engine/skeleton/Skeleton.h"

#include <gtest/gtest.h>

#include "engine/object/World.h"

using namespace engine;
using Moment = Skeleton::Moment;

namespace {

// A bone's position counts from its parent: hand is at 10 0 from body and body at 0 20 from root,
// so the hand stands at (10, 20) in the figure.
constexpr const char* figure = R"(skeleton puppet 40 60
sheet s
bone root - 0 0
bone body root 0 20
bone hand body 10 0
slot back body
slot icon hand
slot rope body
picture back back a 0 5
picture icon on b
picture icon off -
mesh rope rope c
corner 0 0 0 20 body
corner 1 0 10 20 hand
corner 1 1 10 10 body hand 0.5
triangles 0 1 2
animation wave 1
turn body 0 0 1 90
move hand 0 0 0 step 0.5 5 0
event 0 begin
event 0.5 middle
event 1 last
animation hop 0.5
show icon 0 off 0.25 on
order 0.1 icon back rope
animation still 0
)";

std::shared_ptr<const SkeletonData> parse(const std::string& text) {
  return SkeletonData::parse(text, "puppet.skel", [](const std::string& name) {
    Sprite::Data data;
    data.name = name;
    data.w = data.h = 10;
    return Sprite(std::make_shared<const Sprite::Data>(data));
  });
}

class SkeletonTest : public testing::Test {
 protected:
  SkeletonTest() {
    puppet.setData(parse(figure));
    world.onFault = [this](const std::string& text) { faults.push_back(text); };
  }
  void hear() {
    for (const Moment moment : {Moment::event, Moment::complete, Moment::end})
      puppet.on(moment, [this, moment](const Skeleton::Signal& signal) {
        heard += moment == Moment::event ? signal.event : moment == Moment::end ? "end" : "complete";
        heard += ' ';
      });
  }

  World world;
  std::vector<std::string> faults;
  // Has to stay below world, since members are initialised in the order of their declaration and
  // this one is made from world.
  Skeleton& puppet = world.create("Puppet").add<Skeleton>();
  std::string heard;
};

TEST_F(SkeletonTest, PosesBonesFromTheSetUpPose) {
  puppet.object().setLocalPosition({100, 0});
  EXPECT_EQ(*puppet.boneSetup("hand"), (Vec2{10, 0}));
  EXPECT_EQ(*puppet.boneWorld("hand"), (Vec2{110, 20}));
  EXPECT_FALSE(puppet.boneSetup("foot"));

  puppet.play("wave", false);
  puppet.step(1);
  EXPECT_EQ(*puppet.boneLocal("hand"), (Vec2{15, 0}));
  // The body stands at (100, 20) and the hand's offset (15, 0) turns into (0, 15), which gives
  // (100, 35).
  const Vec2 hand = *puppet.boneWorld("hand");  // rotated by 90 degrees around the body
  EXPECT_NEAR(hand.x, 100, 1e-3);
  EXPECT_NEAR(hand.y, 35, 1e-3);
  puppet.play("hop", false);  // moves no bone, so every bone returns to the set-up pose at once
  EXPECT_EQ(*puppet.boneWorld("hand"), (Vec2{110, 20}));
}

TEST_F(SkeletonTest, TellsEventsTurnsAndEnds) {
  hear();
  puppet.play("wave", false);
  puppet.step(0);
  EXPECT_EQ(heard, "begin ");
  puppet.step(0.5f);
  // The time goes from 0.5 to 1.1 and so passes the wave's length: its event at 1 comes first,
  // then complete, then end.
  puppet.step(0.6f);
  puppet.step(5);
  EXPECT_EQ(heard, "begin middle last complete end ");

  heard.clear();
  puppet.play("wave", true);
  // Two whole turns and 0.2 of a third: begin is heard again at each new start, but a loop sends
  // no end.
  puppet.step(2.2f);
  EXPECT_EQ(heard, "begin middle last complete begin middle last complete begin ");
}

TEST_F(SkeletonTest, QueuedAnimationFollowsAtTheRightTime) {
  hear();
  puppet.play("hop", false);
  puppet.queue("wave", true);
  puppet.step(0.75f);  // a quarter of a second into the wave
  EXPECT_EQ(heard, "complete end begin ");
  EXPECT_EQ(puppet.current(), "wave");
  puppet.step(0.25f);
  EXPECT_EQ(heard, "complete end begin middle ");

  puppet.play("wave", true);  // a loop ends when its current turn is complete
  puppet.queue("hop", false);
  puppet.step(0.9f);
  EXPECT_EQ(puppet.current(), "wave");
  puppet.step(0.2f);
  EXPECT_EQ(puppet.current(), "hop");
}

TEST_F(SkeletonTest, ListenersMayChangeEverything) {
  int replaced = 0, later = 0, once = 0;
  int number = 0;
  // The listener captures number by reference and reads it when called; by then on has returned
  // and the value is stored.
  number = puppet.on(Moment::event, [&](const Skeleton::Signal&) {
    ++once;
    puppet.off(number);
  });
  puppet.on(Moment::event, [&](const Skeleton::Signal& signal) {
    if (signal.event != "middle") return;
    puppet.reset();  // removes this listener while it runs
    puppet.on(Moment::end, [&](const Skeleton::Signal&) { ++later; });
    puppet.play("hop", false);
  });
  puppet.on(Moment::end, [&](const Skeleton::Signal&) { ++replaced; });
  puppet.play("wave", false);
  // The wave's middle at 0.5 leaves 0.5 of this step, exactly the length of the hop. later can
  // stay 0 only if that rest is not spent on the hop.
  puppet.step(1);  // sends begin, middle, last and end in one step
  EXPECT_EQ(once, 1);
  EXPECT_EQ(replaced, 0);  // the wave was replaced before its end
  EXPECT_EQ(later, 0);     // the new listener is only called for the new animation
  puppet.step(1);
  EXPECT_EQ(later, 1);

  puppet.on(Moment::end, [&](const Skeleton::Signal&) { puppet.object().destroy(); });
  puppet.play("hop", false);
  const Ref<Skeleton> reference(puppet);
  world.step(1);
  EXPECT_FALSE(reference);
  EXPECT_TRUE(faults.empty());
}

TEST_F(SkeletonTest, MissingAnimationIsLoggedAndEnds) {
  hear();
  puppet.play("dance", true);
  EXPECT_EQ(faults.size(), 1u);
  puppet.step(0.1f);
  EXPECT_EQ(heard, "complete end ");
}

TEST_F(SkeletonTest, SlotsKeepWhatTheyWereGiven) {
  EXPECT_TRUE(puppet.attach("icon", "off"));
  EXPECT_FALSE(puppet.attach("icon", "gold"));
  EXPECT_FALSE(puppet.attach("hat", "off"));
  EXPECT_TRUE(puppet.hasAttachment("icon", "on"));

  Pose pose(parse(figure));
  const int icon = pose.data().findSlot("icon");
  const auto shown = [&] { return pose.slots[static_cast<std::size_t>(icon)].shown; };
  EXPECT_EQ(shown(), 0);
  // 0.2 is past the order key at 0.1 but before the show key at 0.25, so the order has changed and
  // attachment 1, off, is still shown. reset then restores the order and leaves the attachment to
  // resetSlots.
  pose.apply(*pose.data().findAnimation("hop"), 0.2f);
  EXPECT_EQ(shown(), 1);
  EXPECT_EQ(pose.order(), (std::vector{1, 0, 2}));
  pose.reset();
  EXPECT_EQ(shown(), 1);
  EXPECT_EQ(pose.order(), (std::vector{0, 1, 2}));
  pose.resetSlots();
  EXPECT_EQ(shown(), 0);
}

TEST_F(SkeletonTest, MeshCornersHangBetweenBones) {
  Pose pose(parse(figure));
  const SkeletonData::Attachment& rope = pose.data().slots[2].attachments[0];
  pose.apply(*pose.data().findAnimation("wave"), 1);
  pose.finish();
  EXPECT_NEAR(pose.corner(rope.corners[0]).y, 20, 1e-3);
  EXPECT_NEAR(pose.corner(rope.corners[1]).y, 35, 1e-3);  // follows the hand
  // Half body, half hand. From the body at (0, 20) the offset (10, -10) turns into (10, 10), so y
  // is 30; from the hand at (0, 35) the offset (0, -10) turns into (10, 0), so y is 35. The mean
  // is 32.5.
  EXPECT_NEAR(pose.corner(rope.corners[2]).y, 32.5f, 1e-3);
}

TEST(SkeletonReaderTest, NamesTheFaultyLine) {
  // Lines count from 1, and a text without bones is reported without a line. nan is refused
  // although common number parsers accept it, and two keys at the same time 0 break the rule that
  // times grow.
  const std::pair<const char*, const char*> cases[] = {
      {"", "puppet.skel: has no bones"},
      {"bone root - 0 0\nbone arm leg 0 0", "puppet.skel:2: there is no bone \"leg\""},
      {"bone root - 0 x", "puppet.skel:1: \"x\" is no number"},
      {"bone root - 0 nan", "puppet.skel:1: \"nan\" is no number"},
      {"bone root - 0 0\nturn root 0 0", "puppet.skel:2: \"turn\" is no command here"},
      {"bone root - 0 0\nanimation a 1\nturn root 0 0 0 1", "puppet.skel:3: times must grow"},
      {"bone root - 0 0\nslot s root\nmesh s s x\ntriangles 0 1 2",
       "puppet.skel:4: a triangle without its corner"},
      {"bone root - 0 0\nslot s root\nanimation a 1\nshow s 0 gold",
       "puppet.skel:4: there is no attachment \"gold\""},
      {"bone root - 0 0\ncorner 0 0 0 0 root", "puppet.skel:2: no attachment stands above"},
  };
  for (const auto& [text, message] : cases) {
    try {
      parse(text);
      ADD_FAILURE() << text;
    } catch (const std::exception& fault) {
      EXPECT_STREQ(fault.what(), message);
    }
  }
}

}  // namespace
