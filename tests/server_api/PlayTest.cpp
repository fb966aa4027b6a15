/*
 * These tests play whole stretches of the game against a running server: fights, nests, scouting,
 * friends, portals and bosses that several players fight together. A test reports what a game
 * would report and checks the answer, then asks again through other requests or reads the database
 * to see that the change was kept. The helpers build the reports of fights. Many tests are one
 * long story in which later numbers depend on earlier calls, so a step that is moved or added
 * usually changes what follows.
 */
#include <gtest/gtest.h>

#include "tests/server_api/Program.h"

namespace {

// Each call gives a later start_time, which makes it a new fight to the server. A test that wants
// to send the same report twice must keep the Json and not call this again. In these tests type 1
// is an ordinary fight, 2 one with a rare monster and 100 a nest.
Json battle(int type, int tapCoins) {
  static int started = 1000;
  return {{"battle_type", type},
          {"start_time", ++started},
          {"deck_no", 0},
          {"tap_coins", tapCoins},
          {"enemy_id", {"11"}}};
}

Json stats(int damage) { return {{"tap_count", 3}, {"askill_count", 1}, {"max_damage", damage}}; }

Json mapBattle(bool won, const Json& info) {
  return {{"win_or_loose", won}, {"battle_info", info}, {"battle_stats", stats(10)}};
}

}  // namespace

TEST(Play, WonBattleFeedsTeamPlayerAndPurse) {
  Program program;
  Game game = Game::newcomer(program);
  const Json won = game.ask("POST", "v101/mapbattle/finish", mapBattle(true, battle(1, 7)));
  const Json& result = won.at("battle_response_info");
  // The victory brings 20 coins and the taps bring 7. Together with the 3000 that a newcomer has,
  // this makes 3027.
  EXPECT_EQ(27, result.at("battle_coin"));
  EXPECT_EQ(3027, result.at("have_coin").at("after"));
  EXPECT_EQ(2, result.at("player_level").at("after"));  // 40 experience, of which the first level takes 30
  EXPECT_EQ(10, result.at("player_exp").at("after"));
  // The 600 coins for the new level go into the present box and not into the purse, which is why
  // have_coin does not contain them.
  EXPECT_EQ(600, program.number("SELECT count FROM presents WHERE category = 1 AND item = '1'"));
  EXPECT_EQ(2, result.at("monsters_exp").at(0).at("level_after"));
  EXPECT_EQ("301", result.at("reward_items").at(0).at("reward").at("itemInfo").at("itemID"));
  const Json& player = won.at("updated_info").at("updated_userdata");
  EXPECT_EQ(4, player.at("max_monsters"));
  EXPECT_EQ(2, player.at("monster_level"));  // the next enemy is stronger

  // The new level gives a second team. A game that does not know it yet must not delete it by saving.
  Json teams = won.at("updated_info").at("updated_decks");
  ASSERT_EQ(2u, teams.size());
  EXPECT_EQ(teams[0].at("members"), teams[1].at("members"));
  EXPECT_EQ(20, teams[1].at("autoheal_threshold"));
  const Json selected = {{"mapbattle_deck", 0}, {"nest_deck", 1}, {"portal_boss_deck", 0}};
  // Only the first team is sent, as by a game that knows no other. The answer must still hold
  // both.
  EXPECT_EQ(teams,
            game.ask("PUT", "decks", {{"decks", Json::array({teams[0]})}, {"selected_decks", selected}})
                .at("decks"));
  EXPECT_EQ(selected, game.ask("GET", "decks").at("selected_decks"));

  // A defeat gives no experience and no items and takes the enemies from level 2 back to 1. The
  // time of the fight with a rare monster is recorded even so.
  const Json lost = game.ask("POST", "v101/mapbattle/finish", mapBattle(false, battle(2, 0)));
  EXPECT_EQ(0, lost.at("battle_response_info").at("player_exp").at("get"));
  EXPECT_EQ(1, lost.at("battle_response_info").at("new_monster_level"));
  EXPECT_TRUE(lost.at("battle_response_info").at("reward_items").empty());
  EXPECT_GT(lost.at("updated_info").at("updated_userdata").at("last_rare_attacked"), 0);

  // The second team gets a monster of its own. Both teams had the same members until now, so only
  // this shows which team the experience goes to.
  program.change(
      "INSERT INTO monsters(player, uuid, type, created_at) SELECT id, 'second', '10102', 0 FROM players;"
      "UPDATE members SET monster = (SELECT max(id) FROM monsters) WHERE team = 1");
  Json bySecondTeam = battle(1, 0);
  bySecondTeam["deck_no"] = 1;
  const Json next =
      game.ask("POST", "v101/mapbattle/finish", mapBattle(true, bySecondTeam)).at("battle_response_info");
  EXPECT_EQ("second", next.at("monsters_exp").at(0).at("monster_uuid"));
  EXPECT_EQ(1, next.at("new_monster_level")) << "only every fourth victory makes the enemies stronger";

  // A negative number of taps would take coins away, and the whole report is refused.
  EXPECT_EQ(200000, game.status("POST", "v101/mapbattle/finish", mapBattle(true, battle(1, -5))));
}

