/*
 * Damages a private copy of the game's content and checks that checkContent() reports the damage
 * in the expected words. SetUp() makes the copy, replace() changes one place in it, and
 * expectFault() runs the checker and searches its messages. The finished files come from the build
 * folder, so the content must have been built before these tests run. The last test concerns only
 * spread(), which expands patterns of names.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/checker/Names.h"

namespace fs = std::filesystem;

namespace {

// A copy of the game's content, in which each test breaks one thing. The finished files are those of the
// build.
class Checker : public testing::Test {
 protected:
  void SetUp() override {
    // Remains of an aborted run must go first, because fs::copy without an overwrite option fails
    // on files that exist.
    fs::remove_all(root);
    for (const char* folder : {"tables", "server", "text", "expected", "monsters"}) {
      fs::create_directories(root / "content");
      fs::copy(fs::path(SOURCE_DIR) / "content" / folder, root / "content" / folder,
               fs::copy_options::recursive);
    }
    // fs::copy creates the last folder of its target but not the parents, so game must exist
    // before game/data is copied.
    fs::create_directories(root / "game");
    fs::copy(fs::path(SOURCE_DIR) / "game/data", root / "game/data", fs::copy_options::recursive);
  }
  void TearDown() override { fs::remove_all(root); }

  // Changes only the first place where the old text stands. If there is none, the ASSERT ends this
  // method but not the test, and the file stays as it was.
  void replace(const fs::path& file, const std::string& old, const std::string& text) {
    std::string all = readFile(root / file);
    const std::size_t at = all.find(old);
    ASSERT_NE(at, std::string::npos) << file << " has no " << old;
    writeFile(root / file, all.replace(at, old.size(), text));
  }

  [[nodiscard]] std::vector<std::string> faults() const {
    return checkContent(Workshop(root / "content", fs::path(BUILD_DIR) / "data"));
  }

  // One matching message is enough, because a single change may break several rules at once.
  void expectFault(const std::string& part) const {
    const std::vector<std::string> all = faults();
    EXPECT_TRUE(std::any_of(all.begin(), all.end(),
                            [&](const std::string& fault) { return fault.find(part) != std::string::npos; }))
        << "no \"" << part << "\" among " << all.size() << " faults"
        << (all.empty() ? "" : ", first: " + all[0]);
  }

  // Each test has its own folder, because tests run in parallel.
  const fs::path root =
      fs::path(testing::TempDir()) / testing::UnitTest::GetInstance()->current_test_info()->name();
};

}  // namespace

// Comparing with an empty list, instead of asking for its size, makes a failure print the messages
// themselves.
TEST_F(Checker, TheGameIsWhole) { EXPECT_EQ(faults(), std::vector<std::string>()); }

TEST_F(Checker, FindsWhatBreaksATable) {
  const struct {
    const char *file, *old, *text, *fault;
  } cases[] = {
      {"tables/enemy.tsv", "\t101000010\t", "\t101000011\t",
       "pickupMonsterID 101000011 is not in monster.id"},
      {"tables/enemy.tsv", "11000101\t", "11000199\t", "enemy.id: no 11000101, which the code asks for"},
      {"tables/user_level.tsv", "\n7\t", "\n8\t", "user_level.tsv:8: level 8 follows 6"},
      {"tables/item_bait.tsv", "\n402\t1\t2", "\n402\t1\t3", "item_bait.value: 3 stands 2 times under 1"},
      {"tables/monster.tsv", "\t30\t6\t160\t", "\t31\t6\t160\t", "growType+rare+levelMax 2+1+31 is not in"},
      {"tables/user_level.tsv", "\n9\t", "\nneun\t", "level is no number: \"neun\""},
      {"server/drops.tsv", "\t18\n", "\tl8\n", "drops.tsv:2: percent is no number: \"l8\""},
      {"server/drops.tsv", "\t18\n", "\t 18\n", "drops.tsv:2: percent is no number: \" 18\""},
      {"server/drops.tsv", "\t1\t", "\t1.5\t", "count is no whole number: \"1.5\""},
      {"server/drops.tsv", "\t1\t", "\t9999999999\t", "count is no whole number: \"9999999999\""},
      {"server/gacha_box.tsv", "\n2\t", "\n1\t", "gacha_box.tsv:3: id 1 stands there twice"},
      {"tables/shop_item.tsv", "\n1002\t", "\n1001\t", "ShopItemID 1001 stands there twice"},
      {"tables/user_level.tsv", "\n1\t50\t1\t", "\n1\t50\t1o\t", "isNext is no whole number: \"1o\""},
      {"tables/enemy_level.tsv", "\t20\t40\n", "\t20\t4\n", "enemy_level.tsv:2: moneyMax is below moneyMin"},
      {"tables/monster.tsv", "\n101000020\t", "\n101000010\t", "comes twice: the client refuses the table"},
      {"tables/scenario.tsv", "\nFstMap\t1\t2", "\nFstMap\t\t2", "is empty: the client drops the row"},
      {"tables/gacha.tsv", "2026/01/01 00:00:00", "2026-01-01", "start_date is no date: 2026-01-01"},
      {"tables/campaign.tsv", "endDate", "stopDate", "no column endDate"},
      {"text/MasterSettings/dicItemInfo.txt", "numLimit numLimit", "itemID numLimit", "two rules for itemID"},
      {"text/MasterSettings/dicMonster.txt", "giftType giftType", "",
       "dicMonster.txt does not say who reads"},
      {"text/MasterSettings/dicMonster.txt", "giftType giftType", "giftType weight",
       "the FIELDS of MonsterInfo have no member weight (game/data/MonsterInfo.h)"},
  };
  for (const auto& one : cases) {
    // Names the case in each failure, since the failures inside replace() and expectFault() would
    // otherwise look alike for all rows.
    SCOPED_TRACE(one.fault);
    // All cases share one copy, so the file is put back after each. Otherwise faults would pile
    // up, and a later case might not find its old text: two of them replace the same "\t18\n".
    const std::string before = readFile(root / "content" / one.file);
    replace(fs::path("content") / one.file, one.old, one.text);
    expectFault(one.fault);
    writeFile(root / "content" / one.file, before);
  }
}

TEST_F(Checker, FindsNamesThatDoNotExist) {
  writeFile(root / "game/Shop.cpp",
            "load(\"Textures/UI/uiheader:icon_dia\");\n"
            "load(\"Textures/UI/uiheader:icon_diamond\");\n"
            "load(\"Textures/UI/uiheader:icon_\" + name);  // only the beginning of a name\n"
            "sound.PlaySE(\"SE-99SNORE\");\n"
            "navi.setTextAsset(\"FstSnore\");\n"
            "loader.load(\"ui/part\", \"item_snore\");\n");
  writeFile(root / "content/templates/Shop.xml",
            "<Object>\n<ShopScreen row=\"Prefabs/UI/Shop/Snore\"/></Object>");
  std::vector<std::string> all = faults();
  // Sorting makes the comparison independent of the order in which the checker looks at files. As
  // the whole list is compared, a superfluous fault fails the test too.
  std::sort(all.begin(), all.end());
  EXPECT_EQ(
      all,
      (std::vector<std::string>{
          "content/templates/Shop.xml:2 asks for the template Prefabs/UI/Shop/Snore, which does not exist",
          "game/Shop.cpp:2 asks for the sprite Textures/UI/uiheader:icon_diamond, which does not exist",
          "game/Shop.cpp:4 asks for the effect SE-99SNORE, which does not exist",
          "game/Shop.cpp:5 asks for the scenario FstSnore, which does not exist",
          "game/Shop.cpp:6 asks for the asset ui/part:item_snore, which does not exist"}));
}

// A range keeps its leading zeros, a choice may be empty, and the last group changes fastest: 3
// numbers times 2 endings give 6 names.
TEST(Names, Spread) {
  EXPECT_EQ(spread("a{08..10}_{x,}"),
            (std::vector<std::string>{"a08_x", "a08_", "a09_x", "a09_", "a10_x", "a10_"}));
}
