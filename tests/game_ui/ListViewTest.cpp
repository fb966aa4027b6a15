/*
 * Builds a small screen on UIListViewBase and runs it against the test server, then checks the
 * reward icon by itself. SampleList requests the player's items in its start-up coroutine, makes
 * one row per stack and finally sets a flag that the tests wait for. From there the tests switch
 * tabs, delete rows and close the screen, or stop the server first and expect the screen to close
 * after a message.
 */
#include "engine/platform/Resources.h"
#include "game/net/api/GetItemList.h"
#include "game/ui/icons/RewardItemIcon.h"
#include "game/ui/widgets/UIListViewBase.h"
#include "tests/HomeTest.h"

namespace {

using namespace Orvane;
using Net::Api::GetItemList;

// Two lists side by side: everything that the player owns, and the items of which he has many.
class SampleList : public UIListViewBase<SampleList> {
 public:
  using ListView::CheckResponse;
  using ListView::RequestAndWait;
  using ListView::tmpResponse;
  // Set as the last step of Initialize(), so it stays false when the request fails.
  bool ready = false;

 protected:
  Step<> Initialize() override {
    ParentMenu = FooterType::Menu;
    TitleText->text = "もちもの";
    OnViewChange(true);
    // The coroutine holds the call while it waits, because the items are read from its response
    // afterwards.
    const auto call = std::make_shared<GetItemList>(keepReply());
    Step<> request = RequestAndWait(call);
    co_await request;
    if (!CheckResponse()) co_return;
    for (const auto& stack : call->GetResponse().items) {
      // The id is text and has to be a number, as stoll throws on anything else.
      const std::int64_t key = std::stoll(stack->itemInfo->itemID);
      DicLeftObject[key] = row(*stack, *LeftElementParent);
      // A stack of four or more appears in both lists, with a separate row in each, because a row
      // can have only one parent.
      if (stack->value > 3) DicRightObject[key] = row(*stack, *RightElementParent);
    }
    ready = true;
  }

