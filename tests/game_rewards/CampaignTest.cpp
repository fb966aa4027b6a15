#include "game/rewards/EventDetailObject.h"
#include "tests/PageTest.h"

namespace {

using namespace Orvane;

using CampaignTest = PageTest;

TEST_F(CampaignTest, ListLeadsToPagesAndCouponsAndBack) {
  goHome();
  Object& list = openPage(MENUTYPE::CAMPAIGN);
  player.wait(20);
  shot("campaigns/list");
  player.wait(110);
  EXPECT_NE(list.findChild("Dots/2/On"), nullptr);
  EXPECT_EQ(list.child("Header/Second").localPosition().x, 0);

  tap(*list.child("List/Viewport/Content").children().at(1));
  onPage(MENUTYPE::CAMPAIGNDETAIL);
  player.wait(5);
  shot("campaigns/coupons");
  tap("Coupons");
  onPage(MENUTYPE::CAMPAIGNCOUPON);
  EXPECT_TRUE(shows("クーポンを使う"));
  for (const MENUTYPE back : {MENUTYPE::CAMPAIGNDETAIL, MENUTYPE::CAMPAIGN, MENUTYPE::MAINMENU}) {
    player.pressBack();
    onPage(back);
  }

  for (const int id : {1, 99}) {
    EventDetailObject::open(id, EventDetailObject::TransitionType::Banner);
    player.wait(20);
    EXPECT_EQ(onPage(MENUTYPE::CAMPAIGNDETAIL).child("Center").children().size(), id == 1 ? 1u : 0u);
    shot("campaigns/page" + std::to_string(id));
    player.pressBack();
    atHome();
    player.wait(10);
  }
}

}  // namespace
