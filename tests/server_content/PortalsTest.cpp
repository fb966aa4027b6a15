/*
 * Calls the server's rules directly, without a process or a network, on a world in memory and with
 * a time that is a plain number. A test moves this time forward or back, asks a rule and looks at
 * the reply or at the tables. Before the rule runs, the server's own players get their turn, so
 * the mere passing of time can bring shares, requests and fights. Old rows are swept away when a
 * test asks for it. The rules act for the current player, who can be exchanged for a single call
 * or for the rest of a test.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>
#include <utility>

#include "server/map/Portals.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Rules.h"

namespace {

// The rules for portals on the project's own content, for one player.
class Portals : public testing::Test {
 protected:
  // The player needs a row before the first rule is asked for him. Number and world can be used
  // here, because members are set up before this body runs.
  Portals() {
    world.store.run("INSERT INTO players(id, login, created_at, last_access) VALUES(?, 'a', 0, 0)", player);
  }

  // A param that is given replaces the default as a whole and is not merged with it, so the count
  // of 200 is then gone.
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
    // Has to come before the rule, so that the reply already contains what the neighbours have
    // done up to this moment.
    meetNeighbours(call);
    return rule(call);
  }
  // Adds a second player who is a friend.
  void befriend(std::int64_t other) {
    // ?1 stands for both columns, so the login is the number itself and cannot collide with the
    // first player's.
    world.store.run("INSERT INTO players(id, login, created_at, last_access) VALUES(?1, ?1, 0, 0)", other);
    // A friendship consists of two rows, one for each direction.
    world.store.run("INSERT INTO friends(player, other, since, seen) VALUES(?1, ?2, 0, 1), (?2, ?1, 0, 1)",
                    player, other);
  }
  // The own player is put back after the call, so the following lines of a test speak for him
  // again.
  Json as(std::int64_t other, Json (*rule)(Call&), std::vector<std::string> parts = {}) {
    const std::int64_t own = std::exchange(player, other);
    Json reply = ask(rule, std::move(parts));
    player = own;
    return reply;
  }
  // Returns a portal of level 1, and gives the player what he needs there.
  std::string easyPortal() {
    // REPLACE sets the stock to 1000 and does not add to what was left.
    world.store.run("INSERT OR REPLACE INTO items(player, category, item, count) VALUES(?, 5, '5', 1000)",
                    player);
    // Takes the first portal of level 1. If there is none, the exception ends the test here
    // instead of letting it go on with an empty id.
    for (const auto& portal : Landscape::portalsAround(35.6812, 139.7671, 1000, 200))
      if (portal.level == 1) return std::to_string(portal.id);
    throw std::runtime_error("no portal for beginners");
  }
  // Type 0 is an ordinary boss and type 1 the guardian. The id is returned as text, ready to be a
  // part of the next call.
  std::string summon(const std::string& portal, int type) {
    return ask(summonBoss, {portal, std::to_string(type)})
        .at("boss_detail")
        .at("boss_info")
        .at("portal_boss_id")
        .dump();
  }
  // The player must be in the fight already. Whoever has summoned the boss is, but a helper has to
  // enter first.
  void defeat(const std::string& boss) {
    for (int i = 0; i < 2; ++i)
      ask(attackBoss, {boss}, {{"damage", INT32_MAX}, {"max_damage", 1}, {"askill_count", 0}});
  }
  // goOn() does the work piece by piece, so it is called often enough to get through all of it.
  // The time stands still meanwhile.
  void sweep() {
    for (int i = 0; i < 1000; ++i) world.sweep.goOn(world.store, now);
  }
  std::int64_t countRows(Sql query) { return world.store.number(-1, query); }
  Json friends() { return ask(listFriends, {}, {{"target_list", 7}, {"count", 50}, {"page", 1}}); }

  std::int64_t player = 100001;
  // The rules get this as their time and not the world's clock, so a test can jump by hours or
  // years.
  std::int64_t now = 1800000000;
  World world{{.state = ":memory:", .data = BUILD_DIR "/data", .clock = {}}};
};

TEST_F(Portals, EveryPointOnEarthHasANearestOneWithAnAddressAndMonsters) {
  std::set<int> regions;
  // Among these are both sides of the date line, a longitude just beyond -180, latitudes near 85
  // and the two poles.
  for (const char* place : {"35.6812,139.7671", "26.21,127.68", "0,0", "-33.9,18.4", "51.5,-0.1", "12,180",
                            "12,-180.001", "84.9,7", "-85.04,7", "90,0", "-90,179.9999"}) {
    SCOPED_TRACE(place);
    const Json area = ask(listPortals, {"@" + std::string(place) + ",0.500"});
    const Json& nearest = area.at("nearest_portal");
    regions.insert(nearest.at("city_id").get<int>());
    EXPECT_NE(nearest.at("address"), "");
    EXPECT_EQ(ask(showPortal, {nearest.at("portal_id").dump()}).at("detail").at("info"), nearest);
    // stod() stops at the comma and so gives the latitude. At the poles a nearest portal is
    // enough, and the list around it is not checked.
    if (std::abs(std::stod(place)) == 90) continue;
    EXPECT_GE(area.at("portal_infos").size(), 10u);
    EXPECT_EQ(area.at("portal_infos").at(0), nearest);
  }
  EXPECT_GE(regions.size(), 3u);
  EXPECT_GE(*regions.begin(), 1);
  EXPECT_LE(*regions.rbegin(), 5);
  EXPECT_EQ(ask(listPortals, {"@26.21,127.68,0"}).at("nearest_portal").at("prefecture"), "沖縄県");

  // Walks north-east from 35, 139 to about 35.74, 140.02 in steps of some 60 metres. That is finer
  // than the 220 metres allowed, so a gap between the portals would be noticed.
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
  // At least one neighbour must be here besides the player, who has just arrived and comes last.
  const Json visitors = ask(showPortal, {portal}).at("detail").at("checkin_users");
  ASSERT_GE(visitors.size(), 2u);
  EXPECT_EQ(visitors.back().at("user_id"), player);
  EXPECT_GT(visitors.at(0).at("contribution"), 0);

  now += 60;
  const Json asking = friends().at("requested");
  ASSERT_EQ(asking.size(), 1u);
  // One neighbour is refused and another is asked, so a minute later there must be exactly one
  // friend and no open request.
  ask(actOnFriend, {asking.at(0).at("user_id").dump(), "refuse"});
  ask(actOnFriend, {visitors.at(0).at("user_id").dump(), "request"});
  now += 60;
  EXPECT_EQ(friends().at("friends").size(), 1u);
  EXPECT_TRUE(friends().at("requested").empty()) << "who was refused does not ask again";
  EXPECT_EQ(ask(showPortal, {portal}).at("detail").at("checkin_users").at(0).at("friend_flag"), true);
  EXPECT_EQ(ask(listShares).at("portal_shares").size(), 1u);
  EXPECT_TRUE(ask(listBossFights).at("battle_bosslist").empty());

  // A moment ago there was no fight to join. After five more minutes the new friend must have
  // called for help.
  now += 300;
  const Json calls = ask(listBossFights).at("battle_bosslist");
  ASSERT_EQ(calls.size(), 1u);
  EXPECT_EQ(ask(enterBossFight, {calls.at(0).at("boss_info").at("portal_boss_id").dump()}).at("status"),
            true);

  now += 90 * 86400;  // a long absence must not pile up shares and fights
  EXPECT_LE(ask(listShares).at("portal_shares").size(), 1u);
  EXPECT_EQ(ask(listBossFights).at("battle_bosslist").size(), 1u);

  // The request gets its time before the clock is put back, so it then lies 30 days in the future.
  // The neighbour must answer it all the same, and new fights must appear although the latest ones
  // are dated later than now.
  const std::int64_t fights = countRows("SELECT count(*) FROM fights");
  world.store.run("INSERT INTO requests(player, other, time) VALUES(?, ?, ?)", player,
                  world.neighbours.back().id, now);
  now -= 30 * 86400;
  ask(listBossFights);
  EXPECT_EQ(countRows("SELECT count(*) FROM requests"), 0);
  EXPECT_GT(countRows("SELECT count(*) FROM fights"), fights) << "silent since the clock was put back";
}

TEST_F(Portals, RegularsEarnATitle) {
  const std::string portal = std::to_string(Landscape::nearestPortal(35.6812, 139.7671).id);
  // The check-ins take place after 0, 1800 and 3600 seconds, and the third brings title 1. Coming
  // back after 1799 seconds is refused, and one second later it is allowed.
  for (const int title : {0, 0, 1}) {
    ask(checkInAtPortal, {portal, "1"});
    EXPECT_EQ(ask(showPortal, {portal}).at("detail").at("standing").at("title_id"), title);
    now += 1799;
    EXPECT_THROW(ask(checkInAtPortal, {portal, "1"}), Refusal);
    now += 1;
  }
}

TEST_F(Portals, OnlyAVictoryOverTheGuardianFinishesHisStage) {
  const std::string portal = easyPortal();
  // Writes one character for each stage, x for a finished one, so that a single comparison covers
  // all five.
  const auto finished = [&] {
    std::string all;
    // The reply needs a name, because a loop over a part of a temporary would go on after the
    // temporary is destroyed.
    const Json place = ask(showPortal, {portal});
    for (const Json& stage : place.at("boss_list")) all += stage.at("finished") ? 'x' : '-';
    return all;
  };
  // One point of damage does not defeat this boss. After 1801 seconds the time for the fight is
  // over, and it must bring neither experience nor progress.
  const std::string tooStrong = summon(portal, 0);
  ask(attackBoss, {tooStrong}, {{"damage", 1}, {"max_damage", 1}, {"askill_count", 0}});
  now += 1801;
  EXPECT_EQ(ask(takeBossRewards, {tooStrong}).at("portal_access_level_exp").at("get"), 0);
  ASSERT_EQ(finished(), "-----");
  befriend(100002);
  for (int i = 0; i < 3; ++i) defeat(summon(portal, 0)), now += 60;
  // Helping in another player's fight counts as one victory over an ordinary boss.
  world.store.run(
      "INSERT INTO fights(portal, type, level, enemy, finder, max_hp, remain_hp, start_at, end_at)"
      " SELECT portal, type, level, enemy, 100002, 50, 50, ?, ? FROM fights WHERE id = 1",
      now, now + 1800);
  // Has to follow the INSERT at once, before another one changes the last id. The new fight is a
  // copy of fight 1, but belongs to the friend and has 50 points left.
  const std::string others = std::to_string(world.store.lastId());
  ask(enterBossFight, {others});
  defeat(others);
  // Three victories of his own and one as a helper finish the first three stages. The fourth stays
  // open until the guardian is defeated below.
  EXPECT_EQ(finished(), "xxx--");
  EXPECT_FALSE(ask(showPortal, {portal}).at("detail").at("info").at("occupied"));
  now += 60;
  defeat(summon(portal, 1));
  EXPECT_EQ(finished(), "xxxx-");
  EXPECT_TRUE(ask(showPortal, {portal}).at("detail").at("info").at("occupied"));
}

// A game may never have heard that its player was let in. So he pays for coming back only when he has struck or
// fallen.
TEST_F(Portals, ABossFightCostsNothingUntilThePlayerHasFought) {
  const std::string portal = easyPortal();
  const std::int64_t finder = player, helper = 100002;
  befriend(helper);
  const std::string boss = summon(portal, 0);
  // Makes the fight known to the helper, whose cases come last.
  ask(callForHelp, {boss}, {{"help_call_type", 0}});
  const Json blow = {{"damage", 1}, {"max_damage", 1}, {"askill_count", 0}}, lost = {{"won", false}};
  // The cases must keep their order, since each one finds the fight as the payment before it has
  // left it. For the finder coming back is free until he strikes, then it costs 100, 200 and 300
  // as he pays again and again. The helper has a count of his own: he starts at 0 and pays 100
  // after his first fall.
  const struct {
    std::int64_t player;
    const char* before;
    Json (*deed)(Call&);
    Json param;
    int price;
  } cases[] = {{finder, "the reply to his summons was lost", showBossFight, {{"last_log_seq", 0}}, 0},
               {finder, "the reply to his entry was lost", showBossFight, {{"last_log_seq", 0}}, 0},
               {finder, "he fled without a blow", leaveBossFight, {}, 0},
               {finder, "he struck", attackBoss, blow, 100},
               {finder, "he has paid and fled", leaveBossFight, {}, 200},
               {finder, "he fell", finishBossFight, lost, 300},
               {helper, "he was called", listBossFights, {}, 0},
               {helper, "the reply to his entry was lost", listBossFights, {}, 0},
               {helper, "he fell without a blow", finishBossFight, lost, 100}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.before);
    player = one.player;
    ask(one.deed, {boss}, one.param);
    // He has just enough, and the list, the portal's page and the fight agree about the price.
    world.store.run("UPDATE players SET money = ? WHERE id = ?", one.price, player);
    const Json listed = ask(listBossFights).at("battle_bosslist").at(0).at("boss_stat");
    // The cost in the list matters only to someone who has been in the fight; for others it is
    // taken as 0.
    EXPECT_EQ(listed.at("is_helped") ? listed.at("retry_cost").get<int>() : 0, one.price);
    EXPECT_EQ(ask(showPortal, {portal}).at("retry_cost"), one.price);
    const Json entered = ask(enterBossFight, {boss}).at("boss_detail").at("boss_stat");
    EXPECT_EQ(entered.at("challenged_count") > 1, one.price > 0) << "whether the game offers a retry";
    // He pays in the free cases too, where nothing may be taken. As his money was set to exactly
    // the price, 0 must be left each time.
    ask(payForRetry, {boss});
    EXPECT_EQ(world.store.number(-1, "SELECT money FROM players WHERE id = ?", player), 0);
  }
}

TEST_F(Portals, TheSweepTakesOldFightsAndNothingThatWasEarned) {
  const std::string portal = easyPortal();
  // Four visits are one more than a first title takes, so there is a standing that the sweep could
  // damage.
  for (int i = 0; i < 4; ++i) ask(checkInAtPortal, {portal, "1"}), now += 1800;
  for (const int type : {0, 0, 0, 1}) defeat(summon(portal, type)), now += 60;
  const auto earned = [&] {
    const Json place = ask(showPortal, {portal});
    return Json{place.at("boss_list"), place.at("detail").at("info"), place.at("detail").at("standing")};
  };
  // Two days after the fights a sweep must still leave them in the list. The next one comes after
  // ten days and must delete them together with their logs.
  now += 2 * 86400;
  sweep();
  EXPECT_EQ(ask(listBossFights).at("finish_bosslist").size(), 4u) << "they are listed for three days";
  now += 8 * 86400;
  // Read at the same time as the comparison below, so that a difference can come from the sweep
  // alone. What was earned must not be counted from the fights, as these are gone by then.
  const Json before = earned();
  EXPECT_GT(before.at(2).at("title_id"), 0);
  sweep();
  EXPECT_EQ(countRows("SELECT count(*) FROM fights WHERE finished_at > 0"), 0);
  EXPECT_EQ(countRows("SELECT count(*) FROM fight_logs"), 0);
  EXPECT_EQ(before, earned());
}

TEST_F(Portals, TheSweepTakesNothingBecauseOfAClockThatIsSoonPutBack) {
  const auto presents = [&] { return countRows("SELECT count(*) FROM presents"); };
  const auto give = [&] {
    world.store.run(
        "INSERT INTO presents(player, category, item, count, message, presented_at, expire_at)"
        " VALUES(?, 1, '1', 1, '', ?, ?)",
        player, now, now + 90 * day);
  };
  give();
  sweep();
  // This is far beyond the 90 days of the present. A sweep that meets such a time for the first
  // time must not delete by it, and neither must the next one, a minute earlier.
  now += 1000 * day;
  sweep();
  EXPECT_EQ(presents(), 1);
  now -= 60;
  sweep();
  EXPECT_EQ(presents(), 1) << "the minutes were put right before the year";
  // A new sweep remembers no earlier time and has to be careful again. It spares the present at
  // its first look, an hour later, and takes it a day after that.
  world.sweep = {};  // the server is started anew
  now += 3600;
  sweep();
  EXPECT_EQ(presents(), 1);
  now += day;
  sweep();
  EXPECT_EQ(presents(), 0);

  // Counted from the start of the test, the clock goes back from about day 1001 to day 501. The
  // new present expires on day 591 and must be gone on day 602, long before day 1001 comes round
  // again.
  now -= 500 * day;
  give();
  now += 100 * day;
  sweep();
  now += day;
  sweep();
  EXPECT_EQ(presents(), 0) << "it waits until the clock has caught up";
}

TEST_F(Portals, TheServersOwnPlayersNeverLosePointsInTheRanking) {
  const std::string portal = easyPortal();
  std::map<std::int64_t, int> points;
  // Eight days are sure to include the change from one week to the next.
  for (int i = 0; i < 8; ++i, now += day) {
    const Json place = ask(showPortal, {portal});
    for (const Json& visitor : place.at("detail").at("checkin_users")) {
      const int has = visitor.at("contribution");
      // exchange() stores the new points and returns the old ones, which are 0 for a visitor who
      // is seen for the first time.
      EXPECT_GE(has, std::exchange(points[visitor.at("user_id")], has)) << "on day " << i;
    }
  }
  // Without visitors the loops above would check nothing and the test would pass.
  EXPECT_FALSE(points.empty());
}

TEST_F(Portals, HonoursAreEarnedInAWeekAndEndWithIt) {
  const std::string portal = easyPortal();
  const auto title = [&] {
    return ask(showPortal, {portal}).at("detail").at("standing").at("title_id").get<int>();
  };
  now = 1800230400;  // a Monday in Japan, just after midnight
  int best = 0;
  // Makes 48 check-ins, one every three hours for six days, so they all fall into the same week.
  for (; now < 1800230400 + 6 * 86400; now += 3 * 3600) {
    ask(checkInAtPortal, {portal, "1"});
    best = std::max(best, title());
  }
  EXPECT_GT(best, 22) << "a guardian's check-ins count several times";
  EXPECT_EQ(title(), best);
  // One week after the start the titles above 20 have to be gone, while one of the lower ones
  // remains.
  now = 1800230400 + 7 * 86400;
  EXPECT_GT(title(), 0);
  EXPECT_LE(title(), 20);
}

TEST_F(Portals, ASharedPortalCanBeEnteredOnceADayForAMonthHoweverOftenItIsShown) {
  befriend(100002);
  befriend(100003);
  const std::string portal = easyPortal();
  const auto shares = [&] { return ask(listShares).at("portal_shares"); };
  const auto history = [&] { return ask(listVisits, {"1"}).at("portal_visitedes"); };
  // A friend's check-in is what brings the portal into the player's list of shares.
  const auto showIt = [&](std::int64_t by) { as(by, checkInAtPortal, {portal, "1"}); };
  showIt(100002);
  ASSERT_EQ(shares().size(), 1u);
  const std::string share = shares().at(0).at("info").at("share_id").dump();
  // With 2 the first part is the id of a share, with 1 that of a portal.
  ask(checkInAtPortal, {share, "2"});
  now += 3600;
  // The second friend's visit puts his name on the one entry. It must not open the portal again,
  // or a player with many friends could enter as often as they come by.
  showIt(100003);
  ASSERT_EQ(shares().size(), 1u);
  EXPECT_EQ(shares().at(0).at("profil").at("user_id"), 100003);
  EXPECT_THROW(ask(checkInAtPortal, {share, "2"}), Refusal) << "he was there an hour ago";
  EXPECT_EQ(history().size(), 1u);

  // The share still works 29 days and an hour after the first visit. Two days later it does not,
  // although it was used in between, so a visit does not start the month anew.
  now += 29 * 86400;
  sweep();
  ask(checkInAtPortal, {history().at(0).at("info").at("share_id").dump(), "2"});
  now += 2 * 86400;
  EXPECT_TRUE(history().empty());
  EXPECT_THROW(ask(checkInAtPortal, {share, "2"}), Refusal);
  sweep();
  EXPECT_EQ(countRows("SELECT count(*) FROM shares WHERE visited_at > 0"), 0);
}

TEST_F(Portals, ABossTeachesMoreWhereThePortalIsStronger) {
  easyPortal();  // for the crystals
  // With this access level he can summon bosses at portals of levels 1 to 3. The loop takes the
  // first portal of each level.
  world.store.run("UPDATE players SET portal_access_level = 3 WHERE id = ?", player);
  std::map<int, int> learnt;
  for (const auto& portal : Landscape::portalsAround(35.6812, 139.7671, 1000, 200)) {
    if (portal.level > 3 || learnt.contains(portal.level)) continue;
    const std::string boss = summon(std::to_string(portal.id), 0);
    defeat(boss);
    learnt[portal.level] = ask(takeBossRewards, {boss}).at("portal_access_level_exp").at("get");
  }
  EXPECT_EQ(learnt, (std::map<int, int>{{1, 10}, {2, 20}, {3, 30}}));
}

// Each rise of the access level promises the bosses of the next portals.
TEST_F(Portals, TheStrongestPortalsAskForTheHighestAccessLevel) {
  int strongest = 0;
  // Searches with larger limits than the other tests, so that the rare strongest portals are among
  // those found.
  for (const auto& portal : Landscape::portalsAround(35.6812, 139.7671, 5000, 1000))
    strongest = std::max(strongest, portal.level);
  EXPECT_EQ(strongest, std::ssize(world.masters.table("portal_access_level")));
}

// The table once had 99 levels.
TEST_F(Portals, WhoIsAboveTheHighestAccessLevelKeepsHisLevel) {
  const std::string portal = easyPortal();
  world.store.run("UPDATE players SET portal_access_level = 12, portal_access_level_exp = 300 WHERE id = ?",
                  player);
  // Level 12 lies beyond the end of the table, so it has no row there. It must neither be cut down
  // to the last level nor gain points.
  const Json level = ask(checkInAtPortal, {portal, "1"}).at("portal_access_level");
  EXPECT_EQ(level, (Json{{"get", 0}, {"before", 12}, {"after", 12}}));
}

TEST_F(Portals, GeneratorsHavePrizesOfTheirOwn) {
  std::set<std::string> prizes;
  for (const auto& portal : Landscape::portalsAround(35.6812, 139.7671, 1000, 200)) {
    if (portal.level == 1) continue;
    // The lists are kept as text, so equal ones count once, and at least two different ones must
    // turn up.
    const Json list = ask(showGenerator, {std::to_string(portal.id)}).at("itemlist");
    prizes.insert(list.dump());
    // Category 100 and the id of a species must go together; one without the other is an error.
    for (const Json& prize : list)
      EXPECT_EQ(world.growth.isSpecies(prize.at("item_id")), prize.at("item_category") == 100) << prize;
  }
  EXPECT_GT(prizes.size(), 1u);
}

TEST_F(Portals, NobodyEmptiesOrFillsAnothersBox) {
  befriend(100002);
  // This stock has to last for the ten times ten draws of the test.
  world.store.run("INSERT INTO items(player, category, item, count) VALUES(?, 11, '203', 100)", player);
  const Json drawn = ask(drawGacha, {"4001"}, {{"play_count", 10}}).at("gacha_box_info");
  EXPECT_EQ(drawn.at("remain_num").get<int>() + 10, drawn.at("num"));
  const auto others = [&] { return as(100002, showGacha, {"4001"}).at("gacha_info").at("remain_num"); };
  EXPECT_EQ(others(), drawn.at("num"));
  // The friend has now taken 5 pieces of prize 9. The player's next 90 draws make 100 with the
  // first ten, after which his box is full again, while the friend's must still lack 5.
  world.store.run("INSERT INTO box_prizes(player, gacha, prize, taken) VALUES(100002, '4001', 9, 5)");
  for (int i = 0; i < 9; ++i) ask(drawGacha, {"4001"}, {{"play_count", 10}});
  EXPECT_EQ(ask(showGacha, {"4001"}).at("gacha_info").at("remain_num"), drawn.at("num")) << "full again";
  EXPECT_EQ(others().get<int>() + 5, drawn.at("num"));
}

// A world may have tens of thousands of players, and every call makes all others wait.
TEST_F(Portals, NoCallReadsAWholeTable) {
  befriend(100002);
  const std::string portal = easyPortal();
  const std::string area = "@35.6812,139.7671,0.500";
  ask(checkInAtPortal, {portal, "1"});
  const std::string boss = summon(portal, 0);
  ask(callForHelp, {boss}, {{"help_call_type", 0}});
  defeat(boss);
  ask(takeBossRewards, {"0"});
  // Gives the neighbours time for shares and calls for help, so that the queries behind these run
  // too.
  now += 400;
  for (const auto& [rule, part] :
       std::initializer_list<std::pair<Json (*)(Call&), std::string>>{{listPortals, area},
                                                                      {listPortalStats, area},
                                                                      {showPortal, portal},
                                                                      {listShares, ""},
                                                                      {listVisits, "0"},
                                                                      {listVisits, "1"},
                                                                      {listBossFights, ""},
                                                                      {showGacha, "4001"},
                                                                      {listDraws, ""},
                                                                      {loadUser, ""},
                                                                      {loadCurrency, ""}})
    ask(rule, {part});
  friends();
  sweep();
  // SQLite writes SCAN for a step that goes through a table from end to end and SEARCH for one
  // that finds its rows by a key or an index. A scan of a constant row or of VALUES touches no
  // stored table, and one with a LIMIT can stop early, so these are let through.
  for (const std::string& plan : world.store.plans()) {
    const bool isWhole = plan.starts_with("SCAN ") && plan.find(" CONSTANT ROW") == std::string::npos &&
                         plan.find("-ROW VALUES ") == std::string::npos &&
                         plan.find(" LIMIT ") == std::string::npos;
    EXPECT_FALSE(isWhole) << plan;
  }
}

}  // namespace