TEST(Play, AClockThatWasPutBackKeepsNothingFromThePlayer) {
  Program program;
  constexpr std::int64_t right = 1800000000;
  // The server starts with a clock nine hours ahead. The check-in, the taps and the bonus are
  // therefore recorded at times that lie in the future once the clock is right. None of them may
  // block the player until that future has come.
  program.setTime(right + 9 * 3600);
  Game game = Game::newcomer(program);
  const Json place = {{"count", 200}, {"via_share", false}};
  const std::string portal = game.ask("GET", "v101/portals/@35.6812,139.7671,0.500", place)
                                 .at("nearest_portal")
                                 .at("portal_id")
                                 .dump();
  const auto enter = [&] { return game.status("GET", "v101/portals/checkin/" + portal + "/1"); };
  const auto tap = [&](int times) {
    return game.ask("POST", "v101/mapbattle/finish", mapBattle(true, battle(1, times)))
        .at("battle_response_info")
        .at("battle_coin");
  };
  const auto bonuses = [&] { return game.ask("GET", "bonus/login").at("LoginBonus").size(); };
  EXPECT_EQ(0, enter());
  EXPECT_EQ(20 + 7, tap(7));
  EXPECT_EQ(2u, bonuses());
  program.setTime(right);
  const Json detail = game.ask("GET", "v101/portals/" + portal).at("detail");
  // The cooldown from the check-in would end hours from now. The server has to see that its start
  // lies ahead and report none.
  EXPECT_EQ(0, detail.at("stat").at("cooldown_to"));
  EXPECT_EQ(0, enter());
  EXPECT_EQ(2u, bonuses());
  EXPECT_EQ(0u, bonuses());
  // All 7 taps are paid although the last payment lies in the future. The part for the victory has
  // risen from 20 to 30.
  EXPECT_EQ(30 + 7, tap(7));
  // This uses up whatever taps can earn at the moment, so the next fight brings only the 30 for
  // the victory.
  tap(20000);  // all that fit into ten minutes
  EXPECT_EQ(30, tap(7)) << "the limit holds at once";
}

TEST(Play, WhatFindsNoRoomWaitsAmongThePresents) {
  Program program;
  Game game = Game::newcomer(program);
  // The purse is 9 coins below its limit of 99999999, and item 301 is one below its limit of 9999.
  program.change(
      "UPDATE players SET money = 99999990; INSERT INTO items SELECT id, 12, '301', 9998 FROM players");
  const Json won = game.ask("POST", "v101/mapbattle/finish", mapBattle(true, battle(1, 7)));  // 27 coins
  EXPECT_EQ(99999999, won.at("updated_info").at("updated_userdata").at("money"));
  EXPECT_EQ(9999, won.at("updated_info").at("updated_items").at(0).at("value"));
  const Json box = game.ask("GET", "presents/30/1");
  Json waiting = Json::object();
  // The message tells these presents from the others in the box, such as the coins for the new
  // rank. Of 27 coins 9 fit and 18 wait, and of two items one fits and one waits.
  for (const Json& present : box.at("presents"))
    if (present.at("message").get<std::string>().starts_with("持ちきれなかった"))
      waiting[present.at("item").at("itemInfo").at("itemID").get<std::string>()] = present.at("item_count");
  EXPECT_EQ(Json({{"301", 1}, {"1", 18}}), waiting);
  EXPECT_EQ(600, box.at("presents").at(0).at("item_count")) << "the coins for the new rank";
}

TEST(Play, VictoryOverARareMonsterIsAVictory) {
  Program program;
  Game game = Game::newcomer(program);
  const Json won = game.ask("POST", "v101/mapbattle/finish", mapBattle(true, battle(2, 0)));
  const Json& left = won.at("battle_response_info").at("reward_items").at(0).at("reward");
  EXPECT_EQ("311", left.at("itemInfo").at("itemID")) << "what only rare monsters leave";
  // With receive_rewards false the call only brings the trophies up to date, so this shows that
  // the victory alone earned trophy 201.
  EXPECT_EQ(Json({"201"}), game.ask("POST", "trophy",
                                    {{"update_status", true}, {"receive_rewards", false}, {"trophy_id", 0}})
                               .at("new_trophy"));
}

