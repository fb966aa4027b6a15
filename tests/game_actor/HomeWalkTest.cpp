/*
 * Plays the home page with a prepared team and checks how its figures stand, walk and are drawn. A
 * PreparedWorld has to be set up before goHome(), which builds the square from it. The tests then
 * reach the figures through MyPageUIManager.
 */
#include "game/actor/ActorDetector.h"
#include "game/core/MyPageUIManager.h"
#include "tests/HomeTest.h"
#include "tests/PreparedWorld.h"

namespace {
using namespace Orvane;

struct HomeWalkTest : HomeTest {
  static MyPageMonsterController& square() { return *MyPageUIManager::getInstance()->m_monsters; }
  static std::size_t figures() { return square().object().allInChildren<ActorDetector>().size(); }
};

TEST_F(HomeWalkTest, TheTeamWalksItsSquareWithTheNearerInFront) {
  PreparedWorld(server).monsters(4).fullTeam();
  goHome();
  square().m_anchorPoints[0]->Init(0);
  square().SortMonsters();
  const Vec2 start = square().m_anchorPoints[0]->object().localPosition();
  std::set<const AutoMoveAI*> walked;
  for (int frame = 0; frame < 1200; ++frame) {
    player.wait(1);
    if (frame % 400 == 20) shot("home-walk-" + std::to_string(frame / 400));
    // Starts above any real height so that the first figure passes. After that std::exchange hands
    // back the previous feet, so a figure drawn later may not stand higher.
    float behind = 1e9f;
    for (const DrawEntry& drawn : drawOrder(world())) {
      const auto* anchor = drawn.drawable->object().findInParents<AutoMoveAI>();
      if (!anchor) continue;
      const Vec2 feet = anchor->object().localPosition();
      ASSERT_LE(feet.y, std::exchange(behind, feet.y));
      ASSERT_TRUE(square().object().rect().contains(feet));
      ASSERT_EQ(drawn.sorting.layer, SortingLayer("Default")) << "behind arrows, buttons and the guide";
      if (anchor->walking()) walked.insert(anchor);
    }
  }
  // Anchor 0 was given state 0 and is not among the four.
  EXPECT_EQ(walked.size(), 4u);
  EXPECT_EQ(square().m_anchorPoints[0]->object().localPosition(), start) << "state type 0 stands";

  // The footer's transition to the page already open makes the square show the smaller team.
  game().user->userDeckInfo.getSelectDeck()->member[2].deleteMember();
  footer().setTransition(MENUTYPE::MYPAGE, {}, true);
  player.wait(5);
  EXPECT_EQ(figures(), 4u);
}

TEST_F(HomeWalkTest, TheyAreThereWhenTheGuideSpeaksOfThem) {
  enter("MyPage");
  appears("NaviWindow(Clone)");
  EXPECT_EQ(figures(), 1u);
}

}  // namespace
