/*
 * These tests play a client's side against a running server: they set the server's clock, send
 * requests as a player, and check the answers and error numbers. Where no request can bring about
 * a state quickly, they write it into the database with SQL and go on through the API. Each test
 * starts its own program and newcomer, and then builds on one state step by step, so the order of
 * its calls matters. They cover what a player gains outside of fights: login bonuses, presents,
 * rewards for steps, and coupons.
 */
#include <gtest/gtest.h>

#include "tests/Calendar.h"
#include "tests/server_api/Program.h"

namespace {

// In seconds, the unit of the server's clock and of the time columns that the tests write.
constexpr std::int64_t day = 86400;

// Turns the list into a map from id to count, so that a comparison does not depend on the order of
// the list and also fails when a bonus is there that should not be. The ids are numbers, and
// dump() makes text of them: 1 becomes the key "1".
Json countsOf(const Json& bonuses) {
  Json counts = Json::object();
  for (const Json& bonus : bonuses) counts[bonus.at("loginbonus_id").dump()] = bonus.at("bonus_count");
  return counts;
}

}  // namespace

TEST(Gains, LoginBonusComesOnceADayAndEachKindInItsOwnWay) {
  Program program;
  program.setTime(newYear - 10);
  Game game = Game::newcomer(program);
  // Asking is what collects the bonus, so this changes the state: the second call on the same day
  // finds nothing. A further call for debugging would change what the next one gets.
  const auto next = [&] { return countsOf(game.ask("GET", "bonus/login").at("LoginBonus")); };
  EXPECT_EQ(Json({{"1", 1}, {"2", 1}}), next());
  EXPECT_EQ(Json::object(), next());
  program.setTime(newYear);  // ten seconds later it is another day, and the new year's bonus begins
  EXPECT_EQ(Json({{"1", 2}, {"2", 2}, {"3", 1}}), next());
  // Over for newcomers and for the new year; the usual bonus starts again.
  program.setTime(newYear + 8 * day);
  EXPECT_EQ(Json({{"1", 1}}), next());
}