// The times in a report could be false, so only the server's clock and the length of the nest count.
TEST(Play, NobodyEarnsMoreThanThereIsTimeFor) {
  Program program;
  program.setTime(1800000000);
  Game game = Game::newcomer(program);
  const auto money = [&] { return game.ask("GET", "currency").at("money").get<int>(); };
  const auto lose = [&] { game.ask("POST", "v101/mapbattle/finish", mapBattle(false, battle(1, 20000))); };
  // Five reports claim 20000 taps each, all at the same moment. Ten minutes are worth 12000 coins,
  // which is 20 a second, and they are paid once and not for each report.
  for (int i = 0; i < 5; ++i) lose();
  EXPECT_EQ(3000 + 12000, money()) << "ten minutes of taps, once";
  // Ten seconds at 20 coins a second allow 200 more, however many taps are claimed.
  program.setTime(1800000010);
  lose();
  EXPECT_EQ(3000 + 12200, money()) << "and ten seconds more";

  // The report claims 10000 defeated enemies in a nest with a time limit of 1. The experience
  // stops at 200, so the claimed number is not taken as it is.
  const Json nest = game.ask("POST", "v101/monsters_nest/finish",
                             {{"timelimit", 1},
                              {"difficulty", 3},
                              {"defeated_enemies", 10000},
                              {"is_cleared", true},
                              {"battle_info", battle(100, 0)},
                              {"battle_stats", stats(10)}});
  EXPECT_EQ(200, nest.at("battle_response").at("player_exp").at("get"));
}

TEST(Play, ReportThatComesAgainGetsTheFirstAnswer) {
  Program program;
  Game game = Game::newcomer(program), other = Game::newcomer(program);
  // The report is kept, because sending it again with the same start_time is what makes it a
  // repetition.
  const Json report = mapBattle(true, battle(1, 7));
  const Json first = game.ask("POST", "v101/mapbattle/finish", report);
  Json last;
  // With these 19 the first report is the last of the 20 latest, the oldest that the server still
  // has to recognise.
  for (int later = 1; later < 20; ++later)  // the game repeats the 20 latest reports
    last = game.ask("POST", "v101/mapbattle/finish", mapBattle(true, battle(1, 0)));
  EXPECT_EQ(3, last.at("updated_info").at("updated_userdata").at("friends_max"))
      << "as many as his rank allows";
  EXPECT_EQ(1, program.number("SELECT count(*) FROM presents WHERE item = '602'")) << "automatic healing";
  const Json again = game.ask("POST", "v101/mapbattle/finish", report);
  // The part about the fight comes back as it was first told, and nothing is earned again. The
  // state of the player, however, is the present one, or the game would fall back to old numbers.
  EXPECT_EQ(first.at("battle_response_info"), again.at("battle_response_info"));
  EXPECT_EQ(1u, again.at("updated_info").at("updated_book").size());
  for (const char* part : {"updated_userdata", "updated_monsters", "updated_items"})
    EXPECT_EQ(last.at("updated_info").at(part), again.at("updated_info").at(part)) << "as he is now";
  // Another player sends the very same report, and it counts as a new fight. Reports are told
  // apart by player as well as by content, so he gets 3000 + 27 coins.
  const Json others = other.ask("POST", "v101/mapbattle/finish", report);
  EXPECT_EQ(3027, others.at("updated_info").at("updated_userdata").at("money")) << "his own battle";
}

TEST(Play, NestKeepsTheBestRecord) {
  Program program;
  Game game = Game::newcomer(program);
  // All calls use the same level and time limit, so their scores compete for one record.
  const auto nest = [&](int defeated) {
    return game.ask("POST", "v101/monsters_nest/finish",
                    {{"timelimit", 3},
                     {"difficulty", 1},
                     {"defeated_enemies", defeated},
                     {"is_cleared", true},
                     {"battle_info", battle(100, 0)},
                     {"battle_stats", stats(10)}});
  };
  const Json first = nest(3);  // two enemies of the first stage and one of the second
  EXPECT_EQ(true, first.at("is_new_record"));
  EXPECT_GT(first.at("updated").at("updated_userdata").at("last_nest_attacked"), 0);
  EXPECT_EQ(40, first.at("battle_response").at("battle_coin"));
  EXPECT_EQ(5, first.at("battle_response").at("monsters_exp").at(0).at("exp_get"));
  // One defeated enemy is fewer than the three before, so it is no record and must not replace the
  // best score.
  EXPECT_EQ(false, nest(1).at("is_new_record"));
  const Json records = game.ask("GET", "v101/monsters_nest/record");
  // The records are nested by difficulty and then by time limit: "1" is the difficulty and "3" the
  // minutes.
  EXPECT_EQ(3, records.at("my_record").at("1").at("3").at(0).at("score"));
  EXPECT_EQ(3, records.at("all_record").at("1").at("3").at(0).at("score"));
  Game::newcomer(program);
  // A third player gets a score of 5, which must lead the list of all players, while the first
  // player's own best stays at 3.
  program.change(
      "INSERT INTO nest_records(player, level, minutes, score) SELECT max(id), 1, 3, 5 FROM players");
  EXPECT_EQ(5,
            game.ask("GET", "v101/monsters_nest/record").at("all_record").at("1").at("3").at(0).at("score"));
}

