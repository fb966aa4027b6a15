// A battle interrupts what the map has begun, and the map must continue with it afterwards.
#include "game/core/LoadManager.h"
#include "game/device/WebRequest.h"
#include "game/map/MapProductions.h"
#include "game/ui/banner/MapBannerLink.h"
#include "tests/BattleTest.h"
#include "tests/MapTest.h"
#include "tests/PreparedWorld.h"

namespace {
using namespace Orvane;

class Interrupted : public Battling<MapTest> {
 protected:
  // Delays downloads whose address contains this text.
  void holdBack(const std::string& part) {
    // A matching download is kept as a closure until release() sends it. The hook stays in place
    // afterwards, so later matches wait for the next release().
    LoadManager::setDownload([this, part](const std::string& url, auto done) {
      const auto fetch = [url, done] {
        WebRequest::send({.url = url, .timeout = 30000, .isFile = true},
                         [done](const HttpReply& reply) { done(reply.body, ""); });
      };
      if (url.find(part) == std::string::npos) return fetch();
      held_.push_back(fetch);
    });
  }
  void release() {
    // held_ is emptied first: a fetch that leads to another held download then adds to a fresh
    // list, not to the one being walked.
    for (const auto& fetch : std::exchange(held_, {})) fetch();
  }
  void fight() {
    meet();
    fightRuns();
    // Released here so that the answers come in the midst of the battle; the 30 frames leave them
    // time for it.
    release();
    player.wait(30);
    win();
    leaveResult();
    onMap();
  }

 private:
  std::vector<std::function<void()>> held_;
};

TEST_F(Interrupted, APictureOfTheMapThatIsOnItsWayComes) {
  goToMap();
  holdBack("");
  const GeoPoint there = moved(walker().place(), 0, 60);
  walker().walkTo(there);
  // The held download keeps this flag set, so the battle begins in mid-load.
  player.waitFor("a new picture", [] { return map().bMapImageReceiveBusy; });
  fight();
  player.waitFor("the map to follow", [there] {
    return map().GetMapCenterCoord().distance({there.latitude, there.longitude}) < 3;
  });
  EXPECT_FALSE(map().bMapImageReceiveBusy);
}

TEST_F(Interrupted, BannersThatAreOnTheirWayCome) {
  // Must come before goToMap(), or banners could arrive before the battle.
  holdBack("banner/");
  goToMap();
  fight();
  const int first = game().mapBannerLink->index();
  player.waitFor(
      "the next banner", [first] { return game().mapBannerLink->index() != first; }, 30 * 15);
}

TEST_F(Interrupted, NestAndRareMonsterStillComeOnlyOnce) {
  PreparedWorld(server).level(3);
  // Steps 4 and 3 are what the finished introductions leave behind, as VisitTest shows.
  game().user->setUserStep("FstRare", 4);
  game().user->setUserStep("FstNest", 3);
  goToMap();
  // The rare monster is announced first; each battle starts soon after an announcement has
  // appeared.
  for (const char* announcement : {"SpanwEventRare(Clone)", "SpanwEventNest(Clone)"}) {
    appears(announcement);
    player.wait(10);
    fight();
  }
  player.wait(30 * 15);
  onMap();
  EXPECT_EQ(actors("Nest").size(), 1u);
  EXPECT_EQ(std::ranges::count_if(actors("Monster"), [](auto* one) { return one->enemy()->isRare; }), 1);
}

}  // namespace
