/*
 * Drives long-press widgets with a scripted finger and checks when they fire, how their repeats
 * speed up and what ends a hold. The fixture puts a button named Hold on the canvas, notes the
 * world time of each long press in `at` and counts releases in `ups`. The tests then compare how
 * these two records grow from one finger action to the next. The last test leaves them aside and
 * plays the fade-in of a menu, whose buttons rise while its grid layout is switched off.
 */
#include "game/ui/widgets/LongPress.h"

#include "engine/ui/Layout.h"
#include "game/ui/dialogs/MenuSetDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "tests/GameTest.h"

namespace {

class LongPressTest : public GameTest {
 protected:
  template <class T>
  T& add(Object* parent = Orvane::LayerSet::getParentCanvasPoint("UIPoint")) {
    Object& button = world().create("Hold", parent);
    button.setSize({100, 100});
    button.add<Image>();
    T& press = button.add<T>();
    press.onLongPress.add([this] { at.push_back(world().realTime()); });
    press.onLongPressUp.add([this] { ++ups; });
    return press;
  }
  std::vector<double> at;
  int ups = 0;
};

TEST_F(LongPressTest, AHeldButtonRepeatsFasterAndFaster) {
  auto& press = add<LongPressEventCallButton>();
  player.wait(2);
  player.tapPath("Hold");
  EXPECT_TRUE(at.empty());
  EXPECT_EQ(ups, 1);

  press.m_customIntervalTimeFlag = true;
  // The checks below show three stages. Four gaps make 0.4 s up to the fifth call, about 0.1 s
  // each; five gaps of 0.2 s follow up to the tenth; after that two gaps of 0.02 s stay well below
  // 0.1 s.
  press.m_levelUpTableIntervalCount = {5, 10};
  press.m_levelUpTableIntervalTime = {0.2f, 0.02f};
  const double begin = world().realTime();
  player.holdPath("Hold", 3);
  ASSERT_GT(at.size(), 15u);
  EXPECT_NEAR(at[0] - begin, 0.6, 0.1);
  EXPECT_NEAR(at[4] - at[0], 0.4, 0.15);
  EXPECT_NEAR(at[9] - at[4], 1.0, 0.2);
  EXPECT_LT(at[12] - at[10], 0.1);
  const std::size_t count = at.size();
  player.wait(30);
  EXPECT_EQ(at.size(), count);
}

TEST_F(LongPressTest, AButtonIsOnlyHeldWhileItCanBePressed) {
  auto& press = add<LongPressEventCallButton>();
  press.callEventFirstPress = true;
  Button& button = press.object().add<Button>();
  button.interactable = false;
  player.wait(2);
  // A drag from a point to itself holds the finger still on the button.
  player.drag({0, 0}, {0, 0}, 40);
  EXPECT_TRUE(at.empty());
  button.interactable = true;
  player.tapPath("Hold");
  EXPECT_EQ(at.size(), 1u) << "the first press counts at once";

  player.drag({0, 0}, {0, 200}, 60);
  EXPECT_EQ(at.size(), 2u) << "a finger that leaves the button ends the press";

  // Only a press is posted and no release, so the finger is still down when the button is shown
  // again.
  engine::input().post({.kind = InputEvent::Kind::press, .position = {270, 480}});
  player.wait(30);
  const std::size_t count = at.size();
  EXPECT_GT(count, 3u);
  press.object().setActive(false);
  player.wait(1);
  press.object().setActive(true);
  player.wait(30);
  EXPECT_EQ(at.size(), count) << "it was hidden under the finger";
}

TEST_F(LongPressTest, InAListItLastsUntilTheDragEnds) {
  Object& list = world().create("List", Orvane::LayerSet::getParentCanvasPoint("UIPoint"));
  list.setSize({300, 300});
  Object& content = list.addChild("Content");
  content.setSize({300, 900});
  list.add<LongPressScroll>().content = content;
  add<LongPressButton>(&content);
  player.wait(2);
  const auto place = [] { return ScriptedPlayer::reach(*world().find("Hold")); };
  player.drag(place(), place() + Vec2{0, 60}, 20);
  EXPECT_TRUE(at.empty()) << "a drag is no hold";
  EXPECT_EQ(ups, 1);
  // The finger first holds the button and then drags: after a third of the way, the list takes the finger
  // over.
  player.wait(60);
  player.drag(place(), place() + Vec2{0, 30}, 90);
  EXPECT_GT(at.size(), 15u);
  EXPECT_EQ(ups, 2);
  const std::size_t count = at.size();
  player.wait(30);
  EXPECT_EQ(at.size(), count);
}

TEST_F(LongPressTest, MenuButtonsRiseIntoTheirPlaces) {
  Object& dialog = world().create("Menu", Orvane::LayerSet::getParentCanvasPoint("UIPoint"));
  Object& content = dialog.addChild("Content");
  content.setSize({300, 300});
  content.add<GridLayout>();
  auto& set = dialog.add<MenuSetDialog>();
  set._Dialog = dialog;
  set._Content = content;
  for (int i = 0; i < 3; ++i) set._ButtonSet.emplace_back(content.addChild("Button"));
  player.wait(2);
  // Read after the layout has placed the buttons and before the loop moves them to zero, since
  // this is where they must end up.
  const float place = set._ButtonSet[2]->localPosition().y;
  for (const Ref<Object>& button : set._ButtonSet) {  // the positions that a template gives
    button->setActive(false);
    button->setLocalPosition({0, 0});
  }
  EXPECT_TRUE(dialog.callIfTaken("FadeInStart"));
  EXPECT_FALSE(content.get<GridLayout>().enabled());
  player.wait(9);
  EXPECT_LT(set._ButtonSet[2]->localPosition().y, place - 100);
  player.wait(20);
  EXPECT_FLOAT_EQ(set._ButtonSet[2]->localPosition().y, place);
  EXPECT_TRUE(content.get<GridLayout>().enabled());
}

}  // namespace