TEST(Play, ScoutingAnEnemy) {
  Program program;
  Game game = Game::newcomer(program);
  const auto offer = [&](const Json& items) { return Json{{"bait_items", items}}; };
  // No fight has begun, so there is nobody to offer anything to. An unknown enemy is refused at
  // the start with another number.
  EXPECT_EQ(20101, game.status("POST", "v101/offer", offer({{"401", 0}})));
  EXPECT_EQ(20001, game.status("PUT", "v101/offer", {{"offer_enemy_id", "7"}}));
  const Json start = game.ask("PUT", "v101/offer", {{"offer_enemy_id", "11"}});
  EXPECT_EQ(0, start.at("updated_info").size());  // a friendly enemy costs nothing

  // Without a gift this enemy never joins and never leaves.
  const Json first = game.ask("POST", "v101/offer", offer({{"401", 0}, {"499", 0}}));
  // A result of 0 means that the enemy stays undecided, 1 that it joins and -1 that it runs away.
  EXPECT_EQ(0, first.at("result"));
  EXPECT_EQ(10, first.at("escape_rate"));
  // The player has fewer than two of this gift. The refusal must leave the offer open, since a
  // single one is accepted below.
  EXPECT_EQ(20111, game.status("POST", "v101/offer", offer({{"401", 2}})));
  // A gift that this monster does not like.
  EXPECT_EQ(200000, game.status("POST", "v101/offer", offer({{"411", 1}})));
  const Json second = game.ask("POST", "v101/offer", offer({{"401", 1}, {"499", 0}}));
  EXPECT_EQ(1, second.at("result"));
  EXPECT_EQ("10102", second.at("pickup_monster").at("monster_id"));
  EXPECT_EQ(true, second.at("pickup_monster").at("is_new"));
  EXPECT_EQ(1u, second.at("updated_info").at("updated_monsters").size());
  // The monster has joined, so the offer is closed for further gifts. Its result can still be
  // fetched, in case the first answer was lost.
  EXPECT_EQ(20101, game.status("POST", "v101/offer", offer({{"499", 1}})));
  EXPECT_EQ(second.at("pickup_monster"), game.ask("GET", "v101/offer/result").at("pickup_monster"));

  // A wild enemy costs a diamond at the start, and another one for each missing star.
  program.change("INSERT INTO items SELECT id, 16, '499', 1 FROM players");
  game.ask("PUT", "v101/offer", {{"offer_enemy_id", "12"}});
  EXPECT_EQ(1, game.ask("POST", "v101/offer", offer({{"499", 2}})).at("result"));
  EXPECT_EQ(48, game.ask("GET", "currency").at("currency").at("total"));

  const Json badge = game.call("GET", "badge");
  // Two trophies were earned by now, and the notice says so before the game has asked for the
  // list.
  EXPECT_EQ("2", badge.at("AdditionalInfo").at("NOTICE_GET_NEW_TROPHY"));
  const Json trophies =
      game.ask("POST", "trophy", {{"update_status", true}, {"receive_rewards", true}, {"trophy_id", 0}});
  // The same call marks the two as achieved and hands out their rewards. Trophy 201 is for a rare
  // monster and remains open in group 2.
  EXPECT_EQ(Json({"101", "102"}), trophies.at("new_trophy"));
  EXPECT_EQ(2, trophies.at("trophy_group_list").at("1").at("now_level"));
  EXPECT_EQ(Json({"201"}), trophies.at("trophy_group_list").at("2").at("notachieved_trophy_ids_tmp"));
  game.ask("POST", "presents/receive");
  // The trophies bring ten diamonds, so 48 becomes 58. They go through the present box, and after
  // receiving them it must be empty.
  EXPECT_EQ(58, game.ask("GET", "currency").at("currency").at("total"));
  EXPECT_EQ(0, game.ask("GET", "presents/1/1").at("total_presents"))
      << "what a trophy teaches is no present that waits for ever";
  // A second request for rewards finds none. The notice is then missing altogether and does not
  // appear with a zero.
  EXPECT_EQ(0,
            game.ask("POST", "trophy", {{"update_status", true}, {"receive_rewards", true}, {"trophy_id", 0}})
                .at("received_counts"));
  EXPECT_FALSE(game.call("GET", "badge").at("AdditionalInfo").contains("NOTICE_GET_NEW_TROPHY"));
}

