/*
 * Plays the coupon pages, the badge exchange and the linking web page against a test server, and
 * checks both what is shown and what the server holds. Tests usually put rows into the database,
 * go home, open a page and then tap and answer dialogs as a player would. Trouble comes in three
 * forms: loseNext drops or replaces one answer, spoil and mend break and restore a table, and
 * direct SQL changes the server without the game's knowledge. letPass moves the time on, so steps
 * that depend on age must keep their order. The portal test at the end walks on the map instead.
 */
#include "engine/web/PageSheet.h"
#include "game/core/LoadManager.h"
#include "game/device/CreateView.h"
#include "game/device/WebRequest.h"
#include "game/net/api/GetPortalList2.h"
#include "game/shop/CouponGetView.h"
#include "game/shop/CouponListObject.h"
#include "game/shop/GorlenBadge_Exchange.h"
#include "game/ui/settings/UIContact.h"
#include "tests/PageTest.h"
#include "tests/PortalTest.h"

namespace {

using namespace Orvane;
using namespace Net::Api;

class CouponTest : public PageTest {
 protected:
  // Counts on the front screen only. Each listed coupon shows one icon, so this is the number of
  // coupons in the open tab.
  static std::size_t icons() { return screens().at(0)->allInChildren<CouponIcon>().size(); }
  // Using a coupon takes two confirmations. A test that wants the call itself to fail must arrange
  // that before it comes here.
  void openCoupon() {
    tap("CouponListObject(Clone)/Use");
    answer("つづけますか？", "coupons/notes");
    answer("このクーポンを使いますか？", "coupons/question");
  }
  // Taps a link of the open web page.
  void follow(const std::string& address) {
    player.wait(20);
    PageSheet& sheet = *appears("WebView").findInChildren<PageSheet>();
    // Probes the sheet from top to bottom in steps of 12 at x = 220. A link is found only if it
    // crosses that column and isn't so low that it falls between two steps.
    for (float y = 4; y < sheet.object().size().y; y += 12) {
      sheet.press({220, y});
      // press and lift tell the address under the point without following it. Comparing the end is
      // enough, so host and path may vary. The sheet counts y downwards and the world upwards,
      // hence the minus: a link found at y = 16 is tapped at -24.
      if (sheet.lift({220, y}).ends_with(address))
        return player.tapAt(sheet.object().toWorld()({220, -y - 8}));
    }
    // FAIL leaves only this helper; the calling test goes on.
    FAIL() << "no link to " << address;
  }
};

TEST_F(CouponTest, IsOpenedRunsOutAndIsDeleted) {
  // Gives a second coupon beside the one the player already has, which makes the two icons
  // expected below.
  PreparedWorld(server).sql("INSERT INTO coupons(player, item) VALUES(?1, '802')");
  goHome();
  Object& list = openPage(MENUTYPE::COUPON);
  ASSERT_EQ(icons(), 2u);
  EXPECT_TRUE(shows("お茶にしよう。"));
  // The second drag finds no further coupon.
  for (int stroke = 0; stroke < 2; ++stroke) player.drag({100, 250}, {-100, 250});
  EXPECT_TRUE(shows("いっしょに散歩に出かけよう。"));
  shot("coupons/held");
  tap("Buttons/Notes");
  answer("あそびのクーポンです", "coupons/all-notes");

  // The first attempt is cancelled at the second question. The coupon must stay unused, or
  // openCoupon below would find nothing to use.
  tap("CouponListObject(Clone)/Use");
  answer("つづけますか？");
  answer("このクーポンを使いますか？", "", "window/UIButtonCancel");
  // The answer is lost without an error. No dialog about it is answered below, so the game has to
  // recover by itself.
  network.loseNext();
  openCoupon();
  onPage(MENUTYPE::COUPON);
  EXPECT_TRUE(shows("TABI-2026"));
  EXPECT_FALSE(list.child("Buttons/Delete").active());
  shot("coupons/open");
  // One second more than half an hour (30 * 60 + 1). The opened coupon then leaves this tab, and
  // of two icons one remains.
  letPass(1801);
  EXPECT_EQ(icons(), 1u);
  EXPECT_FALSE(shows("TABI-2026"));

  player.pressBack();
  atHome();
  openPage(MENUTYPE::COUPON);
  tap("Spent");
  EXPECT_EQ(textOf(*screens().at(0), "Use/First"), "使用済み");
  shot("coupons/spent");
  tap("Buttons/Delete");
  answer("このクーポンを削除しますか？");
  onPage(MENUTYPE::COUPON);
  EXPECT_TRUE(shows("クーポンがありません"));
  shot("coupons/none");
  // Two coupons less the deleted one: the server still lists the one that was never used.
  EXPECT_EQ(ask<GetUserCouponList>(0, CouponListType::ALL).user_coupon_list.size(), 1u);
}

TEST_F(CouponTest, WhatOnlyAnErrorAnsweredIsShown) {
  goHome();
  Object& list = openPage(MENUTYPE::COUPON);
  // With a 502 the player is asked to retry, unlike after a silent loss. The code must then
  // appear, because the coupon was used in spite of the error.
  network.loseNext(502);
  openCoupon();
  answer("リトライします");
  onPage(MENUTYPE::COUPON);
  EXPECT_TRUE(shows("TABI-2026"));
  EXPECT_FALSE(list.child("Use").get<Button>().interactable);
  letPass(1801);
  tap("Spent");
  tap("Buttons/Delete");
  // The deletion is carried out too, so the tab must be empty after the error has been told.
  network.loseNext(502);
  answer("このクーポンを削除しますか？");
  answer("通信");
  onPage(MENUTYPE::COUPON);
  EXPECT_TRUE(shows("クーポンがありません"));
}

// The server has carried out a call whose answer never came, and refuses the same call now.
TEST_F(CouponTest, ARefusalBringsTheListUpToDate) {
  goHome();
  openPage(MENUTYPE::COUPON);
  // The coupon is used on the server while the open page still offers it, so the game's call is
  // refused.
  PreparedWorld(server).sql("UPDATE coupons SET used_at = now() WHERE player = ?1");
  openCoupon();
  answer("終わっています");
  onPage(MENUTYPE::COUPON);
  EXPECT_TRUE(shows("TABI-2026"));
  // The used coupon moves to the spent tab only after its half hour, and only there can it be
  // deleted.
  letPass(1801);
  tap("Spent");
  PreparedWorld(server).sql("UPDATE coupons SET deleted = 1 WHERE player = ?1");
  tap("Buttons/Delete");
  answer("このクーポンを削除しますか？");
  answer("通信");
  onPage(MENUTYPE::COUPON);
  EXPECT_TRUE(shows("クーポンがありません"));
}

TEST_F(CouponTest, ManyOfAKindFetchTheirPictureOnce) {
  // The recursion counts i from 1 to 99, which adds 99 coupons. With the one the player already
  // has, that makes 100.
  PreparedWorld(server).sql(
      "INSERT INTO coupons(player, item) WITH n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 99)"
      " SELECT ?1, '801' FROM n");
  goHome();
  std::map<std::string, int> fetched;
  // send can be replaced, so the original is kept, called for each request and put back
  // afterwards.
  const auto real = WebRequest::send;
  WebRequest::send = [&](const HttpRequest& request, const auto& done) {
    // Counts by the part after the last slash, so `.../start_small.png` becomes `start_small.png`.
    ++fetched[request.url.substr(request.url.rfind('/') + 1)];
    real(request, done);
  };
  openPage(MENUTYPE::COUPON);
  // Put back before `fetched` ends, because the replacement holds it by reference.
  WebRequest::send = real;
  EXPECT_EQ(icons(), 100u);
  // Compares the whole map, so a request for something else would fail the test as well as a
  // second fetch.
  EXPECT_EQ(fetched, (std::map<std::string, int>{{"start_large.png", 1}, {"start_small.png", 1}}));
}

TEST_F(CouponTest, SecondFailureOffersTheSupport) {
  goHome();
  openPage(MENUTYPE::COUPON);
  // Broken only after the list has loaded. The use and its retry both fail, and the second failure
  // brings the offer of support.
  spoil("coupons");
  openCoupon();
  answer("リトライします");
  answer("クーポンについてのご質問は");
  mend("coupons");
  onPage(MENUTYPE::COUPON);
  EXPECT_TRUE(shows("クーポンを使う"));
  player.pressBack();
  atHome();
}

TEST_F(CouponTest, ViewOfANewOneEndsOnEveryWay) {
  goHome();
  // Covers no coupon, an unknown one and two known ones. With no ids the view must end without a
  // tap.
  for (const auto& ids : {std::vector<std::string>{}, {"unknown"}, {"802", "801"}}) {
    int ended = 0;
    auto& view = Template("bundle:ui/coupon/CouponGetView")
                     .instantiate<CouponGetView>(LayerSet::getParentCanvasPoint("UIFPoint"));
    view.setCouponData(ids);
    // The counter is held by reference, so the view has to be gone before the round ends. A count
    // of exactly 1 also rules out an event that is sent twice.
    view.setButtonEvent([&] { ++ended; });
    if (!ids.empty()) {
      player.wait(100);
      shot("coupons/got-" + ids.front());
      ids.size() == 1 ? player.pressBack() : tap("CouponGetView(Clone)/Next");
    }
    disappears("CouponGetView(Clone)");
    EXPECT_EQ(ended, 1);
  }
}

TEST_F(CouponTest, BadgesBecomePointsOnceTheAccountIsLinked) {
  PreparedWorld(server).item("7", 315);
  goHome();
  EventDetailObject::open(3, EventDetailObject::TransitionType::Banner);
  player.wait(20);
  EXPECT_TRUE(
      onPage(MENUTYPE::CAMPAIGNDETAIL).findChild("Center/EventPageBadge(Clone)/Buttons/Link")->active());
  shot("campaigns/badges");
  // The badges would suffice, but the account isn't linked yet, so the server refuses.
  EXPECT_FALSE(ask<TPointExchange>(0).success);
  tap("Buttons/Coupons");
  onPage(MENUTYPE::CAMPAIGNCOUPON);
  EXPECT_EQ(icons(), 1u);
  player.pressBack();
  onPage(MENUTYPE::CAMPAIGNDETAIL);
  tap("Buttons/Exchange");
  onPage(MENUTYPE::BADGEEXCHANGE);
  shot("badges/unlinked");
  tap("History");
  answer("交換履歴がありません");

  tap("Unlinked/Link");
  player.wait(20);
  shot("badges/page");
  follow("/link");
  follow("code=ok");
  tap("Linked/Exchange");
  // The exchange is done although its answer is lost, and the player must still see the ordinary
  // result.
  network.loseNext();
  answer("315ポイント", "badges/question");
  answer("交換申請を出しました", "badges/done");
  EXPECT_FALSE(onPage(MENUTYPE::BADGEEXCHANGE).child("Linked/Exchange").get<Button>().interactable);
  shot("badges/linked");
  tap("History");
  answer("・・・315個", "badges/history");
  expectServerAgrees();
  // Comes after expectServerAgrees, because from here on the game and the server differ. 299 is
  // refused here, while 300 is accepted in FailuresOfTheExchangeLeaveItWithWhatIsTrue.
  PreparedWorld(server).item("7", 299);
  EXPECT_FALSE(ask<TPointExchange>(0).success) << "one too few";

  using enum TPointData::TPointExchangeProcess;
  // The times add up: the states are checked 1, 3601, 90001 and 435601 seconds after the last
  // steps. The same single exchange moves through all four.
  for (const auto& [seconds, state] :
       {std::pair{1, requested}, {3600, registored}, {86400, processed}, {4 * 86400, completed}}) {
    letPass(seconds);
    const auto link = ask<TPointRelation>();
    EXPECT_EQ(link.exchangelog.value().at(0).process, state);
    EXPECT_EQ(link.summary.at(state), 1);
  }
  player.pressBack();
  tap("Buttons/Exchange");
  EXPECT_FALSE(onPage(MENUTYPE::BADGEEXCHANGE).child("Linked/Exchange").get<Button>().interactable);
  player.pressBack();
  EXPECT_FALSE(
      onPage(MENUTYPE::CAMPAIGNDETAIL).findChild("Center/EventPageBadge(Clone)/Buttons/Link")->active());
  player.pressBack();
  atHome();
}

TEST_F(CouponTest, TheLinkOfAWebPageKeepsItsCampaign) {
  goHome();
  // Opens the exchange with campaign 3 and no campaign page behind it. Going back must still lead
  // to that campaign.
  CreateView::openMenu(MENUTYPE::BADGEEXCHANGE, 3);
  onPage(MENUTYPE::BADGEEXCHANGE);
  player.pressBack();
  EXPECT_TRUE(onPage(MENUTYPE::CAMPAIGNDETAIL).findChild("Center/EventPageBadge(Clone)"));
}

TEST_F(CouponTest, FailuresOfTheExchangeLeaveItWithWhatIsTrue) {
  PreparedWorld(server).item("7", 300).sql("INSERT INTO loyalty_links VALUES(?1)");
  goHome();
  // The account is linked, but the page can't find out and shows itself as unlinked, with a
  // notice. After mend, the tap on Link is enough to discover the truth.
  spoil("loyalty_links");
  openPage(MENUTYPE::BADGEEXCHANGE);
  EXPECT_TRUE(shows("確認できませんでした"));
  mend("loyalty_links");
  tap("Unlinked/Link");
  tap("Linked/Exchange");
  network.loseNext(502);  // the badges are exchanged in spite of the error
  answer("300ポイント");
  answer("通信");
  const Object& page = onPage(MENUTYPE::BADGEEXCHANGE);
  EXPECT_FALSE(page.child("Linked/Exchange").get<Button>().interactable);
  EXPECT_EQ(textOf(page, "Card/Count"), "0");
}

TEST_F(CouponTest, LinkPageTakesNoForgedOrOldTicket) {
  // Calls the link address of the given page and then asks the server whether the account is
  // linked. The page comes by value, because its last part is overwritten.
  const auto links = [this](std::string page) {
    bool back = false;
    LoadManager::download(page.replace(page.rfind('/'), 4, "/link"), [&](auto, auto) { back = true; });
    player.waitFor("the page", [&] { return back; });
    return ask<TPointRelation>().relation;
  };
  const std::string page = ask<TPointRelation>().url;
  std::string later = page;
  // Changes the character after the first dash that follows `/loyalty/`: `/loyalty/5-17` would
  // become `/loyalty/5-97`. The ticket no longer fits and must be refused.
  later.at(later.find('-', later.find("/loyalty/")) + 1) = '9';
  EXPECT_FALSE(links(later));
  // The unchanged ticket is too old after 3700 seconds, while a newly asked one works. This shows
  // that the refusals come from the ticket and not from the account.
  letPass(3700);
  EXPECT_FALSE(links(page));
  EXPECT_TRUE(links(ask<TPointRelation>().url));
}

using CouponPortalTest = PortalTest;

TEST_F(CouponPortalTest, GivesOneAndListsItInItsLobby) {
  goToPortals();
  const Orvane::GeoPos here = map().GetMapCenterCoord();
  const auto around = ask<GetPortalList2>(here.Latitude, here.Longitude, 200, 3000, false);
  const auto& all = around.portal_infos;
  const auto shop =
      std::ranges::find_if(all, [](const auto& one) { return one.theme_id == 5 || one.theme_id == 6; });
  ASSERT_NE(shop, all.end());
  // Stops 0.0004 degrees south of the portal, which is about 44 metres.
  walkTo({shop->latitude - 0.0004, shop->longitude}, 40);
  player.wait(150);
  approach(*nearPortal([&](const MapPortal& portal) { return portal.id == shop->portal_id; }));
  shot("coupons/portal");
  checkIn();
  EXPECT_EQ(game().user->userItemInfo.find("7")->value, 15);
  player.wait(10);
  shot("coupons/lobby");
  footer().setTransition(MENUTYPE::PORTALCOUPON);
  player.wait(30);
  // The player's own coupon and the one from checking in.
  EXPECT_EQ(appears("CouponListObject(Clone)").allInChildren<CouponIcon>().size(), 2u);
  EXPECT_NO_THROW(ScriptedPlayer::findText("お茶にしよう。"));
  shot("coupons/at-portal");
  UIContact::Create_Coupon();  // opens after two failures
  appears("CouponUserContact(Clone)");
  player.wait(20);
  player.pressBack();
  disappears("CouponUserContact(Clone)");
  player.pressBack();
  player.wait(20);
  inLobby();
  leaveLobby();
}

}  // namespace
