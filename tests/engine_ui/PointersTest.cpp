/*
 * Checks who hears a touch or the back key, and in which order, mostly by comparing the words that
 * Ear components gather. Touches come from the scripted player, which throws ScriptFailure if a
 * target can't be reached, or are posted to the input one by one, with a frame run afterwards to
 * deal with them. The player's points count from the middle of the screen and posted ones from a
 * corner: {0, 0} for the player is {270, 480} when posted.
 */
#include "engine/ui/Control.h"
#include "engine/ui/ScrollRect.h"
#include "tests/engine_ui/Stage.h"

namespace engine {
namespace {

// Records the events that it gets.
class Ear : public Component, public PointerListener, public BackListener {
 public:
  std::string heard;
  // The answer to the back key; with false the key goes on to the next listener behind.
  bool takesBack = true;
  // True claims the press. The comma notes the word first and then gives the answer.
  bool pointerDown(const PointerEvent&) override { return heard += "down ", true; }
  void pointerUp(const PointerEvent&) override { heard += "up "; }
  void clicked(const PointerEvent&) override { heard += "click "; }
  void pointerEntered(const PointerEvent&) override { heard += "enter "; }
  void pointerExited(const PointerEvent&) override { heard += "exit "; }
  bool backPressed() override { return heard += "back ", takesBack; }
};

using Pointing = Stage;

// Gives the player's message, or "" if the call went through. The call really happens, so a tap
// that succeeds has its usual effects, and exceptions of another type pass on to the test.
std::string reasonOf(const std::function<void()>& call) {
  try {
    call();
  } catch (const ScriptFailure& failure) {
    return failure.what();
  }
  return "";
}

TEST_F(Pointing, TapsReachTheNearestListenerAbove) {
  Ear& ear = widget<Ear>("Row", {400, 100});
  panel("Label", {100, 30}, {}, &ear.object());
  player.wait(1);
  player.tapPath("Row/Label");
  // The label has no listener, so its parent gets the touch. The exit comes last because a lifted
  // finger is over nothing.
  EXPECT_EQ(ear.heard, "enter down up click exit ");
}

TEST_F(Pointing, AMoveIsNoClickAndAFingerCanSlideOntoAnother) {
  Ear& first = widget<Ear>("First", {100, 100}, {-100, 0});
  Ear& second = widget<Ear>("Second", {100, 100}, {100, 0});
  player.drag({-100, 0}, {100, 0});
  // The release goes to the one that was pressed, although the finger has left it by then; the one
  // it slid onto hears neither down nor up.
  EXPECT_EQ(first.heard, "enter down exit up ");
  EXPECT_EQ(second.heard, "enter exit ");
  Ear& wide = widget<Ear>("Wide", {500, 100}, {0, 300});
  player.drag({-200, 300}, {200, 300});
  EXPECT_EQ(wide.heard, "enter down up exit ") << "a swipe across it";
  first.heard.clear();
  player.drag({-100, 0}, {-94, 0});  // a finger that moves slightly still taps
  EXPECT_EQ(first.heard, "enter down up click exit ");
}

TEST_F(Pointing, ThePlayerSaysWhyATargetCantBeTapped) {
  Button& button = widget<Button>("Buy", {100, 50});
  EXPECT_EQ(reasonOf([&] { player.tapPath("Sell"); }), "there is no Sell");
  button.interactable = false;
  EXPECT_EQ(reasonOf([&] { player.tapPath("Buy"); }), "Buy takes no touches: it is not interactable now");
  button.interactable = true;
  Object& curtain = panel("Curtain", {540, 960});
  // The curtain is as large as the screen and was made later, so it lies in front.
  player.wait(1);
  EXPECT_EQ(reasonOf([&] { player.tapPath("Buy"); }), "Buy is covered by Curtain");
  auto& group = curtain.add<CanvasGroup>();
  group.blocksRaycasts = false;
  EXPECT_EQ(reasonOf([&] { player.tapPath("Buy"); }), "");
  // From here on the button's path in the messages starts with its new parent.
  button.object().setParent(&curtain);
  group.blocksRaycasts = true;
  {
    // The lock holds until the end of this block, and the message names the holder given here.
    const CanvasGroup::Lock lock = group.lock("ShopScreen");
    EXPECT_EQ(reasonOf([&] { player.tapPath("Buy"); }),
              "Curtain/Buy takes no touches: Curtain is locked by ShopScreen");
  }
  // The screen reaches only 270 to either side of its middle.
  button.object().setAnchoredPosition({900, 0});
  EXPECT_EQ(reasonOf([&] { player.tapPath("Buy"); }), "Curtain/Buy lies outside of what can be seen");
  curtain.setActive(false);
  EXPECT_EQ(reasonOf([&] { player.tapPath("Buy"); }), "Buy is hidden");
}

TEST_F(Pointing, ADeafScreenStopsTouchesButEndsWhatWasBegun) {
  Ear& behind = widget<Ear>("Behind", {540, 960});
  Ear& ear = widget<Ear>("Screen", {540, 960});
  auto& group = ear.object().add<CanvasGroup>();
  input().post({.kind = InputEvent::Kind::press, .position = {270, 480}});
  player.wait(1);
  group.interactable = false;
  input().post({.kind = InputEvent::Kind::lift, .position = {270, 480}});
  player.wait(1);
  // The press began before the group went deaf, so it is ended with up and exit but without a
  // click.
  EXPECT_EQ(ear.heard, "enter down up exit ");
  player.tapAt({0, 0});
  // The later tap adds a lone exit. The deaf screen still covers the one behind, which therefore
  // hears nothing.
  EXPECT_EQ(ear.heard, "enter down up exit exit ");
  EXPECT_EQ(behind.heard, "");
}

TEST_F(Pointing, WhatHasFadedOutTakesNoTouches) {
  Ear& behind = widget<Ear>("Behind", {540, 960});
  Ear& bar = widget<Ear>("Bar", {540, 100});
  bar.object().add<CanvasGroup>().alpha = 0;
  player.tapAt({0, 0});
  EXPECT_EQ(bar.heard, "");
  EXPECT_EQ(behind.heard, "enter down up click exit ");
}

TEST_F(Pointing, AClickEndsTheOtherFingersPresses) {
  using enum InputEvent::Kind;
  Ear& yes = widget<Ear>("Yes", {100, 100}, {-100, 0});
  Ear& no = widget<Ear>("No", {100, 100}, {100, 0});
  input().post({.kind = press, .finger = 1, .position = {170, 480}});
  input().post({.kind = press, .finger = 2, .position = {370, 480}});
  player.wait(1);
  // Both fingers lift within one frame. The first lift clicks, and the second press then ends
  // without a click of its own.
  input().post({.kind = lift, .finger = 1, .position = {170, 480}});
  input().post({.kind = lift, .finger = 2, .position = {370, 480}});
  player.wait(1);
  EXPECT_EQ(yes.heard, "enter down up click exit ");
  EXPECT_EQ(no.heard, "enter down up exit ");
}

TEST_F(Pointing, TheBackKeyHasOneTakerFrontMostFirst) {
  Ear& screen = widget<Ear>("Screen", {540, 960});
  Ear& dialog = widget<Ear>("Dialog", {300, 300});
  Ear& rear = widget<Ear>("Rear", {540, 960});
  auto& canvas = rear.object().add<Canvas>();
  canvas.sortingLayer = {};
  // This puts the rear one behind the others, although it was made last and would otherwise be in
  // front.
  canvas.order = -1;
  dialog.takesBack = false;
  player.pressBack();
  // The dialog is asked first and declines, so the key goes on to the screen, which takes it; the
  // rear one is not asked.
  EXPECT_EQ(dialog.heard, "back ");
  EXPECT_EQ(screen.heard, "back ");
  EXPECT_EQ(rear.heard, "");
  screen.takesBack = rear.takesBack = false;
  EXPECT_EQ(reasonOf([&] { player.pressBack(); }), "nobody takes the back key");
  widget<Ear>("Hidden", {540, 960}).object().add<Canvas>().setEnabled(false);
  // A smaller depth is nearer, so the screen is now asked before the dialog, which was made after
  // it.
  screen.object().setDepth(-1);
  screen.takesBack = true;
  screen.heard = dialog.heard = "";
  player.pressBack();
  EXPECT_EQ(screen.heard + dialog.heard, "back ") << "the nearer one, not what is hidden or only made later";
  Ear& raised = widget<Ear>("Raised", {300, 300}, {}, &rear.object());
  raised.object().add<Canvas>().order = 1;
  player.wait(1);
  player.pressBack();
  EXPECT_EQ(raised.heard, "back ") << "its own canvas counts, not that of its parent";
}

TEST_F(Pointing, WhatWasJustMadeCoversWhatIsBehindItAtOnce) {
  Ear& behind = widget<Ear>("Behind", {540, 960});
  // panel() runs no frame, unlike widget(), so the page is brand new when the key comes. It
  // doesn't hear the key yet but already keeps it from the one behind.
  Ear& page = panel("Page", {540, 960}).add<Ear>();
  player.pressBack();
  EXPECT_EQ(behind.heard + page.heard, "");
  page.object().destroy();
  player.wait(1);
  // The same for a tap: a page that has not yet had a frame must already stop it.
  panel("Other page", {540, 960}).add<Ear>();
  player.tapAt({0, 0});
  EXPECT_EQ(behind.heard, "");
}

TEST_F(Pointing, DroppedInputClicksNothing) {
  Ear& ear = widget<Ear>("Button", {100, 100});
  input().post({.kind = InputEvent::Kind::press, .position = {270, 480}});
  player.wait(1);
  // Dropping ends the press like a lift, with up and exit, but must not count as a click.
  input().drop();
  player.wait(1);
  EXPECT_EQ(ear.heard, "enter down up exit ");
  EXPECT_TRUE(input().up());
}

TEST_F(Pointing, AFailingListenerEndsOnlyItsOwnCall) {
  Button& button = widget<Button>("Buy", {100, 50});
  int calls = 0;
  button.onClick.add([] { throw std::runtime_error("no such item"); });
  button.onClick.add([&] { ++calls; });
  const auto id = button.onClick.add([&] { calls += 10; });
  button.onClick.remove(id);
  // The listener destroys the button while its own click is still being told.
  button.onClick.add([&] { button.object().destroy(); });
  player.tapPath("Buy");
  // Only the second listener counts: the first one's exception doesn't stop it, and the removed
  // one would have made this 11.
  EXPECT_EQ(calls, 1);
  ASSERT_EQ(faults.size(), 1u);
  // The fault begins with the name of the object whose listener failed.
  EXPECT_EQ(faults[0].substr(0, 3), "Buy");
  EXPECT_NE(faults[0].find("no such item"), std::string::npos);
  // The fault was expected; one left here would fail the test in Stage's destructor.
  faults.clear();
}

}  // namespace
}  // namespace engine