TEST(Play, OfferStandsUntilItsFightIsReported) {
  Program program;
  Game game = Game::newcomer(program), other = Game::newcomer(program);
  const auto diamonds = [&] { return game.ask("GET", "currency").at("currency").at("total").get<int>(); };
  const Json watchful = {{"offer_enemy_id", "12"}}, star = {{"bait_items", {{"499", 1}}}};
  const int before = diamonds();
  game.ask("PUT", "v101/offer", watchful);
  // The same enemy is announced twice, as when a reply gets lost, and the diamond is paid only
  // once.
  game.ask("PUT", "v101/offer", watchful);
  EXPECT_EQ(before - 1, diamonds());
  // The offer belongs to the player who began the fight, so another one has nothing to answer.
  EXPECT_EQ(20101, other.status("POST", "v101/offer", star));

  const Json joined = game.ask("POST", "v101/offer", star);
  EXPECT_EQ(20101, game.status("POST", "v101/offer", star)) << "one fight, one monster";
  // The result can be asked for again and shows the same monsters and items. Asking costs nothing:
  // of the two diamonds one paid for the start and one for the missing star.
  const Json told = game.ask("GET", "v101/offer/result").at("updated_info");
  for (const char* part : {"updated_monsters", "updated_items"})
    EXPECT_EQ(joined.at("updated_info").at(part), told.at(part));
  EXPECT_EQ(before - 2, diamonds());

  // Reporting a fight ends the offer. Its result is gone, and the same enemy now counts as a new
  // fight that costs another diamond.
  game.ask("POST", "v101/mapbattle/finish", mapBattle(true, battle(1, 0)));
  EXPECT_EQ(20101, game.status("GET", "v101/offer/result"));
  game.ask("PUT", "v101/offer", watchful);
  EXPECT_EQ(before - 3, diamonds());

  // The report of this fight does not arrive before the next enemy of this kind is beaten.
  game.ask("POST", "v101/offer", star);
  // The enemy before has already joined, so starting again is a new fight and not a repetition,
  // even though no report came in between. Otherwise the offer below would fail with 20101.
  game.ask("PUT", "v101/offer", watchful);
  EXPECT_EQ(1, game.ask("POST", "v101/offer", star).at("result"));
}

// This enemy always runs away unless the player gives a star. It joins only players of the highest rank.
TEST(Play, StarsKeepAShyEnemyFromRunningAway) {
  Program program;
  Game game = Game::newcomer(program);
  game.ask("PUT", "v101/offer", {{"offer_enemy_id", "13"}});
  // Chance decides about joining and running away, so one attempt would prove little. With stars
  // the enemy must stay each time, and at this rank it must not join either.
  for (int attempt = 0; attempt < 5; ++attempt)
    EXPECT_EQ(0, game.ask("POST", "v101/offer", {{"bait_items", {{"499", 2}}}}).at("result"));
  // The first offer without a star loses it.
  EXPECT_EQ(-1, game.ask("POST", "v101/offer", {{"bait_items", {{"499", 0}}}}).at("result"));
  // At the highest rank the same offer without a star wins the enemy. It must therefore be decided
  // whether it joins before it can run away.
  program.change("UPDATE players SET level = 3");
  game.ask("PUT", "v101/offer", {{"offer_enemy_id", "13"}});
  EXPECT_EQ(1, game.ask("POST", "v101/offer", {{"bait_items", {{"499", 0}}}}).at("result"));
}

TEST(Play, FriendshipNeedsBothSides) {
  Program program;
  Game one = Game::newcomer(program), two = Game::newcomer(program);
  const std::string first = one.login().at("user_id").dump(), second = two.login().at("user_id").dump();
  const Json lists = {{"target_list", 7}, {"count", 20}, {"page", 1}};

  // A request to oneself, one to an unknown player and an acceptance without a request each have
  // their own error.
  EXPECT_EQ(9011, one.status("POST", "friends/" + first + "/request"));
  EXPECT_EQ(9002, one.status("POST", "friends/5/request"));
  EXPECT_EQ(9111, two.status("POST", "friends/" + first + "/accept"));
  one.ask("POST", "friends/" + second + "/request");
  EXPECT_EQ(9013, one.status("POST", "friends/" + second + "/request"));
  EXPECT_EQ("1", two.call("GET", "badge").at("AdditionalInfo").at("NOTICE_FRIEND_REQUEST"));
  EXPECT_EQ(1u, two.ask("GET", "friends", lists).at("requested").size());
  two.ask("POST", "friends/" + first + "/accept");
  EXPECT_EQ("1", one.call("GET", "badge").at("AdditionalInfo").at("NOTICE_NEW_FRIEND_EXISTS"));
  const Json news = one.ask("GET", "friends", lists).at("friends");
  EXPECT_EQ(true, news.at(0).at("friend_flag"));
  EXPECT_EQ(true, news.at(0).at("is_new"));
  // The next request now carries the number of the one before, so the server takes it for a
  // repetition. It must show the friend as new again, and only a request with a new number clears
  // the mark and the notice.
  --one.sequence;
  EXPECT_EQ(news, one.ask("GET", "friends", lists).at("friends")) << "its first answer may have been lost";
  EXPECT_EQ(false, one.ask("GET", "friends", lists).at("friends").at(0).at("is_new"));
  EXPECT_FALSE(one.call("GET", "badge").at("AdditionalInfo").contains("NOTICE_NEW_FRIEND_EXISTS"));

  // Blocking ends the friendship, and no new one is possible.
  two.ask("POST", "blocks/" + first + "/block");
  EXPECT_EQ(0, one.ask("GET", "friends", lists).at("friend_counts"));
  // The one who was blocked can't ask for friendship. The block stands in two's list alone, and
  // the request goes through after two has lifted it.
  EXPECT_EQ(9004, one.status("POST", "friends/" + second + "/request"));
  EXPECT_EQ(1u, two.ask("GET", "blocks").at("blocks").size());
  two.ask("POST", "blocks/" + first + "/unblock");
  one.ask("POST", "friends/" + second + "/request");
}