TEST(Gains, PresentsAreReceivedOnceAndWhatDoesNotFitStays) {
  Program program;
  program.setTime(newYear);
  Game game = Game::newcomer(program);
  game.ask("GET", "bonus/login");
  program.setTime(newYear + day);
  game.ask("GET", "bonus/login");
  // Twice 1000 coins, three times 60 drops (the player can hold 99), and a monster.
  const Json call = game.call("GET", "presents/30/1");
  // Two coins, three drops and one monster are six presents. The notice comes as text, not as a
  // number.
  EXPECT_EQ("6", call.at("AdditionalInfo").at("NOTICE_NEW_PRESENT_EXISTS"));
  const Json waiting = call.at("ApiResponse").at("presents");
  ASSERT_EQ(6u, waiting.size());
  program.setTime(newYear + 60 * day);  // they wait for three months
  game.login();

  Game other = Game::newcomer(program);
  // The id is real but belongs to the first player, and a present can only be taken by its owner.
  // Here present_id is 0 and the list names what is wanted.
  EXPECT_EQ(7501, other.status("POST", "presents/receive",
                               {{"present_id", 0}, {"present_ids", {waiting.at(0).at("present_id")}}}));

  // Without a body the call takes whatever fits. Both coins, the monster and the first 60 drops
  // fit, which makes four. Another 60 drops would make 120, above the 99 that the player can hold,
  // so the two other stacks fail as a whole and are not split.
  const Json got = game.ask("POST", "presents/receive");
  EXPECT_EQ(4, got.at("received_counts"));
  EXPECT_EQ(2, got.at("failed_counts"));
  const Json& updated = got.at("updated_info");
  // A newcomer has 3000 coins, and two presents bring 1000 each.
  EXPECT_EQ(5000, updated.at("updated_userdata").at("money"));
  EXPECT_EQ(60, updated.at("updated_items").at(0).at("value"));
  ASSERT_EQ(1u, updated.at("updated_monsters").size());
  EXPECT_EQ("10102", updated.at("updated_monsters").at(0).at("monster_type"));
  EXPECT_EQ(true, got.at("received_monsters").at(0).at("is_new"));

  // Two presents are still in the box, but neither fits, so nothing is received and the call fails
  // with 7502. Naming one that was already received is a different error, 7503.
  EXPECT_EQ(7502, game.status("POST", "presents/receive"));
  EXPECT_EQ(7503, game.status("POST", "presents/receive",
                              {{"present_id", got.at("received_presents").at(0).at("present_id")},
                               {"present_ids", nullptr}}));
  EXPECT_EQ(2, game.ask("GET", "presents/30/1").at("total_presents"));
  // The total counts all received presents, although the path asks for the second page of two.
  EXPECT_EQ(4, game.ask("GET", "presents/received/2/2").at("total_presents"));
  EXPECT_EQ(5000, game.ask("GET", "currency").at("money"));

  // The oldest present comes first when the player has room for it alone.
  program.change("UPDATE presents SET received_at = NULL WHERE id = (SELECT min(id) FROM presents)");
  const Json first = game.ask("GET", "presents/1/1").at("presents").at(0);
  // The first list had the newest present at the front, so the oldest was the last of the six, at
  // index 5. Ahead of the two newer ones it comes only because they have no room.
  EXPECT_EQ(waiting.at(5).at("present_id"), first.at("present_id"));
  EXPECT_EQ(1, game.ask("POST", "presents/receive").at("received_counts"));

  // Two presents are left, and now there is room. One of them runs out before the player taps.
  program.change(
      "DELETE FROM items; UPDATE presents SET expire_at = 1 WHERE id = (SELECT max(id) FROM presents"
      " WHERE received_at IS NULL)");
  Json both = Json::array();
  for (const Json& present : waiting) both.push_back(present.at("present_id"));
  // The list names all six presents. The four that were received earlier are passed over and
  // appear in none of the three counts.
  const Json late = game.ask("POST", "presents/receive", {{"present_id", 0}, {"present_ids", both}});
  EXPECT_EQ(1, late.at("received_counts"));
  EXPECT_EQ(1, late.at("expired_counts"));
  EXPECT_EQ(0, late.at("failed_counts")) << "nothing is left in the box";
  EXPECT_EQ(7502, game.status("POST", "presents/receive", {{"present_id", 0}, {"present_ids", both}}));

  // The daily sweep, which goes on with each call, leaves what has just run out: a list may still show it.
  const std::int64_t later = newYear + 63 * day;
  program.setTime(later);
  // All six are open again but ran out a minute ago. The calls below give the sweep time to work,
  // and the answer must still be 7502, not the 7501 for an id that is not the player's.
  program.change("UPDATE presents SET received_at = NULL, expire_at = " + std::to_string(later - 60));
  for (int i = 0; i < 12; ++i) game.ask("GET", "badge");
  EXPECT_EQ(7502, game.status("POST", "presents/receive", {{"present_id", 0}, {"present_ids", both}}));
}

TEST(Gains, WhatHasLeftTheTablesClosesNoList) {
  Program program;
  Game game = Game::newcomer(program);
  // SQLite names the columns of a VALUES list column1 and column2. The newcomer gets five
  // presents, and the three with the item 'lost' refer to something that the server does not know.
  program.change(
      "INSERT INTO presents(player, category, item, count, message, presented_at, expire_at)"
      " SELECT (SELECT max(id) FROM players), column1, column2, 1, '', 0, 9999999999"
      " FROM (VALUES (1, '1'), (16, 'lost'), (22, '801'), (22, 'lost'), (100, 'lost'))");
  const Json list = game.ask("GET", "presents/2/1");
  EXPECT_EQ(5, list.at("total_presents"));
  EXPECT_EQ("801", list.at("presents").at(0).at("item").at("itemInfo").at("itemID"))
      << "the newest with room";
  // The coins and item 801 can be received. The three lost ones count as failed, and they must not
  // make the whole call fail.
  const Json got = game.ask("POST", "presents/receive");
  EXPECT_EQ(2, got.at("received_counts"));
  EXPECT_EQ(3, got.at("failed_counts"));

  const auto coupons = [&] {
    return game.ask("GET", "v101/coupons/1/list", {{"list_type", 1}}).at("user_coupons").size();
  };
  // The second coupon is the present with item 801 that was just received.
  EXPECT_EQ(2u, coupons());  // a newcomer has one
  // The newest coupon now refers to an unknown item. It is left out, and the rest of the list
  // still arrives.
  program.change("UPDATE coupons SET item = 'lost' WHERE id = (SELECT max(id) FROM coupons)");
  EXPECT_EQ(1u, coupons());
}

