/*
 * Checks buttons, toggles, sliders, scroll views and touch areas through what they tell their
 * listeners and where they stand afterwards. Input comes from the scripted player or is posted
 * finger by finger, and frames run in between because fading, gliding and springing back take
 * time. The scrolling tests share one list whose content hangs from the top of its view, so the
 * content's y is simply how far it has been scrolled.
 */
#include "engine/ui/BoxArea.h"
#include "engine/ui/Control.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/engine_ui/Stage.h"

namespace engine {
namespace {

using Widgets = Stage;

TEST_F(Widgets, AButtonShowsThatItIsPressedAndComesBack) {
  Button& button = widget<Button>("Buy", {100, 50});
  button.object().setScale({2, 2});
  input().post({.kind = InputEvent::Kind::press, .position = {270, 480}});
  // Ten frames let the button reach its pressed look.
  player.wait(10);
  EXPECT_EQ(button.target->shade, button.pressedColor);
  // The press scale multiplies the object's own scale instead of replacing it, so 2 must come back
  // afterwards.
  EXPECT_FLOAT_EQ(button.object().scale().x, 2 * button.pressScale);
  button.setEnabled(false);  // a long press does this, so releasing is no tap any more
  EXPECT_EQ(button.target->shade, button.normalColor);
  EXPECT_FLOAT_EQ(button.object().scale().x, 2);
  int clicks = 0;
  button.onClick.add([&] { ++clicks; });
  input().post({.kind = InputEvent::Kind::lift, .position = {270, 480}});
  player.wait(1);
  EXPECT_EQ(clicks, 0);
  button.setEnabled(true);
  // The finger was lifted while the button was disabled; it must not come back as still pressed.
  EXPECT_FALSE(button.pressed());
  button.interactable = false;
  player.tapAt({0, 0});
  EXPECT_EQ(clicks, 0) << "a disabled button takes the touch, and that is all";
}

TEST_F(Widgets, OfATogglesGroupOneIsOn) {
  Object& row = panel("Row", {400, 100});
  row.add<ToggleGroup>();
  Toggle& first = widget<Toggle>("First", {100, 50}, {-100, 0}, &row);
  Toggle& second = widget<Toggle>("Second", {100, 50}, {100, 0}, &row);
  std::string heard;
  first.onChanged.add([&](bool on) { heard += on ? "first on " : "first off "; });
  second.onChanged.add([&](bool on) { heard += on ? "second on " : "second off "; });
  first.set(true);
  player.tapPath("Second");
  player.tapPath("Second");  // tapping the active toggle changes nothing
  // The group turns the first off before the second tells that it is on.
  EXPECT_EQ(heard, "first on first off second on ");
  // The silent setter calls no listener, and it may leave the group with none on.
  second.setSilently(false);
  EXPECT_EQ(heard, "first on first off second on ");
  EXPECT_FALSE(second.on());
}

TEST_F(Widgets, ASliderFollowsTheFingerAndTellsOfEveryChange) {
  Slider& slider = widget<Slider>("Count", {200, 40});
  slider.setRange(1, 99);
  slider.wholeNumbers = true;
  std::vector<float> heard;
  slider.onChanged.add([&](float value) { heard.push_back(value); });
  slider.set(500);
  slider.set(99);
  // 500 is cut to 99. Setting 99 again changes nothing and so tells nothing.
  EXPECT_EQ(heard, std::vector<float>{99});
  player.drag({-100, 0}, {0.5f, 0}, 1);  // which is 50.2
  // The press at the left end gives 1. At 0.5 the finger is 100.5 / 200 along, and 1 + 0.5025 * 98
  // = 50.245 becomes 50.
  EXPECT_EQ(heard, (std::vector<float>{99, 1, 50}));
  // Either switch alone must stop the finger from moving the slider.
  for (bool* reacts : {&slider.draggable, &slider.interactable}) {
    *reacts = false;
    player.drag({50, 0}, {100, 0});
    EXPECT_EQ(slider.value(), 50);
    *reacts = true;
  }
  // A narrower range pulls the present value of 50 in to its end.
  slider.setRange(1, 20);
  EXPECT_EQ(slider.value(), 20);
}

// A list of ten rows, each 100 high, in a view 400 high.
struct Scrolling : Stage {
  // The members below are made first, so the list and its content exist here. With pivot and
  // anchors at the top, y is 0 at the start and 1000 - 400 = 600 at the end.
  Scrolling() {
    content.setPivot({0.5f, 1});
    content.setAnchors({0.5f, 1}, {0.5f, 1});
    content.setAnchoredPosition({0, 0});
    list.content = content;
    player.wait(1);
  }
  // Must stay before the content, which is created as its child.
  ScrollRect& list = widget<ScrollRect>("List", {300, 400});
  Object& content = panel("Content", {300, 1000}, {}, &list.object());
};

TEST_F(Scrolling, DragsFlicksAndEnds) {
  // 1 is the top and 0 the bottom.
  EXPECT_FLOAT_EQ(list.verticalPosition(), 1);
  player.drag({0, -100}, {0, 100}, 4);  // the first 10 units don't count as a drag
  const float released = content.anchoredPosition().y;
  // 200 of finger travel less the 10 that don't count.
  EXPECT_NEAR(released, 190, 40);
  EXPECT_GT(list.velocity.y, 300);
  player.wait(60);
  EXPECT_GT(content.anchoredPosition().y, released + 100);  // the content glides on
  EXPECT_LE(content.anchoredPosition().y, 600);

  list.toTop();
  input().post({.kind = InputEvent::Kind::press, .position = {270, 480}});
  player.wait(1);
  // The finger goes down by 300 while the list is at its top, so there is nothing left to scroll
  // to.
  input().post({.kind = InputEvent::Kind::move, .position = {270, 180}});
  player.wait(2);
  EXPECT_LT(content.anchoredPosition().y, -50);  // the content follows beyond its end, but not all the way
  EXPECT_GT(content.anchoredPosition().y, -200);
  input().post({.kind = InputEvent::Kind::lift, .position = {270, 180}});
  player.wait(60);
  EXPECT_NEAR(content.anchoredPosition().y, 0, 0.01f);  // the content springs back
}

TEST_F(Scrolling, ASecondFingerThatLiftsEndsNothing) {
  using enum InputEvent::Kind;
  const auto finger = [this](InputEvent::Kind kind, int which, float y) {
    input().post({.kind = kind, .finger = which, .position = {270, y}});
    player.wait(1);
  };
  finger(press, 1, 350);
  finger(move, 1, 380);
  finger(press, 2, 600);
  finger(move, 2, 630);
  finger(lift, 2, 630);
  // The first finger repeats its old place, so `before` is read with only that finger on the list.
  finger(move, 1, 380);
  const float before = content.anchoredPosition().y;
  finger(move, 1, 580);
  // The content must move by the finger's own 580 - 380, without a jump left over from the second
  // finger.
  EXPECT_NEAR(content.anchoredPosition().y - before, 200, 1);
}

TEST_F(Scrolling, ListenersMaySetThePosition) {
  int calls = 0;
  list.onScroll.add([&](Vec2 at) {
    ++calls;
    if (at.y < 0.5f) list.setVerticalPosition(0.5f);
  });
  player.wait(3);
  // Frames in which nothing moves tell nothing.
  EXPECT_EQ(calls, 0);
  list.setVerticalPosition(0.1f);
  player.wait(3);
  // The listener's own change from 0.1 to 0.5 calls it no second time, and half of the 600 is 300.
  EXPECT_EQ(calls, 1);
  EXPECT_FLOAT_EQ(content.anchoredPosition().y, 300);
  content.setSizeDelta({300, 200});  // everything fits, so the content stands at the top
  player.wait(30);
  EXPECT_FLOAT_EQ(content.anchoredPosition().y, 0);
  // With nothing to scroll the position reads 0, although the content stands at its top.
  EXPECT_FLOAT_EQ(list.verticalPosition(), 0);
}

TEST_F(Scrolling, ARowsButtonClicksOnlyWithoutADrag) {
  Button& row = widget<Button>("Row", {300, 100}, {0, 400}, &content);
  int clicks = 0;
  row.onClick.add([&] { ++clicks; });
  // 50 is more than a tap may move, so the list takes the finger over and the button loses its
  // click.
  player.dragPath("Row", {0, 50});
  EXPECT_EQ(clicks, 0);
  list.toTop();
  player.tapPath("Row");
  EXPECT_EQ(clicks, 1);
}

TEST_F(Scrolling, ASidewaysDragBelongsToThePagerAround) {
  ScrollRect& pager = widget<ScrollRect>("Pager", {300, 400});
  // Pages start at 300, and the list is put at -300 within them, which brings it to the middle of
  // the pager.
  Object& pages = panel("Pages", {900, 400}, {300, 0}, &pager.object());
  pager.content = pages;
  pager.horizontal = true;
  pager.vertical = false;
  list.object().setParent(&pages);
  list.object().setAnchoredPosition({-300, 0});
  player.wait(1);
  // Mostly sideways, so the pager moves and the list inside, which only scrolls up and down, gives
  // way.
  player.dragPath("List", {-100, 20});
  EXPECT_LT(pages.anchoredPosition().x, 250);
  EXPECT_FLOAT_EQ(content.anchoredPosition().y, 0);
}

TEST_F(Widgets, AreasLieAtAPointFrontFirst) {
  BoxArea& monster = widget<BoxArea>("Monster", {100, 100});
  BoxArea& portal = widget<BoxArea>("Portal", {100, 100}, {40, 0});
  // Both contain the point, as the portal reaches from -10 to 90. What was made later lies in
  // front.
  EXPECT_EQ(areasAt({0, 0}), (std::vector<BoxArea*>{&portal, &monster}));
  monster.object().setDepth(-1);
  EXPECT_EQ(areaAt({0, 0}), &monster);
  // The area's own size and center replace the object's 100 by 100: it now covers -10 to 10 across
  // and 40 to 60 up.
  monster.size = Vec2{20, 20};
  monster.center = {0, 50};
  EXPECT_EQ(areaAt({0, 0}), &portal);
  EXPECT_EQ(areaAt({5, 55}), &monster);
  portal.object().setActive(false);
  EXPECT_EQ(areaAt({0, 0}), nullptr);
}

}  // namespace
}  // namespace engine