TEST(Play, CheckingInAtPortalsAndSharingThem) {
  Program program;
  program.setTime(1800000000);
  Game game = Game::newcomer(program), friendly = Game::newcomer(program);
  const std::string own = game.login().at("user_id").dump(), other = friendly.login().at("user_id").dump();
  game.ask("POST", "friends/" + other + "/request");
  friendly.ask("POST", "friends/" + own + "/accept");

  const Json area =
      game.ask("GET", "v101/portals/@35.6812,139.7671,0.500", {{"count", 200}, {"via_share", false}});
  // The next check would say little about an area that is almost empty.
  ASSERT_GT(area.at("portal_infos").size(), 3u);
  // The list of states also has the guide's own portal.
  EXPECT_EQ(area.at("portal_infos").size() + 1, area.at("portal_stats").size());
  const std::string portal = area.at("nearest_portal").at("portal_id").dump();
  // The same place, requested from another position, is the same portal.
  const Json again = game.ask("GET", "v101/portals/" + portal).at("detail").at("info");
  EXPECT_EQ(area.at("nearest_portal"), again);
  EXPECT_EQ(5001, game.status("GET", "v101/portals/7"));
  // This portal is not found by its position but has a fixed id, and its details must be available
  // like those of any other.
  EXPECT_EQ("ソラネの小さなポータル",
            game.ask("GET", "v101/portals/100000001").at("detail").at("info").at("name"));
  // A position that is not a number is refused before anything is looked up.
  EXPECT_EQ(200000, game.status("GET", "v101/portals/@nan,139,0.5", {{"count", 200}, {"via_share", false}}));

  const Json entered = game.ask("GET", "v101/portals/checkin/" + portal + "/1");
  EXPECT_EQ(5, entered.at("portal_access_level_exp").at("after"));
  EXPECT_EQ("5", entered.at("rewards").at(0).at("reward").at("itemInfo").at("itemID"));
  // The portal can't be entered twice at once. An hour later it can, and that second visit brings
  // access level 2.
  EXPECT_EQ(5499, game.status("GET", "v101/portals/checkin/" + portal + "/1"));
  program.setTime(1800000000 + 3600);
  EXPECT_EQ(2,
            game.ask("GET", "v101/portals/checkin/" + portal + "/1").at("portal_access_level").at("after"));

  EXPECT_EQ(1, entered.at("share_count"));  // shared automatically, as the options say
  EXPECT_EQ(23101, game.status("PUT", "v101/portals/share/" + portal));
  const Json shares = friendly.ask("GET", "v101/portals/share").at("portal_shares");
  ASSERT_EQ(1u, shares.size());
  // The last part of the path says what the number before it is: with 1 it is a portal's id, with
  // 2 that of a share.
  const std::string visit = "v101/portals/checkin/" + shares.at(0).at("info").at("share_id").dump() + "/2";
  EXPECT_EQ(5499, game.status("GET", visit));  // a player can't use his own share
  EXPECT_EQ(2, friendly.ask("GET", visit).at("portal_access_level_exp").at("get"));
  // A share can be visited once by each friend, and the visit then appears in his list.
  EXPECT_EQ(5499, friendly.status("GET", visit));
  EXPECT_EQ(1u, friendly.ask("GET", "v101/portals/share/visited/1").at("portal_visitedes").size());

  // This takes back the visit, so that only the age of the share can keep it out of the list.
  program.change("UPDATE shares SET visited_at = 0");
  for (const bool isOver : {false, true}) {
    // The bool adds 0 or 1 second. At 86399 seconds the share is still listed, and at 86400, a
    // full day, it is over. The notice must change at the same second, or it would call the player
    // to an empty list.
    program.setTime(1800000000 + 86399 + isOver);
    const Json reply = friendly.call("GET", "v101/portals/share");
    EXPECT_EQ(isOver, reply.at("ApiResponse").at("portal_shares").empty());
    EXPECT_EQ(isOver, !reply.at("AdditionalInfo").contains("NOTICE_NEW_SHARE_EXISTS")) << "as the list";
  }
}

