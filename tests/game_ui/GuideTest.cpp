/*
 * Plays scenarios through the guide window, the tips line and the talk window, and checks that
 * pages turn, figures come and go, and the end is reached. Most tests first publish a small
 * scenario under the id that the widget will read, then let frames pass so that it can load, and
 * then tap or wait. The end is checked through the window's own state and, for the guide, its
 * completion callback.
 */
#include "engine/skeleton/Skeleton.h"
#include "game/ui/dialogs/NaviWindow.h"
#include "game/ui/dialogs/TalkWindow.h"
#include "game/ui/navigation/LayerSet.h"
#include "tests/GameTest.h"

namespace {

using Orvane::MasterScenarioInfo;

class GuideTest : public GameTest {
 protected:
  GuideTest() { loadContent(); }

  // Publishes a scenario with one line on each page, each with its own figure.
  static void publish(const std::string& id, const std::vector<int>& figures) {
    // Keyed by scenario id and then by page number, which starts at 1, so figures[0] belongs to
    // page 1.
    OrderedMap<std::string, OrderedMap<int, std::vector<MasterScenarioInfo>>> all;
    for (std::size_t i = 0; i < figures.size(); ++i) {
      MasterScenarioInfo line;
      line.mainText = "page " + std::to_string(i + 1);
      line.charObjectID = figures[i];
      line.animType = 2;
      all[id][static_cast<int>(i) + 1] = {line};
    }
    game().master.dicScenarioInfo.publish(std::move(all));
  }
  void tap() {
    player.tapPath("NaviCanvas/panel/nextbutton");
    player.wait(3);
  }
};

TEST_F(GuideTest, ReadsPageByPageAndGoes) {
  publish("talk", {9900001, 9900001, 0});
  NaviWindow* guide = NaviWindow::Create();
  int done = 0;
  guide->setComplete([&done] { ++done; });
  // The window removes itself after completion, so isEndScenario() below is read right after the
  // last tap, before the wait for its disappearance.
  guide->setAfterCompleteDestory();
  guide->setTextAsset("talk");
  player.wait(12);
  EXPECT_TRUE(guide->buttonEvent());
  EXPECT_EQ(guide->mainText->text, "page 1");
  ASSERT_TRUE(world().findType<Skeleton>());
  tap();
  EXPECT_EQ(guide->mainText->text, "page 2");
  tap();
  // The figure leaves a little later than the text changes, hence the extra frames.
  player.wait(2);
  EXPECT_EQ(world().findType<Skeleton>(), nullptr) << "the last page is without her";
  tap();
  EXPECT_TRUE(guide->isEndScenario());
  disappears("NaviWindow(Clone)");
  EXPECT_EQ(done, 1);
}

// The map is locked while a guide talks, so missing content must not stop the talk.
TEST_F(GuideTest, MissingFigureDoesNotStopTheTalk) {
  expectedErrors = {"monster/nobody"};
  auto objects = *game().master.dicMonsterObject;
  // Figure 77 has an entry whose asset cannot be loaded, while 4711 is given no entry here. Page 3
  // uses 0, which means no figure.
  objects[77] = objects.at(9900001);
  objects[77].assetBundleName = objects[77].assetName = "monster/nobody";
  game().master.dicMonsterObject.publish(std::move(objects));
  publish("talk", {77, 4711, 0});
  NaviWindow* guide = NaviWindow::Create();
  guide->setTextAsset("talk");
  player.wait(12);
  tap();
  tap();
  tap();
  EXPECT_TRUE(guide->isEndScenario());
}

TEST_F(GuideTest, TipsGoOnAfterTheyWereHidden) {
  publish("scout", {0, 0});
  Object& line = world().create("Tips");
  const Text& text = line.add<Text>();
  line.add<TipsObject>();
  player.wait(10);
  EXPECT_EQ(text.text, "page 1");
  line.setActive(false);
  player.wait(5);
  line.setActive(true);
  player.wait(120);
  EXPECT_EQ(text.text, "page 2");
}

TEST_F(GuideTest, TalkGoesOnWithATouchAnywhere) {
  TalkWindow* talk = TalkWindow::Create(*Orvane::LayerSet::getParentCanvasPoint("UIPoint"));
  talk->setTextAsset("initsylph", false);
  player.wait(2);
  const std::string first = talk->maintxt->text;
  player.tapAt({200, 400});
  EXPECT_NE(talk->maintxt->text, first);
  // The limit of 30 taps turns a talk that never ends into a failed check instead of a hang.
  for (int i = 0; i < 30 && !talk->isEndScenario(); ++i) player.tapAt({200, 400});
  EXPECT_TRUE(talk->isEndScenario());
  // An unknown scenario does not count as ended at once; it takes one touch, so the player can
  // still get out of it.
  talk->setTextAsset("no such talk", true);
  EXPECT_FALSE(talk->isEndScenario());
  player.tapAt({200, 400});
  EXPECT_TRUE(talk->isEndScenario());
}

}  // namespace