TEST(Gains, StepsOfADayAreRewardedOnce) {
  Program program;
  program.setTime(newYear + 3600);
  Game game = Game::newcomer(program);
  const auto report = [&](const Json& counts, bool receive) {
    return game.ask("PUT", "ruzarovode/walkcount", {{"walk_counts", counts}, {"receive_rewards", receive}});
  };
  // A day that is too long ago does not count.
  report({{"20270101", {500, 700}}, {"20261201", {90000}}}, false);
  // The first report asked for no rewards, so the steps before this one are still 0, although 1200
  // were already reported. The total is 1200 + 3000 = 4200, without the 90000 of the old day.
  const Json first = report({{"20270101", {1200}}, {"20261231", {3000}}}, true);
  EXPECT_EQ(1200, first.at("today_walk_counts"));
  EXPECT_EQ(0, first.at("today_walk_counts_before"));
  EXPECT_EQ(4200, first.at("total_walk_counts"));
  EXPECT_EQ(60, first.at("monp_after"));
  EXPECT_EQ(300, first.at("rewards").at("20261231").at("items_tmp").at("3000").at(0).at("value"));
  // Fewer steps than before for today and the same number for yesterday pass no new mark. The
  // coins stay at 3300: 3000 from the start and 300 for the mark of 3000 steps.
  const Json second = report({{"20270101", {1100}}, {"20261231", {3000}}}, true);
  EXPECT_TRUE(second.at("rewards").empty());
  EXPECT_EQ(3300, second.at("user_info").at("money"));
  const Json third = report({{"20261231", {3500}}}, true);  // beyond a mark that was already rewarded
  EXPECT_TRUE(third.at("rewards").at("20261231").at("items_tmp").empty());
  EXPECT_EQ(60, third.at("monp_after"));

  // Only portals of level 2 and above have a generator.
  std::string with, without;
  const Json area =
      game.ask("GET", "v101/portals/@35.6812,139.7671,1.000", {{"count", 200}, {"via_share", false}});
  // The conditional expression chooses which string to assign, and each match replaces the one
  // before. So the last portal of each kind in the list is used.
  for (const Json& info : area.at("portal_infos"))
    (info.at("portal_level") == 1 ? without : with) = "ruzarovode/" + info.at("portal_id").dump();
  EXPECT_EQ(14201, game.status("POST", without + "/check_generator"));
  EXPECT_EQ(14101, game.status("POST", without + "/generate_item"));
  EXPECT_EQ(1u, game.ask("POST", with + "/check_generator").at("itemlist").size());
  // The two items together use up the 60 points of the gauge, so a third one is refused.
  game.ask("POST", with + "/generate_item");
  EXPECT_EQ(0, game.ask("POST", with + "/generate_item").at("monp_after"));
  EXPECT_EQ(14110, game.status("POST", with + "/generate_item"));
  EXPECT_EQ(8, program.number("SELECT count FROM items WHERE item = '301'"));
  program.change("UPDATE players SET monster_points = 90");
  EXPECT_EQ(100, report({{"20270101", {3000}}}, true).at("monp_after")) << "the gauge is full";
}

TEST(Gains, CouponIsUsedOnce) {
  Program program;
  program.setTime(newYear);
  Game game = Game::newcomer(program), other = Game::newcomer(program);
  const auto list = [&](int kind) {
    return game.ask("GET", "v101/coupons/1/list", {{"list_type", kind}}).at("user_coupons");
  };
  const std::string coupon = "v101/coupons/" + list(1).at(0).at("user_coupon_id").dump();
  // Only the owner can use a coupon. The refused attempt must not spend it, as the next call
  // shows.
  EXPECT_EQ(32402, other.status("PUT", coupon));
  EXPECT_EQ(1800, game.ask("PUT", coupon).at("user_coupon").at("effect_sec"));
  EXPECT_EQ(32405, game.status("PUT", coupon));
  // The effect lasts 1800 seconds, and exactly at that moment nothing is left of it.
  program.setTime(newYear + 1800);
  EXPECT_EQ(0, list(1).at(0).at("effect_sec"));
  EXPECT_EQ(1u, list(2).size());
  game.ask("DELETE", coupon);
  EXPECT_EQ(32202, game.status("GET", coupon));
  // The coupon is made unused and present again, so that only its last day can be the reason for
  // the refusal.
  program.change("UPDATE coupons SET used_at = 0, deleted = 0");
  program.setTime(newYear + 10 * 365 * day);  // its last day is over
  EXPECT_EQ(32404, game.status("PUT", coupon));
}
