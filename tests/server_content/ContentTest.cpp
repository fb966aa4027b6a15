/*
 * Reads the project's content tables through a World and checks that they agree with one another:
 * what is given away exists, rates add up, days and levels have no gaps. The fixture links the
 * tables into a temporary folder, opens a new world there for each test and removes the folder
 * afterwards. The tests walk over a table, follow its keys into others and name the row in the
 * message when a key leads nowhere. One test also draws from the gachas many times and compares
 * the counts with the rates that are shown.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>

#include "server/rules/GachaOdds.h"
#include "server/world/World.h"

// The game's real tables, as far as the server's rules depend on them.

namespace {

namespace fs = std::filesystem;

class Content : public testing::Test {
 protected:
  // Static, because it runs while the members are still being set up. The process id keeps
  // programs that run side by side apart. Tests within one process use the same name in turn, and
  // creating a link that still exists would throw, so the destructor has to clear the folder.
  static fs::path prepared() {
    const fs::path folder = fs::temp_directory_path() / ("orvane-content-" + std::to_string(getpid()));
    fs::create_directories(folder / "server");
    fs::create_directory_symlink(fs::absolute(SOURCE_DIR "/content/tables"), folder / "server/masters");
    fs::create_directory_symlink(fs::absolute(SOURCE_DIR "/content/server"), folder / "server/tables");
    return folder;
  }
  // remove_all() deletes the links and not the tables they point to.
  ~Content() override { fs::remove_all(folder); }

  const Table& table(const char* name) { return world.masters.table(name); }

  // Checks that this can be given to a player.
  void expectGift(std::int64_t category, const std::string& item, const std::string& where) {
    // The category decides where the item is looked up. These three have places of their own. For
    // the others the item's row must name the same category, so an item of category 17 cannot be
    // given as one of category 5.
    constexpr std::int64_t coupon = 22, passiveSkill = 50, monster = 100;
    if (category == monster) {
      EXPECT_TRUE(world.growth.isSpecies(item)) << where << ": monster " << item;
    } else if (category == coupon) {
      EXPECT_TRUE(table("item_coupon").findRow("itemId", item)) << where << ": coupon " << item;
    } else if (category == passiveSkill) {
      EXPECT_TRUE(table("passive_skill").findRow("skillID", item)) << where << ": skill " << item;
    } else {
      const auto row = table("item").findRow("itemID", item);
      // ASSERT leaves just this helper and not the test, which is enough to keep the next line
      // from reading a row that was not found.
      ASSERT_TRUE(row) << where << ": item " << item;
      EXPECT_EQ(category, row->number("itemCategory")) << where << ": item " << item;
    }
  }

  // Has to stand before world, which is built from it, since members are set up in the order of
  // their declaration.
  const fs::path folder = prepared();
  World world{{.state = folder / "state", .data = folder, .clock = Clock(), .seed = 1}};
};

}  // namespace

TEST(Table, RefusesANumberWithASlip) {
  // The slips are a letter O in 1O, a comma in 2,5, a fraction in 1.5 where a whole number
  // belongs, and a letter l in l8. A plus sign is allowed, and an empty cell counts as 0.
  const Table table("drops", "count\tpercent\n12\t+2.5\n\t\n1O\t2,5\n1.5\tl8\n");
  Table::Row row = table.begin();
  EXPECT_EQ(row.number("count"), 12);
  EXPECT_EQ(row.real("percent"), 2.5);
  ++row;
  EXPECT_EQ(row.number("count"), 0);
  while (++row != table.end()) {
    EXPECT_THROW(row.number("count"), std::runtime_error);
    EXPECT_THROW(row.real("percent"), std::runtime_error);
  }
}

TEST_F(Content, EverythingThatIsGivenExists) {
  for (const auto& row : world.newcomer) expectGift(row.number("category"), row.text("item"), "newcomer");
  for (const auto& row : world.drops) {
    // A generator may yield a monster as well as an item; for other places the row must name an
    // item.
    if (row.text("place").starts_with("generator") && world.growth.isSpecies(row.text("item"))) continue;
    EXPECT_TRUE(table("item").findRow("itemID", row.text("item"))) << "drops: item " << row.text("item");
  }
  // The numbers of the prizes must differ across the whole table, not just within one box.
  std::set<std::int64_t> prizes;
  for (const auto& row : world.gachaBoxes) {
    expectGift(row.number("category"), row.text("item"), "gacha box");
    EXPECT_TRUE(prizes.insert(row.number("id")).second) << "gacha box: two prizes " << row.number("id");
  }
  for (const auto& row : table("login_bonus_item")) {
    expectGift(row.number("itemCategory"), row.text("itemID"), "login bonus " + row.text("ID"));
  }
  for (const auto& row : table("trophy")) {
    // A trophy reaches its gift by a detour: its DropID is the RewardID of another table, which
    // names the item.
    const auto reward = table("trophy_reward").findRow("RewardID", row.text("DropID"));
    ASSERT_TRUE(reward) << "trophy " << row.text("TrophyID");
    expectGift(reward->number("ItemCategory"), reward->text("ItemID"), "trophy " + row.text("TrophyID"));
  }
  for (const auto& row : table("shop_item")) {
    expectGift(row.number("ItemCategoryID"), row.text("ItemID"), "shop article " + row.text("ShopItemID"));
    EXPECT_TRUE(table("shop").findRow("ShopID", row.text("ShopID"))) << row.text("ShopItemID");
  }
  for (const auto& row : table("step_meter_reward")) {
    expectGift(row.number("itemCategory"), row.text("itemID"), "step meter group " + row.text("groupID"));
  }
  for (const auto& row : table("enemy")) {
    const std::string& monster = row.text("pickupMonsterID");
    EXPECT_TRUE(monster == "0" || monster.empty() || world.growth.isSpecies(monster))
        << "enemy " << row.text("id");
  }
}

TEST_F(Content, LoginBonusesHaveAllTheirDays) {
  for (const auto& bonus : table("login_bonus")) {
    // A bonus with a rewardCount of 3 needs rows with the counts 1, 2 and 3, and the groupID of
    // such a row must lead to an item. One complete row is enough for a day.
    for (std::int64_t day = 1; day <= bonus.number("rewardCount"); ++day) {
      bool found = false;
      for (const auto& row : table("login_bonus_group")) {
        found |= row.text("ID") == bonus.text("ID") && row.number("count") == day &&
                 table("login_bonus_item").findRow("ID", row.text("groupID"));
      }
      EXPECT_TRUE(found) << bonus.text("name") << ", day " << day;
    }
  }
}

TEST_F(Content, GachaRatesAddUpAndHaveMonsters) {
  std::map<std::string, std::int64_t> sums, promised;
  for (const auto& row : world.gachaRates) {
    sums[row.text("category_group")] += row.number("rate");
    promised[row.text("category_group")] += row.number("promised");
    EXPECT_TRUE(table("monster").findRow("rare", row.text("rarity")))
        << "no monster of rarity " << row.text("rarity");
  }
  // Rates are parts of 100000. The promised column adds up to 0 in a group without a promise, and
  // otherwise has to share out the full 100000 as well.
  for (const auto& [group, sum] : sums) {
    EXPECT_EQ(100000, sum) << "group " << group;
    EXPECT_TRUE(promised[group] == 0 || promised[group] == 100000) << "group " << group;
  }
  for (const auto& gacha : table("gacha")) {
    // A box is emptied prize by prize and has no need of rates, so its group may be missing from
    // the sums.
    constexpr std::int64_t ofBox = 3;
    EXPECT_TRUE(gacha.number("category") == ofBox || sums.contains(gacha.text("category_group")))
        << gacha.text("name");
    EXPECT_TRUE(table("item").findRow("itemID", gacha.text("cost_id"))) << gacha.text("name");
  }
}

TEST_F(Content, GachasDrawWhatTheirTablesShow) {
  constexpr int draws = 100000;  // as many as the parts of a rate
  // One seeded generator serves the groups in turn. The results are the same in each run, but a
  // change to an early group also changes what the later ones draw.
  std::mt19937_64 dice(1);
  for (const char* group : {"1", "2", "3", "4"}) {
    const GachaOdds odds(world, group);
    std::map<std::string, double> drawn;
    for (int i = 0; i < draws; ++i) ++drawn[odds.draw(dice)];
    double all = 0;
    for (const Json& rarity : odds.shown()) {
      double ofRarity = 0;
      for (const auto& [monster, rate] : rarity.at("monster_rate").items()) {
        // With as many draws as a rate has parts, the rate is also the expected count. The margin
        // is about four standard deviations: a monster with a rate of 900 may turn up 780 to 1020
        // times.
        EXPECT_NEAR(drawn[monster], rate, 4 * std::sqrt(rate.get<double>())) << group << ": " << monster;
        ofRarity += drawn[monster];
      }
      EXPECT_NEAR(ofRarity, rarity.at("rare_rate"), 4 * std::sqrt(rarity.at("rare_rate").get<double>()));
      all += ofRarity;
    }
    // A monster that is drawn but not listed by shown() is missing from this sum.
    EXPECT_EQ(all, draws) << "group " << group << " draws what it does not show";
  }
  // The poster of the diamond gacha promises this for the last of ten draws.
  const GachaOdds promising(world, "1");
  std::map<std::int64_t, int> last;
  // With a chance of one in ten for rarity 5, 10000 draws give about 1000 with a standard
  // deviation of 30, so the margin of 120 is again four of them.
  for (int i = 0; i < 10000; ++i) ++last[table("monster").row("id", promising.drawLast(dice)).number("rare")];
  EXPECT_EQ(last[4] + last[5], 10000);
  EXPECT_NEAR(last[5], 1000, 120);
}

TEST_F(Content, MonstersCanGrowToTheirLastLevel) {
  for (const auto& row : table("monster")) {
    const Growth::Species& kind = world.growth.species(row.text("id"));
    // Asks for the very last level, so growth tables that end too early are noticed here and not
    // when a player gets there.
    ASSERT_NO_THROW(world.growth.monsterLevel(kind, kind.lastLevel)) << row.text("name");
    EXPECT_GT(world.growth.skillNeed(kind, 1), 0) << row.text("name") << " has no skill that grows";
  }
}

TEST_F(Content, EveryPortalHasItsNameAndItsBosses) {
  for (int theme = 1; theme <= 9; ++theme) {
    EXPECT_NE(world.gazetteer.word("ending" + std::to_string(theme), 0), "")
        << "no words for theme " << theme;
  }
  for (const char* type : {"0", "1"})
    EXPECT_TRUE(table("portal_boss_base").findRow("boss_type", type)) << type;
}

TEST_F(Content, RanksBringNewKindsUntilAllCanBeMet) {
  std::set<std::string> met;
  std::vector<std::int64_t> ranksWithNews;
  for (const auto& rank : table("user_level")) {
    // The rank's levelPlatoon selects rows of enemy_table, with popType 1 if it is 0 and popType 5
    // otherwise, and their platoonGroupID leads to the enemies. met is kept from rank to rank, so
    // a rank has news only if it adds an enemy that no earlier row brought. The result therefore
    // depends on the order of the rows in user_level.
    const std::size_t before = met.size();
    const std::string& platoon = rank.text("levelPlatoon");
    for (const auto& way : table("enemy_table")) {
      if (way.text("popType") != (platoon == "0" ? "1" : "5") || way.text("decisionValue") != platoon)
        continue;
      for (const auto& row : table("platoon_group"))
        if (row.text("platoonGroupID") == way.text("platoonGroupID")) met.insert(row.text("enemyID"));
    }
    if (met.size() > before) ranksWithNews.push_back(rank.number("level"));
  }
  EXPECT_EQ(ranksWithNews, (std::vector<std::int64_t>{1, 8, 15, 22, 30}));
  // Compares just the counts, since met holds the ids of enemies and not of monsters.
  EXPECT_EQ(met.size(), table("monster").size());
}

TEST_F(Content, AWildMonsterIsAsRareAsTheOneThatJoins) {
  // Rarity is written down in three tables. These loops tie enemy to monster and platoon_group to
  // enemy, so whoever changes it in one table has to change it in the others.
  for (const auto& enemy : table("enemy"))
    EXPECT_EQ(enemy.text("rarity"), table("monster").row("id", enemy.text("pickupMonsterID")).text("rare"));
  for (const auto& row : table("platoon_group"))
    EXPECT_EQ(row.text("rarity"), table("enemy").row("id", row.text("enemyID")).text("rarity"));
}
