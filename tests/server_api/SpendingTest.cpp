/*
 * Checks what players pay and receive in gachas, in the shop, and when they strengthen or sell
 * monsters. Each test starts its own server program and creates a newcomer, then plays through
 * requests and, where play would take long, writes to the database. The steps within a test build
 * on each other: the balance, items and clock that one leaves are the start of the next, so moving
 * a line can change the numbers expected further down. Successful steps mostly go through ask,
 * which throws on refusal, and refusals are compared by their code through status.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "server/world/Files.h"
#include "tests/server_api/Program.h"

namespace {

// Asks the server afresh each time, so it shows the present state. It returns a copy of the first
// monster of that type, or null when the player has none.
Json monsterOf(Game& game, const std::string& type) {
  const Json player = game.ask("GET", "users");
  for (const Json& monster : player.at("monsters")) {
    if (monster.at("monster_type") == type) return monster;
  }
  return nullptr;
}

}  // namespace

// The newcomer has 50 diamonds. In the test tables the result is certain: always rarity 1, except rarity 2
// for the last of three draws.
TEST(Spending, GachaTakesItsPriceAndTellsWhatCame) {
  Program program;
  Game game = Game::newcomer(program);
  const Json list = game.ask("GET", "gachas/list");
  ASSERT_EQ(2u, list.at("gacha_list").at("1").size());  // the third gacha has ended
  EXPECT_EQ(100000, list.at("gacha_rates").at("1").at("1").at("monster_rate").at("10101"));

  // Splits the 50 diamonds so that one play, at 15, needs both kinds: all 10 free ones and 5 of
  // the 40 charged ones, which leaves 35.
  program.change("UPDATE players SET diamonds_free = 10, diamonds_charged = 40");
  const Json draw = game.ask("POST", "gachas/1002", {{"play_count", 1}});
  ASSERT_EQ(3u, draw.at("get_monsters").size());
  // The first two draws are the monster that the newcomer already has, so they make it stronger.
  const Json& eaten = draw.at("get_monsters").at(1);
  EXPECT_EQ(true, eaten.at("eaten"));
  EXPECT_EQ(2, eaten.at("composedInfo").at("askill_level_after"));
  // 2 × 6 experience, of which the first level takes 10.
  EXPECT_EQ(2, eaten.at("composedInfo").at("level_after"));
  EXPECT_EQ(2, eaten.at("composedInfo").at("exp_after"));
  EXPECT_EQ("10102", draw.at("get_monsters").at(2).at("monster_type"));
  EXPECT_EQ(true, draw.at("get_monsters").at(2).at("is_new"));
  EXPECT_EQ(Json({{"total", 35}, {"charged", 35}, {"free", 0}}),
            draw.at("updated_info").at("updated_currency"))
      << "the free ones go first";
  EXPECT_EQ(2u, draw.at("updated_info").at("updated_monsters").size());
  EXPECT_EQ(1u, game.ask("GET", "gachas/records").at("results").size());

  program.change("UPDATE monsters SET level = 99");
  // Index 2 is the last draw of the first play, again a 10102. The player's own is now at level
  // 99, so the new one turns into a medal.
  const Json twin = game.ask("POST", "gachas/1002", {{"play_count", 2}}).at("get_monsters").at(2);
  EXPECT_EQ(1, twin.at("soldInfo").at("medal_get")) << "the first one can't grow any more";
  EXPECT_EQ(3112, game.status("POST", "gachas/1002", {{"play_count", 1}}));
  EXPECT_EQ(3102, game.status("POST", "gachas/1003", {{"play_count", 1}}));
  EXPECT_EQ(3101, game.status("POST", "gachas/7", {{"play_count", 1}}));
  EXPECT_EQ(200000, game.status("POST", "gachas/1001", {{"play_count", -1}}));
  // 35 less 2 × 15 leaves 5, so the four refusals above have taken nothing.
  EXPECT_EQ(5, game.ask("GET", "currency").at("currency").at("total"));
}

TEST(Spending, MonsterIsNewOnceAlsoWhenTheBoxIsFull) {
  Program program;
  Game game = Game::newcomer(program);
  // The monster that the newcomer starts with already fills a box of one.
  program.change("UPDATE players SET max_monsters = 1");
  const Json drawn = game.ask("POST", "gachas/1002", {{"play_count", 2}});
  // Two plays bring two of 10102, one as the last draw of each. Only the first of them may be
  // called new, within the same reply.
  Json isNew = Json::array();
  for (const Json& monster : drawn.at("get_monsters"))
    if (monster.at("monster_type") == "10102") isNew.push_back(monster.at("is_new"));
  EXPECT_EQ(Json({true, false}), isNew);
  EXPECT_EQ(1u, game.ask("GET", "users").at("books").at("monsterBookList").size());
}

// The newcomer's tickets are for box gachas, which are at portals.
TEST(Spending, BadgeTellsOfTicketsThatTheGachaScreenTakes) {
  Program program;
  Game game = Game::newcomer(program);
  const auto isDrawable = [&] {
    // This needs call, because AdditionalInfo stands beside ApiResponse in the reply and ask
    // returns only the latter.
    return game.call("GET", "badge").at("AdditionalInfo").contains("NOTICE_GACHA_DRAWABLE");
  };
  EXPECT_FALSE(isDrawable());
  program.change("INSERT INTO items SELECT id, 11, '202', 1 FROM players");
  EXPECT_FALSE(isDrawable()) << "a draw costs two";
  program.change("UPDATE items SET count = 2 WHERE item = '202'");
  EXPECT_TRUE(isDrawable());
}

TEST(Spending, ShopSellsWithinItsLimits) {
  Program program;
  // The clock is set before the account is created, so the newcomer's age is counted from a known
  // time.
  program.setTime(1800000000);
  Game game = Game::newcomer(program);  // 3000 coins, 50 diamonds
  const auto buy = [&](const char* article, int number) {
    return Json{{"purchase_item_id", article}, {"purchase_num", number}};
  };
  // Two articles at 200 coins take 400 of the 3000. Each brings 10 pieces, hence 20 below.
  const Json bought = game.ask("POST", "shop", buy("4001", 2));
  EXPECT_EQ(2600, bought.at("have_coin"));
  EXPECT_EQ(0, bought.at("purchased_items").at(0).at("before_having"));
  EXPECT_EQ(20, bought.at("purchased_items").at(0).at("having"));
  const Json& articles = bought.at("shop_items").at("4");
  EXPECT_EQ(7, articles.at(0).at("max_order"));  // the player can hold 99 drops
  EXPECT_EQ("4002", articles.at(1).at("shop_item_id")) << "the order is that of DispPriority";

  // One more than the max_order of 7 above: with 20 held there is room for 79, which is 7 whole
  // articles of 10.
  EXPECT_EQ(200000, game.status("POST", "shop", buy("4001", 8)));
  // Two purchases use up the limit of 4002, so the third is refused until the clock moves on a
  // day.
  for (int i = 0; i < 2; ++i) game.ask("POST", "shop", buy("4002", 1));
  EXPECT_EQ(15121, game.status("POST", "shop", buy("4002", 1)));
  EXPECT_EQ(15112, game.status("POST", "shop", buy("4003", 1)));
  EXPECT_EQ(15101, game.status("POST", "shop", buy("1", 1)));
  EXPECT_EQ(15103, game.status("POST", "shop", buy("4004", 1)));
  game.ask("POST", "shop", buy("3001", 1));
  program.setTime(1800000000 + 86400);
  game.ask("POST", "shop", buy("4002", 1));
  // In the newcomers' shop the limit is never reset.
  EXPECT_EQ(15121, game.status("POST", "shop", buy("3001", 1)));
  // Counted from the start, not from the day set before. By now the newcomers' shop has gone from
  // the list, and buying from it gives another code than a used-up limit.
  program.setTime(1800000000 + 20 * 86400);
  EXPECT_FALSE(game.ask("GET", "shop").at("shops").contains("3"));
  EXPECT_EQ(15102, game.status("POST", "shop", buy("3001", 1)));

  // There were 21, so 18 remain and the 19 asked for next are one too many.
  EXPECT_EQ(18, game.ask("PUT", "items/501", {{"use_num", 3}}).at("item").at("value"));
  EXPECT_EQ(7001, game.status("PUT", "items/501", {{"use_num", 19}}));
  EXPECT_EQ(7001, game.status("PUT", "items/1", {{"use_num", 1}}));
}

// The player has only the currency of the price: first one too few, then just enough.
TEST(Spending, EachPriceIsPaidInFullAndInItsOwnCurrency) {
  const auto two = [](const char* article) {
    return Json{{"purchase_item_id", article}, {"purchase_num", 2}};
  };
  const Json twoPlays = {{"play_count", 2}}, threeStars = {{"bait_items", {{"499", 3}}}};
  // Each case names the column of players that pays, the request, the price of the whole order and
  // the code expected when one unit is missing.
  const struct {
    std::string currency, path;
    Json parameter;
    int price, refusal;
  } cases[] = {{"money", "shop", two("4001"), 400, 15111},
               {"medal", "shop", two("4003"), 6, 15112},
               {"diamonds_free", "shop", two("4006"), 8, 15110},
               {"money", "gachas/1007", twoPlays, 600, 3111},
               {"diamonds_free", "gachas/1001", twoPlays, 10, 3112},
               {"diamonds_free", "v101/offer", threeStars, 3, 20112}};
  Program program;
  Game game = Game::newcomer(program);
  game.ask("PUT", "v101/offer", {{"offer_enemy_id", "13"}});
  for (const auto& one : cases) {
    SCOPED_TRACE(one.path + " " + one.parameter.dump());
    // Empties all four currencies before it fills one, so a price taken from the wrong one can't
    // be paid. The name goes into the SQL as it is and must be a column of players.
    const auto have = [&](int amount) {
      program.change(
          "UPDATE players SET money = 0, medal = 0, diamonds_free = 0, diamonds_charged = 0;"
          "UPDATE players SET " +
          one.currency + " = " + std::to_string(amount));
    };
    // For the first case this is 399 coins, which must be refused, and then 400, which must be
    // enough.
    have(one.price - 1);
    EXPECT_EQ(one.refusal, game.status("POST", one.path, one.parameter));
    have(one.price);
    EXPECT_EQ(0, game.status("POST", one.path, one.parameter));
    // The sum over all currencies is 0 only if the full price was taken and nothing came back in
    // another currency.
    EXPECT_EQ(0, program.number("SELECT money + medal + diamonds_free + diamonds_charged FROM players"));
  }
}

TEST(Spending, ASetBringsAllItsParts) {
  Program program;
  Game game = Game::newcomer(program);
  const Json parts =
      game.ask("POST", "shop", {{"purchase_item_id", "4005"}, {"purchase_num", 3}}).at("purchased_items");
  ASSERT_EQ(2u, parts.size());
  // Three sets were bought: 3 × 10 of the first part and 3 × 1 of the second.
  EXPECT_EQ(30, parts.at(0).at("having"));
  EXPECT_EQ(3, parts.at(1).at("having"));
}

TEST(Spending, MonstersAreStrengthenedAndSold) {
  Program program;
  Game game = Game::newcomer(program);
  game.ask("POST", "shop", {{"purchase_item_id", "4002"}, {"purchase_num", 2}});
  const std::string first = monsterOf(game, "10101").at("monster_uuid");
  const auto with = [&](const std::string& target, const Json& items) {
    return Json{{"target_monster", target}, {"use_items", items}};
  };
  const Json stronger = game.ask("POST", "monsters/compose", with(first, {{"301", 2}}));
  // Two items give 7 experience each. Of these 14 the first level takes 10, which leaves 4 at
  // level 2.
  EXPECT_EQ(2, stronger.at("monster").at("level"));
  EXPECT_EQ(4, stronger.at("monster").at("exp"));
  EXPECT_EQ(14, stronger.at("get_exp").at("exp_get"));
  EXPECT_EQ(2u, stronger.at("items").size());  // the items that every newcomer gets
  // Both 301 are used up by now. Asking for one more gives the same code as naming no items at
  // all, below.
  EXPECT_EQ(2602, game.status("POST", "monsters/compose", with(first, {{"301", 1}})));
  EXPECT_EQ(2603, game.status("POST", "monsters/compose", with(first, {{"1", 1}})));
  EXPECT_EQ(2602, game.status("POST", "monsters/compose", with(first, Json::object())));
  // Zero, a negative number, a fraction, and 2 to the power of 40, whose low 32 bits are all zero
  // and which would pass for 0 if cut short. Any code above 1 will do here.
  for (const Json& count : {Json(0), Json(-1), Json(1.5), Json(std::int64_t(1) << 40)})
    EXPECT_LT(1, game.status("POST", "monsters/compose", with(first, {{"301", count}}))) << count;
  Game stranger = Game::newcomer(program);
  // A uuid that doesn't exist and one that belongs to another player get the same answer.
  for (const std::string& foreign : {std::string("x"), first})
    EXPECT_EQ(2601, stranger.status("POST", "monsters/compose", with(foreign, {{"301", 1}})));

  game.ask("POST", "gachas/1002", {{"play_count", 1}});
  const std::string second = monsterOf(game, "10102").at("monster_uuid");
  // One monster that can't be sold refuses the whole list: the second one stays and is sold
  // further down. The first is held back as a favourite, and once that is cleared, by its team.
  EXPECT_EQ(2503, game.status("POST", "monsters/sell", {{"sell_monster_uuids", {second, first}}}));
  program.change("UPDATE players SET favourite = ''");
  EXPECT_EQ(2504, game.status("POST", "monsters/sell", {{"sell_monster_uuids", {second, first}}}))
      << "in a team";
  EXPECT_LT(1, game.status("POST", "monsters/sell", {{"sell_monster_uuids", Json::array()}}));
  EXPECT_EQ(2501, stranger.status("POST", "monsters/sell", {{"sell_monster_uuids", {second}}}));
  // The same uuid twice counts as one sale: 100 coins and one medal, not double.
  const Json sold = game.ask("POST", "monsters/sell", {{"sell_monster_uuids", {second, second}}});
  EXPECT_EQ(100, sold.at("sold_info").at("money_get"));
  EXPECT_EQ(1, sold.at("sold_info").at("medal_after"));
  EXPECT_EQ(nullptr, monsterOf(game, "10102"));
  EXPECT_EQ(2501, game.status("POST", "monsters/sell", {{"sell_monster_uuids", {second}}}));

  // Selling several monsters gives the medals of all. The reply reports only what fitted the player's limits,
  // because the game adds it to its own copy.
  program.change(
      "INSERT INTO monsters(player, uuid, type, created_at) SELECT min(id), 'a', '10102', 0 FROM players"
      " UNION ALL SELECT min(id), 'b', '10103', 0 FROM players"
      " UNION ALL SELECT min(id), 'c', '10103', 0 FROM players");
  // A 10102 brings 100 coins and 1 medal, a 10103 brings 150 and 2, together 250 and 3.
  const Json both = game.ask("POST", "monsters/sell", {{"sell_monster_uuids", {"a", "b"}}}).at("sold_info");
  EXPECT_EQ(250, both.at("money_get"));
  EXPECT_EQ(3, both.at("medal_get"));
  // Leaves room for 9 coins below 99999999 and for 1 medal below 99. The 10103 sold next is worth
  // 150 and 2, so both amounts are cut.
  program.change("UPDATE players SET money = 99999990, medal = 98");
  const Json last = game.ask("POST", "monsters/sell", {{"sell_monster_uuids", {"c"}}}).at("sold_info");
  EXPECT_EQ(9, last.at("money_get"));
  EXPECT_EQ(1, last.at("medal_get"));
}

TEST(Spending, BoxGachaEmptiesItsBoxAndFillsItAgain) {
  Program program;
  Game game = Game::newcomer(program);  // has three tickets
  EXPECT_EQ(3, game.ask("GET", "gachas/1009").at("gacha_info").at("remain_num"));
  EXPECT_FALSE(game.ask("GET", "gachas/list").at("gacha_list").contains("9"));
  // Four is more than the three prizes in the box, and the refusal leaves box and tickets as they
  // were for the draws below.
  EXPECT_EQ(3102, game.status("POST", "gachas/1009", {{"play_count", 4}}));
  const Json first = game.ask("POST", "gachas/1009", {{"play_count", 2}});
  ASSERT_EQ(2u, first.at("get_items").size());
  // This group gives its prizes in a fixed order.
  EXPECT_EQ("10102", first.at("get_items").at(0).at("item_id"));
  EXPECT_EQ(1, Game::newcomer(program).ask("GET", "gachas/1009").at("gacha_info").at("remain_num"))
      << "all players share this box";
  EXPECT_EQ(1, first.at("gacha_box_info").at("remain_num"));
  EXPECT_EQ(1, first.at("gacha_box_info").at("gacha_info").at("cost_remain"));
  // This takes the last prize. The reply still shows the empty box with 0, and the next GET shows
  // it filled again with 3.
  const Json last = game.ask("POST", "gachas/1009", {{"play_count", 1}});
  EXPECT_EQ(0, last.at("gacha_box_info").at("remain_num"));
  EXPECT_EQ(3, game.ask("GET", "gachas/1009").at("gacha_info").at("remain_num"));
  EXPECT_EQ(1u, first.at("get_monsters").size() + last.at("get_monsters").size());
  // The newcomer's 3000 coins and 200 from the prizes that were not the monster.
  EXPECT_EQ(3200, game.ask("GET", "currency").at("money"));
  // The box is full again, but all three tickets are spent.
  EXPECT_EQ(3113, game.status("POST", "gachas/1009", {{"play_count", 1}}));
}

TEST(Spending, ABoxGachasPrizesStayDrawnWhenItsTableChanges) {
  Program program;
  Game game = Game::newcomer(program);
  game.ask("POST", "gachas/1009", {{"play_count", 2}});  // the monster, and one of two heaps of coins
  // The server is down while its table is edited, so the draws made before must come from what it
  // has stored.
  program.kill();
  const std::filesystem::path file = program.own("server") / "tables/gacha_box.tsv";
  std::string table = readFile(file);
  // Puts the new row right after the table's first line, ahead of the existing ones. Draws
  // remembered by a row's position would now point at the wrong prizes.
  table.insert(table.find('\n') + 1, "3\t1009\tNew\t1\t1\t5\t4\t0\t1\n");
  std::ofstream(file) << table;
  program.start();
  const Json groups = game.ask("GET", "gachas/1009").at("gacha_info").at("items");
  EXPECT_EQ(4, groups.at(0).at("remain_num"));
  // The old group had three prizes and two were drawn, so 1 is left although it now comes second.
  EXPECT_EQ(1, groups.at(1).at("remain_num"));
  const Json& left = groups.at(1).at("discharge_items");
  ASSERT_EQ(1u, left.size()) << "what is gone must not be the group's picture";
  EXPECT_EQ("1", left.at(0).at("item_id"));
}
