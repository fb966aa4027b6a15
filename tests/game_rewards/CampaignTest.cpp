/*
 * Walks through the campaign pages as a player would, then plays a week of shop visits against the
 * server. The first test follows the screens from the list to the detail page, the QR reader and
 * the coupons, and back out again. The second uses the network calls directly and compares the
 * gifts of each day with the campaigns that the game's own tables hold to be current.
 */
#include "game/net/api/CouponCalls.h"
#include "game/net/api/GetPortalList2.h"
#include "game/net/api/PortalCheckin.h"
#include "game/rewards/EventDetailObject.h"
#include "tests/PageTest.h"

namespace {

using namespace Orvane;

using CampaignTest = PageTest;

TEST_F(CampaignTest, ListLeadsToPagesAndCouponsAndBack) {
  auto campaigns = *game().master.dicCampaignInfo;
  campaigns.at(1).at(0).displayFlag = false;  // runs without being listed
  game().master.dicCampaignInfo.publish(campaigns);
  goHome();
  Object& list = openPage(MENUTYPE::CAMPAIGN);
  player.wait(20);
  shot("campaigns/list");
  player.wait(110);
  EXPECT_NE(list.findChild("Dots/2/On"), nullptr);
  EXPECT_EQ(list.child("Header/Second").localPosition().x, 0);

  tap(*list.child("List/Viewport/Content").children().at(0));
  onPage(MENUTYPE::CAMPAIGNDETAIL);
  player.wait(5);
  shot("campaigns/coupons");
  tap("QR");
  player.pressKey(key::back);  // too early for the QR reader, and not meant for the page below it
  player.wait(20);
  player.pressBack();
  disappears("QRReaderMenu(Clone)");
  onPage(MENUTYPE::CAMPAIGNDETAIL);
  tap("Coupons");
  onPage(MENUTYPE::CAMPAIGNCOUPON);
  EXPECT_TRUE(shows("クーポンを使う"));
  for (const MENUTYPE back : {MENUTYPE::CAMPAIGNDETAIL, MENUTYPE::CAMPAIGN, MENUTYPE::MAINMENU}) {
    player.pressBack();
    onPage(back);
  }

  // Both ids open the detail page and lead back home, but 99 leaves its centre empty.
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

// A campaign on Sundays begins and ends, both in the game and on the server.
TEST_F(CampaignTest, AWeekOfCheckInsAtAShop) {
  using namespace Net::Api;
  const auto around = ask<GetPortalList2>(35.68, 139.76, 200, 3000, false).portal_infos;
  const auto shop = std::ranges::find_if(around, [](const auto& one) { return one.theme_id == 5; });
  ASSERT_NE(shop, around.end());
  // Totals by item ID over the whole week. Reading got["302"] on the first day creates a zero
  // entry, so that day needs no special case.
  std::map<std::string, int> got;
  for (int day = 0; day < 7; ++day) {
    nextDay();
    const int drops = got["302"];
    for (int visit = 0; visit < 3; ++visit, letPass(1900))
      for (const auto& gift :
           ask<PortalCheckin>(shop->portal_id, PortalCheckin::CheckinType::CheckIn).rewards) {
        got[gift.reward.itemInfo->itemID] += gift.reward_count;
        // An unused coupon prevents the next one, and there is only one coupon a day.
        if (gift.reward.itemInfo->itemID == "802" && day < 3)
          ask<UseCoupon>(
              ask<GetUserCouponList>(2, CouponListType::ALL).user_coupon_list.at(0).user_coupon_id);
      }
    // Item 302 has to come on exactly the days when campaign 4 is current: a gift without the
    // campaign fails just like a campaign without the gift.
    EXPECT_EQ(got["302"] > drops, MasterCampaignInfo::getCurrentCampaign().contains(4)) << day;
  }
  EXPECT_EQ(got["302"], 3);
  // Days 0, 1 and 2 each bring a coupon that is used at once. The next one, from day 3 on, is kept
  // and blocks all later ones, which makes four.
  EXPECT_EQ(got["802"], 4);
  EXPECT_EQ(got["7"], 315);
}

}  // namespace