TEST(Play, PlayersDefeatAPortalBossTogether) {
  Program program;
  program.setTime(1800000000);
  Game finder = Game::newcomer(program), helper = Game::newcomer(program);
  // The nearest portal that a newcomer may enter, and one where he may not fight.
  std::string portal, higher;
  const Json area =
      finder.ask("GET", "v101/portals/@35.6812,139.7671,1.000", {{"count", 200}, {"via_share", false}});
  for (const Json& info : area.at("portal_infos")) {
    // The condition chooses one of the two strings by reference, and it is filled only while it is
    // empty. So the first portal of each kind is kept.
    if (std::string& nearest = info.at("portal_level") == 1 ? portal : higher; nearest.empty())
      nearest = info.at("portal_id").dump();
  }
  const std::string summon = "v101/portalbattle/" + portal + "/summon/0";
  // The finder has to check in before he can summon a boss. At the higher portal the refusal has
  // another reason and another number.
  EXPECT_EQ(30005, finder.status("PUT", summon));
  EXPECT_EQ(30001, finder.status("PUT", "v101/portalbattle/" + higher + "/summon/0"));
  finder.ask("GET", "v101/portals/checkin/" + portal + "/1");
  const Json summoned = finder.ask("PUT", summon);
  EXPECT_EQ(1, summoned.at("have_crystal").at("after"));
  EXPECT_EQ(1, summoned.at("updated").at("updated_items").at(0).at("value"));
  EXPECT_EQ(50, summoned.at("boss_detail").at("boss_info").at("max_hp"));
  // The helper has not checked in either, but now that the boss is there he gets 30002 and not
  // 30005.
  EXPECT_EQ(30002, helper.status("PUT", summon));
  const std::string boss =
      "v101/portalbattle/" + summoned.at("boss_detail").at("boss_info").at("portal_boss_id").dump();

  // The fight is moved to a portal that the helper may not enter, so nobody is called. Afterwards
  // help_called is cleared as well, because a fight can call for help only once.
  program.change("UPDATE fights SET portal = " + higher);
  EXPECT_EQ(0, finder.ask("POST", boss + "/callhelp", {{"help_call_type", 0}}).at("called"))
      << "he can't come";
  program.change("UPDATE fights SET help_called = 0, portal = " + portal);
  // These 60 players seem to have been active last, but with access level 0 they can't come. If
  // the server took the latest players first and checked their level afterwards, they would crowd
  // out the helper, and nobody would be called.
  program.change(
      "WITH RECURSIVE n(i) AS (SELECT 1 UNION SELECT i + 1 FROM n WHERE i < 60)"
      " INSERT INTO players(login, created_at, last_access, portal_access_level)"
      " SELECT 'x' || i, 1, 2000000000, 0 FROM n");
  EXPECT_EQ(1, finder.ask("POST", boss + "/callhelp", {{"help_call_type", 0}}).at("called"));
  EXPECT_EQ(30411, finder.status("POST", boss + "/callhelp", {{"help_call_type", 0}}));
  EXPECT_EQ("1", helper.call("GET", "badge").at("AdditionalInfo").at("NOTICE_PORTALBOSS_HELP_REQUEST"));
  EXPECT_EQ(1u, helper.ask("GET", "v101/portalbattle").at("battle_bosslist").size());
  const auto damage = [](int much) {
    return Json{{"damage", much}, {"askill_count", 1}, {"max_damage", much}};
  };
  // Called for help, but has not joined yet.
  EXPECT_EQ(30501, helper.status("POST", boss + "/attack", damage(5)));
  // Being called is not enough: the portal's level is checked again when the helper joins. Back at
  // the first portal the same request lets him in.
  program.change("UPDATE fights SET portal = " + higher);
  EXPECT_EQ(30106, helper.status("GET", boss + "/check"));
  program.change("UPDATE fights SET portal = " + portal);
  helper.ask("GET", boss + "/check");
  helper.ask("POST", boss + "/attack", damage(30));
  EXPECT_EQ(200000, helper.status("POST", boss + "/attack", damage(-30)));
  // Only entries after number 2 are sent. The boss had 50 points and lost 30, so 20 remain, and
  // the refused attack of -30 has healed nothing.
  const Json stat = finder.ask("GET", boss + "/stat", {{"last_log_seq", 2}});
  EXPECT_EQ(20, stat.at("boss_stat").at("remain_hp"));
  EXPECT_EQ(2u, stat.at("boss_stat").at("battlers").size());
  ASSERT_EQ(2u, stat.at("battle_logs").size());  // after the call for help: joined, attacked
  EXPECT_EQ(30, stat.at("battle_logs").at(1).at("damage"));
  // The boss still stands, so there is nothing to hand out yet.
  EXPECT_EQ(30811, finder.status("GET", boss + "/rewards"));

  // A call to leave that was lost arrives when the player is back. It must not remove him.
  helper.ask("POST", boss + "/leave");
  // The number that the game had reached when the player left. The calls after it move the counter
  // on.
  const int left = helper.sequence;
  EXPECT_EQ(30501, helper.status("POST", boss + "/attack", damage(1)));
  helper.ask("GET", boss + "/check");
  // The exchange keeps the present number and sets one from before the player came back. The
  // second call to leave then looks like a late one, and it must not count. The attack at the end
  // succeeds only if he is still in the fight.
  const int now = std::exchange(helper.sequence, left - 3);
  helper.ask("POST", boss + "/leave");
  helper.sequence = now;
  helper.ask("POST", boss + "/attack", damage(0));

  // A defeated player pays to go on, but only once, even when the reply was lost and the game asks again.
  const auto coins = [&] { return finder.ask("GET", "currency").at("money").get<int>(); };
  const int before = coins();
  // Nobody was defeated yet, so going on is free. After the lost fight two requests follow, and
  // together they cost 100 coins.
  finder.ask("PUT", boss + "/charge");
  EXPECT_EQ(before, coins());
  finder.ask("POST", boss + "/finish", {{"won", false}});
  finder.ask("PUT", boss + "/charge");
  finder.ask("PUT", boss + "/charge");
  EXPECT_EQ(before - 100, coins());

  // A line break becomes a space, so that no one can make a message look like two. A word that is
  // not allowed becomes one sign whatever its length, also in wide letters, while "darning" stays
  // because only the beginning matches. The invisible selector after the heart is dropped.
  constexpr std::pair<const char*, const char*> lines[] = {
      {"やあ\nAdmin", "やあ Admin"},
      {"そばかす、ばか！", "そ＊す、＊！"},
      {"ＤＡＲＮ this darning darn", "＊ this darning ＊"},
      {"いこう\u2764\ufe0f", "いこう\u2764"}};
  for (const auto& [said, heard] : lines)
    EXPECT_EQ(heard, helper.ask("POST", boss + "/message", {{"message", said}, {"last_log_seq", 0}})
                         .at("battle_logs")
                         .at(0)
                         .at("message"));
  // The onlooker joins but never attacks, so he gets nothing for attacking.
  Game onlooker = Game::newcomer(program);
  onlooker.ask("GET", boss + "/check");
  // The damage is far more than the 20 points that remain, and the boss is simply defeated.
  finder.ask("POST", boss + "/attack", damage(1000));
  EXPECT_EQ(0u, onlooker.ask("GET", boss + "/rewards").at("reward_attack").size());
  EXPECT_EQ(true, helper.ask("GET", boss + "/stat", {{"last_log_seq", 4}}).at("boss_stat").at("defeated"));

  program.change("UPDATE visits SET times = 2");  // brings a title, whose luck makes a rare drop certain
  const Json won = finder.ask("GET", boss + "/rewards");
  EXPECT_EQ(1u, won.at("reward_drop").size());
  EXPECT_EQ(1u, won.at("reward_finder").size());
  // The rewards of every boss, and those of the portal's level.
  EXPECT_EQ(2u, won.at("reward_attack").size());
  // The rewards were handed out by the call before and do not come a second time.
  EXPECT_EQ(0u, finder.ask("GET", boss + "/rewards").at("reward_finder").size());
  const auto isToldOfRewards = [&](std::int64_t later) {
    // The clock is set before the request, and the two calls below set it backwards by a second.
    // Rewards can be taken for less than three days: at exactly 3 * 86400 seconds the notice is
    // gone.
    program.setTime(1800000000 + later);
    return helper.call("GET", "badge").at("AdditionalInfo").contains("NOTICE_PORTALBOSS_REWARD_EXISTS");
  };
  EXPECT_FALSE(isToldOfRewards(3 * 86400)) << "he could not take them any more";
  EXPECT_TRUE(isToldOfRewards(3 * 86400 - 1));
  // With 0 in place of a boss the lists are there but empty, although the helper has just been
  // told of rewards.
  EXPECT_EQ(0u, helper.ask("GET", "v101/portalbattle/0/rewards").at("reward_finder").size());
  EXPECT_EQ(0u, helper.ask("GET", "v101/portalbattle/0/rewards").at("reward_attack").size());

  // The guardian is next, and can't be summoned as an ordinary boss.
  const Json stages = finder.ask("GET", "v101/portals/" + portal).at("boss_list");
  EXPECT_EQ(true, stages.at(0).at("finished"));
  EXPECT_EQ(1, stages.at(1).at("boss_type"));
  EXPECT_EQ(30052, finder.status("PUT", summon));
}
