// A server that hangs, fails or sends nonsense: the map must go on, or say what is missing.
#include "engine/platform/HttpCurl.h"
#include "game/core/LoadManager.h"
#include "game/map/OSMStaticMapLoader.h"
#include "game/net/http/OrvHttpManager.h"
#include "tests/PortalTest.h"
#include "tests/game_map/Notice.h"

namespace {
using namespace Orvane;

// Sits between the game and its server and disturbs the calls.
struct Meddler final : Http {
  explicit Meddler(const std::string& trust) : real(trust) {}
  void send(HttpRequest request, Done done) override {
    if (!unanswered.empty() && request.url.find(unanswered) != std::string::npos) return;
    const bool isList = request.url.find(",0.500?") != std::string::npos;
    if (isList && failingLists-- > 0) return done({.status = 500});
    std::erase_if(request.headers, [](const auto& header) { return header.first == "Accept-Encoding"; });
    real.send(std::move(request), [done, strange = strangeThemes](HttpReply reply) {
      const std::string theme = "\"theme_id\":";
      for (std::size_t at = 0; strange && (at = reply.body.find(theme, at)) != reply.body.npos;)
        reply.body.insert(at += theme.size(), "77");
      done(std::move(reply));
    });
  }

  HttpCurl real;
  std::string unanswered;  // calls whose address contains this text get no reply
  int failingLists = 0;
  bool strangeThemes = false;
};

class BadServer : public PortalTest {
 protected:
  BadServer() {
    Net::OrvHttpManager::start(meddler, Net::OrvHttpManager::dispatcher());
    beKnown({"FstMyPage", "FstMap", "FstFakePortalAppear", "FstPortalIcon"});
    game().state.isInformation = true;
  }
  static void tilesHang() {
    LoadManager::setDownload([](const std::string&, const auto&) {});
  }
  // Starts the map and returns the seconds until `over` is true.
  double start(const std::function<bool()>& over) {
    const double begun = world().realTime();
    enter("MainGame");
    player.wait(2);
    player.waitFor("the end of the start", over, 30 * 90);
    return world().realTime() - begun;
  }
  static bool lives() { return game().state.isMap(); }

  Meddler meddler{server.trust()};
};

TEST_F(BadServer, WithoutThePlayersDataTheWayLeadsHome) {
  meddler.unanswered = "/users?";
  EXPECT_LT(start([] { return game().state.isDialog; }), 31);
  player.wait(15);
  ScriptedPlayer::findText("ユーザー情報の取得に失敗しました");
  meddler.unanswered.clear();
  player.tapPath("UIButtonOK");
  arriveAt("MyPage");
  atHome();
}

TEST_F(BadServer, WithoutALineTheDialogIsNotCovered) {
  server.kill();
  const auto noticed = [] { return world().find("Connecting(Clone)/Notice") != nullptr; };
  start(noticed);
  player.waitFor(
      "the dialog", [] { return game().state.isDialog; }, 31 * 30);
  player.wait(15);
  EXPECT_FALSE(noticed()) << "the notice lies over the dialog's button";
  server.start();
}

TEST_F(BadServer, TheMapStartsWithoutTilesAndPortals) {
  meddler.unanswered = "/portals/";
  tilesHang();
  EXPECT_LT(start(lives), 72);
  EXPECT_TRUE(noticeShows());
  player.tapPath("Bar/Home");
  arriveAt("MyPage");
}

TEST_F(BadServer, TilesThatHangInTheMiddleOfAWalkAreMissedAtOnce) {
  start(lives);
  tilesHang();
  walker().walkTo(moved(walker().place(), 0, 700));
  player.waitFor("the notice", noticeShows, 30 * 30);
  player.waitFor(
      "the map to catch up",
      [] {
        return map().GetMapCenterCoord().distance({walker().place().latitude, walker().place().longitude}) <
               3;
      },
      30 * 150);
}

TEST_F(BadServer, MissingTilesAreAskedForMoreAndMoreRarelyButNotOnAWalk) {
  int asked = 0;
  LoadManager::setDownload([&asked](const std::string&, const auto& done) { ++asked, done("", "no line"); });
  start(lives);
  const auto askedIn = [&](int seconds) {
    const int before = asked;
    player.wait(30 * seconds);
    return asked - before;
  };
  askedIn(120);
  EXPECT_LE(askedIn(60), 16);
  walker().walkTo(moved(walker().place(), 0, 200));
  EXPECT_GT(askedIn(60), 32);
}

TEST_F(BadServer, AFirstListThatFailsIsAskedForAgain) {
  meddler.failingLists = 5;  // fails longer than the start screen waits
  EXPECT_LT(start(lives), 12);
  EXPECT_TRUE(actors("Portal").empty());
  actor("Portal", 30 * 7);
  actor("Monster", 30 * 7);
}

TEST_F(BadServer, PortalsOfUnknownThemesArePlainOnes) {
  meddler.strangeThemes = true;
  goToPortals();
  const auto portal = nearPortal();
  EXPECT_EQ(portal->objid, 0);
  approach(*portal);
  shot("map/unknown_theme");
  checkIn();
  shot("map/unknown_theme_lobby");
  leaveLobby();
}

}  // namespace
