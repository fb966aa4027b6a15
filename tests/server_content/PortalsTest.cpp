#include <gtest/gtest.h>

#include <set>

#include "server/map/Portals.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Rules.h"

namespace {

// The rules of portals on the project's own content, for one player.
class Portals : public testing::Test {
 protected:
  Portals() {
    world.store.run("INSERT INTO players(id, login, created_at, last_access) VALUES(?, 'a', 0, 0)", player);
  }

  Json ask(Json (*rule)(Call&), std::vector<std::string> parts = {}, Json param = {{"count", 200}}) {
    Call call{.world = world,
              .store = world.store,
              .now = now,
              .player = player,
              .identity = "",
              .origin = "",
              .parts = std::move(parts),
              .param = std::move(param),
              .changes = {}};
    meetNeighbours(call);
    return rule(call);
  }
  Json friends() { return ask(listFriends, {}, {{"target_list", 7}, {"count", 50}, {"page", 1}}); }

  static constexpr std::int64_t player = 100001;
  std::int64_t now = 1800000000;
  World world{{.state = ":memory:", .data = BUILD_DIR "/data", .clock = {}}};
};

TEST_F(Portals, EveryPointOnEarthHasANearestOneWithAnAddressAndMonsters) {
  std::set<int> regions;
  for (const char* place : {"35.6812,139.7671", "26.21,127.68", "0,0", "-33.9,18.4", "51.5,-0.1", "12,180",
                            "12,-180.001", "84.9,7", "-85.04,7", "90,0", "-90,179.9999"}) {
    SCOPED_TRACE(place);
    const Json area = ask(listPortals, {"@" + std::string(place) + ",0.500"});
    const Json& nearest = area.at("nearest_portal");
    regions.insert(nearest.at("city_id").get<int>());
    EXPECT_NE(nearest.at("address"), "");
    EXPECT_EQ(ask(showPortal, {nearest.at("portal_id").dump()}).at("detail").at("info"), nearest);
    if (std::abs(std::stod(place)) == 90) continue;
    EXPECT_GE(area.at("portal_infos").size(), 10u);
    EXPECT_EQ(area.at("portal_infos").at(0), nearest);
  }
  EXPECT_GE(regions.size(), 3u);
  EXPECT_GE(*regions.begin(), 1);
  EXPECT_LE(*regions.rbegin(), 5);
  EXPECT_EQ(ask(listPortals, {"@26.21,127.68,0"}).at("nearest_portal").at("prefecture"), "沖縄県");

  for (double step = 0; step < 2000; ++step) {
    const double latitude = 35 + step * 0.00037, longitude = 139 + step * 0.00051;
    ASSERT_LT(Landscape::metresBetween(latitude, longitude, Landscape::nearestPortal(latitude, longitude)),
              220);
  }
}

TEST_F(Portals, NeighboursNoticeAPlayerAtAPortalAndBecomeFriends) {
  EXPECT_TRUE(friends().at("requested").empty());
  const std::string portal = std::to_string(Landscape::nearestPortal(35.6812, 139.7671).id);
  ask(checkInAtPortal, {portal, "1"});
  const Json visitors = ask(showPortal, {portal}).at("detail").at("checkin_users");
  ASSERT_GE(visitors.size(), 2u);
  EXPECT_EQ(visitors.back().at("user_id"), player);
  EXPECT_GT(visitors.at(0).at("contribution"), 0);

  now += 60;
  const Json asking = friends().at("requested");
  ASSERT_EQ(asking.size(), 1u);
  ask(actOnFriend, {asking.at(0).at("user_id").dump(), "refuse"});
  ask(actOnFriend, {visitors.at(0).at("user_id").dump(), "request"});
  now += 60;
  EXPECT_EQ(friends().at("friends").size(), 1u);
  EXPECT_TRUE(friends().at("requested").empty()) << "who was refused does not ask again";
  EXPECT_EQ(ask(showPortal, {portal}).at("detail").at("checkin_users").at(0).at("friend_flag"), true);
  EXPECT_EQ(ask(listShares).at("portal_shares").size(), 1u);
  EXPECT_TRUE(ask(listBossFights).at("battle_bosslist").empty());

  now += 300;
  const Json calls = ask(listBossFights).at("battle_bosslist");
  ASSERT_EQ(calls.size(), 1u);
  EXPECT_EQ(ask(enterBossFight, {calls.at(0).at("boss_info").at("portal_boss_id").dump()}).at("status"),
            true);

  now += 90 * 86400;  // a long absence piles nothing up
  EXPECT_LE(ask(listShares).at("portal_shares").size(), 1u);
  EXPECT_EQ(ask(listBossFights).at("battle_bosslist").size(), 1u);
}

TEST_F(Portals, RegularsEarnATitle) {
  const std::string portal = std::to_string(Landscape::nearestPortal(35.6812, 139.7671).id);
  for (const int title : {0, 0, 1}) {
    ask(checkInAtPortal, {portal, "1"});
    EXPECT_EQ(ask(showPortal, {portal}).at("detail").at("standing").at("title_id"), title);
    now += 1799;
    EXPECT_THROW(ask(checkInAtPortal, {portal, "1"}), Refusal);
    now += 1;
  }
}

}  // namespace
