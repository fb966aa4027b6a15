/*
 * Drives a FlickGesture with scripted fingers and compares the callbacks it fires with an expected
 * string. The fixture builds a 400 by 600 screen with an ignored square in it, and its handlers
 * append words to one shared log that the tests read and clear between gestures. Covered are the
 * border between a flick and a plain release, a covering fade, and gestures cut short by a second
 * finger or by the connection state.
 */
#include "game/core/GameManager.h"
#include "game/ui/navigation/UIFade.h"
#include "game/ui/widgets/FlickGesture.h"
#include "tests/GameTest.h"

namespace {

using namespace engine;
using Info = FlickGesture::GestureInfo;
using Direction = FlickGesture::GestureDirection;

class FlickTest : public GameTest {
 protected:
  FlickTest() {
    Object& screen = world().create("Screen");
    screen.setSize({400, 600});
    screen.add<Canvas>();
    Object& ignored = screen.addChild("Ignored");
    ignored.setSize({100, 100});
    ignored.setLocalPosition({0, 200});
    gesture = screen.add<FlickGesture>();
    gesture->SetTouchRectArea(screen);
    gesture->SetIgnoreTouchRectArea(ignored);
    gesture->SetOnDownEvent([this](const Info&) { heard += "down "; });
    gesture->SetOnUpEvent([this](const Info& info) { note("up", info); });
    gesture->SetOnFlickEvent([this](const Info& info) { note("flick", info); });
    gesture->SetOnCancelEvent([this] { heard += "cancel "; });
    player.wait(1);
  }
  void note(const std::string& what, const Info& info) {
    // Indexed by the number of the direction, so the order here must follow GestureDirection;
    // entry 0 adds no word.
    constexpr const char* names[] = {"", " up", " down", " right", " left"};
    heard += what + names[static_cast<int>(info.direction)];
    last = info;
  }
  Ref<FlickGesture> gesture;
  std::string heard;
  Info last;
};

TEST_F(FlickTest, TellsFlicksFromDrags) {
  // Both length and time decide: 60 units in 5 frames is a flick, the same way in 12 frames is
  // only "up left", and 50 units give no direction. Starts on the ignored square or outside the
  // area (230 is past the edge at 200) stay silent.
  const struct {
    Vec2 from, by;
    int frames;
    const char* heard;
  } cases[] = {
      {{0, 0}, {-60, 0}, 5, "down flick left"},
      {{0, 0}, {-60, 0}, 12, "down up left"},
      {{0, 0}, {-50, 0}, 5, "down up"},
      {{0, 0}, {75, -150}, 5, "down flick right"},
      {{0, 0}, {0, -75}, 5, "down flick up"},
      {{0, 0}, {0, 75}, 5, "down flick down"},
      {{0, 200}, {-100, 0}, 5, ""},
      {{230, 0}, {-100, 0}, 5, ""},
      {{100, 0}, {200, 0}, 5, "down flick right"},
  };
  for (const auto& one : cases) {
    heard.clear();
    player.drag(one.from, one.from + one.by, one.frames);
    player.wait(2);
    EXPECT_EQ(heard, one.heard) << one.by.x << ' ' << one.by.y << " in " << one.frames;
  }
  EXPECT_FALSE(last.inRect) << "it ended outside";
  // The delta is start minus end: the last case went from 100 to 300, which gives -200.
  EXPECT_NEAR(last.deltaPos.x, -200, 0.1f);
  // Without a flick listener the same quick movement is reported as a release that still carries
  // its direction.
  gesture->SetOnFlickEvent({});
  heard.clear();
  player.drag({0, 0}, {-60, 0}, 5);
  player.wait(2);
  EXPECT_EQ(heard, "down up left");
}

TEST_F(FlickTest, DoesNotBeginThroughACurtain) {
  Orvane::UIFade* curtain = Orvane::UIFade::create();
  curtain->endPosition();
  player.wait(1);
  player.drag({0, 0}, {-60, 0}, 5);
  EXPECT_EQ(heard, "");
  Orvane::UIFade::destroy(curtain);
  player.wait(1);
  player.drag({0, 0}, {-60, 0}, 5);
  EXPECT_EQ(heard, "down flick left");
}

TEST_F(FlickTest, ASecondFingerOrTheServerEndsIt) {
  const auto press = [](int finger, Vec2 at) {
    input().post({.kind = InputEvent::Kind::press, .finger = finger, .position = input().toScreen(at)});
  };
  const auto lift = [](int finger) {
    input().post({.kind = InputEvent::Kind::lift, .finger = finger, .position = {}});
  };
  press(1, {0, 0});
  player.wait(2);
  press(2, {50, 0});
  player.wait(2);
  // The second press has already cancelled the gesture, so neither lift may add an "up".
  lift(1), lift(2);
  player.wait(3);
  EXPECT_EQ(heard, "down cancel ");

  heard.clear();
  press(1, {0, 0});
  player.wait(2);
  game().state.isConnect = true;
  player.wait(1);
  lift(1);
  player.wait(3);
  EXPECT_EQ(heard, "down cancel ");
}

}  // namespace