 private:
  static Object& row(const UserItem& stack, Object& parent) {
    Object& made = Template("Prefabs/Parts/Row").instantiate(&parent);
    made.child("Name").get<Text>().text = stack.itemInfo->itemName();
    made.child("Button/Label").get<Text>().text = "みる";
    RewardItemIcon* icon = RewardItemIcon::CreateIcon(stack.itemInfo->itemID, stack.value);
    icon->object().setParent(&made.child("Icon"));
    icon->object().setScale(0.86f);
    return made;
  }
};
COMPONENT(SampleList)

class ListViewTest : public HomeTest {
 protected:
  ListViewTest() {
    engine::resources().addFolder(SOURCE_DIR "/tests/game_ui/data");
    goHome();
  }
  SampleList& open() {
    game().state.setState(StateManager::STATE::UI);
    footer().setDownDraw(false);
    footer().setUpHeaderDraw(false);
    Template("Prefabs/SampleList").instantiate(LayerSet::getParentCanvasPoint("UIPoint"));
    // The instance is already set when the prefab has been placed, but the rows arrive later;
    // callers have to wait for ready before they use them.
    return *SampleList::Instance;
  }
};

TEST_F(ListViewTest, TwoListsOfTheServer) {
  SampleList& list = open();
  player.waitFor("the lists", [&] { return list.ready; });
  player.wait(15);
  shot("two_lists");
  // The left list is open at the start, and the tab of the open list cannot be pressed. The dark
  // shadow marks the tab that is not open.
  EXPECT_FALSE(list.LeftButtonView->interactable);
  player.tapPath("RightTab");
  player.wait(5);
  shot("two_lists_right");
  EXPECT_FALSE(list.LeftFrame->active());
  EXPECT_TRUE(list.RightFrame->active());
  EXPECT_TRUE(list.LeftButtonShadow->m_black->enabled());
  EXPECT_FALSE(list.RightButtonShadow->m_black->enabled());

  int heard = 0;
  const std::size_t count = list.DicLeftObject.size();
  ASSERT_GT(count, 1u);
  player.tapPath("LeftTab");
  list.DeleteLeftElement(list.DicLeftObject.begin()->first, [&] { ++heard; });
  // Deleting a key that does not exist changes nothing but still calls back, so a caller that
  // waits for the answer is not left hanging.
  list.DeleteLeftElement(-1, [&] { ++heard; });
  EXPECT_EQ(heard, 2);
  EXPECT_EQ(list.DicLeftObject.size(), count - 1);
  list.run(list.DeleteLefAlltElement([&] { ++heard; }));
  // One row goes per frame. With 5 rows at first, 4 are left after the single deletion; 3 frames
  // are too few to finish, and 2 more are enough. The frame stays hidden until the list is empty.
  player.wait(static_cast<int>(count) - 2);
  EXPECT_FALSE(list.LeftFrame->active()) << "one row a frame";
  player.wait(2);
  EXPECT_EQ(heard, 3);
  EXPECT_TRUE(list.LeftFrame->active() && list.DicLeftObject.empty());

  player.pressBack();
  disappears("SampleList(Clone)");
  EXPECT_EQ(footer().selected(), MENUTYPE::MAINMENU);
}

TEST_F(ListViewTest, AFailureClosesTheScreen) {
  const int patience = std::exchange(Net::OrvHttpSettings::networkRetryMax, 0);
  // The server is gone before the screen opens, so the request in Initialize() fails. With no
  // retries the message comes at once.
  server.kill();
  SampleList& list = open();
  appears("UIPopupDialog_Small(Clone)");
  EXPECT_FALSE(list.ready);
  player.wait(15);
  player.tapPath("UIButtonOK");
  disappears("SampleList(Clone)");
  Net::OrvHttpSettings::networkRetryMax = patience;
}

TEST_F(ListViewTest, RewardIconsShowWhatTheyAreTold) {
  RewardItemIcon& icon = *RewardItemIcon::CreateIcon("201");
  // The badge is the parent of the number and is shown or hidden as a whole; the text can hold a
  // value, here -1, while nobody sees it.
  const Object& badge = *icon.m_num->object().parent();
  EXPECT_TRUE(icon.m_iconImage->sprite);
  EXPECT_FALSE(badge.active());
  EXPECT_EQ(icon.m_num->text, "-1");
  const struct {
    int count;
    // A count of 1 shows only when forced, a forced 0 shows too, and 2 shows without force.
    bool force, shown;
  } cases[] = {{1, false, false}, {1, true, true}, {0, true, true}, {2, false, true}};
  for (const auto& one : cases) {
    icon.SetItemNum(one.count, one.force);
    EXPECT_EQ(badge.active(), one.shown) << one.count;
  }
  int taps = 0;
  icon.setButtonEvent([&](RewardItemIcon&) { ++taps; });
  EXPECT_TRUE(icon.m_iconButton->enabled());
  // Without an item both the picture and the button go off, even though a listener is set, but a
  // count of 5 still shows its badge.
  icon.SetItemData(std::nullopt, 5);
  EXPECT_FALSE(icon.m_iconButton->enabled() || icon.m_iconImage->enabled());
  EXPECT_TRUE(badge.active());
  const Sprite before = icon.m_bg->sprite;
  // There is no background for type 7, so the present one has to stay.
  icon.ChangeIconBGType(7);
  EXPECT_TRUE(icon.m_bg->sprite == before);

  // Shows all frames side by side.
  icon.object().destroy();
  Object& shelf = *LayerSet::getParentCanvasPoint("FrontPoint");
  const char* items[] = {"1", "2", "201", "100", "5"};
  for (int i = 0; i < 5; ++i) {
    // The counts are 0, 7, 14, 1200 and 28; the fourth tests how a long number fits.
    RewardItemIcon& one = *RewardItemIcon::CreateIcon(items[i], i == 3 ? 1200 : i * 7);
    one.object().setParent(&shelf);
    one.object().setLocalPosition({70.f + 100 * static_cast<float>(i), 700});
    one.ChangeIconBGType(i);
    if (i == 4) one.ChangeEnableColor(false, 0.5f);
  }
  player.wait(3);
  shot("reward_icons");
}

}  // namespace
