/*
 * Checks how replies turn into the player's data. The fixture publishes a few small tables first,
 * because monsters, items and rewards in a reply carry little more than ids and take their names
 * and values from there. load() then fills the player from one full reply, and later replies
 * change that player in part. The expected numbers follow from the tables in SetUp and the reply
 * in load(), so a change to either moves them.
 */
#include "game/data/player/PlayerDataUpdatedInfo.h"
#include "game/net/api/LoadUser.h"
#include "game/net/api/PresentCalls.h"
#include "game/net/api/RewardData.h"
#include "tests/game_net/NetTest.h"

namespace {
using namespace Orvane;
using namespace Orvane::Net::Api;

// A small set of tables: one type of monster whose values show the rules of growing, and one item.
class PlayerData : public NetTest {
 protected:
  void SetUp() override {
    NetTest::SetUp();
    MasterGameInfo& master = game().master;
    MonsterInfo kind;
    kind.id = "101";
    kind.name = "ひのこ";
    // Growth type and rarity choose the curve: the 1 and the 2 here are the outer and inner keys
    // of dicMonsterLevelup below.
    kind.growType = 1;
    kind.rare = 2;
    kind.attack = 100, kind.maxAttack = 1100;
    // The highest value lies below the first one on purpose, so that growth is negative and shows
    // which way it is rounded.
    kind.defence = 10, kind.maxDefence = 5;
    kind.hp = 7, kind.maxHP = 7;
    master.dicMonster.publish({{"101", kind}});
    std::vector<MasterMonsterLevelupInfo> curve(3);
    for (int level = 1; level <= 3; ++level) {
      curve[level - 1].level = level;
      // The values are percentages of the way from the lowest to the highest value, each counted
      // from the start and not added up. Level 3 has less than level 2, so a sum or a mixed-up row
      // would show.
      curve[level - 1].grow = level == 2 ? 45 : level == 3 ? 30 : 0;
    }
    master.dicMonsterLevelup.publish({{1, {{2, curve}}}});
    ItemInfo item;
    item.itemID = "7";
    item.itemCategory = ITEMTYPE::HEAL;
    item.itemNamePrintable = "くすり";
    master.dicItemInfo.publish({{"7", item}});
    MasterUserLevelTable row;
    row.needExp = 120;
    master.dicUserLevelTable.publish({{4, row}});
  }

  static UserGameInfo& user() { return *game().user; }

  // The reply is full of gaps: a monster of unknown type, places in a team that are null, empty or
  // name nobody, and items that no table has. It must still be read as a success. The ASSERT
  // leaves only this function, so the test itself would go on.
  void load() {
    const auto call = send<LoadUser>(nullptr);
    answer(R"({"Status":0,"ApiResponse":{"errorcode":0,
      "user_info":{"level":4,"money":50,"user_steps":{"Tutorial":3}},
      "profil":{"user_id":12,"name":"ソラ","relationids":null},
      "currency":{"total":9,"charged":4,"free":5},
      "monsters":[
        {"monster_id":1,"monster_type":"101","monster_uuid":"a","state":"DEFAULT","level":2},
        {"monster_id":2,"monster_type":"101","monster_uuid":"b","state":"DEAD","level":3},
        {"monster_id":3,"monster_type":"999","monster_uuid":"c","state":"DEFAULT","level":1}],
      "decks":[{"deck_name":"一","members":["b",null,"","nobody","a"]},{"deck_name":"二","members":["a"]}],
      "selected_decks":{"nest_deck":1},
      "items":[{"item_category":17,"item_id":"7","value":3},{"item_category":17,"item_id":"0"},
               {"item_category":17,"item_id":"101","value":1},{"item_category":100,"item_id":"55","value":1}],
      "books":{"monsterBookList":[{"monsterID":"101","getMonster":true,"highestLevel":3}]}}})");
    ASSERT_TRUE(call->GetResponse().success);
    game().ResponseParse(call->GetResponse());
  }
};

TEST_F(PlayerData, BecomesThePlayer) {
  user().userInfo.uuid = "of this device";
  load();
  EXPECT_EQ(user().nextexp, 120);
  EXPECT_EQ(user().getTutorialStep(), 3);
  EXPECT_EQ(user().userInfo.userName, "ソラ");
  // The reply brings no uuid, so the one set before loading has to stay.
  EXPECT_EQ(user().userInfo.uuid, "of this device");
  EXPECT_EQ(user().userInfo.gamePurchase, 9);

  ASSERT_EQ(user().userMonsterInfo.count(), 2) << "a monster that no table knows is left out";
  // Level 2 stands at 45 percent: 100 + (1100 - 100) * 45 / 100 = 550.
  EXPECT_EQ(user().userMonsterInfo.getMonsterInfo("a")->attack, 550);
  // Level 3 stands at 30 percent: (5 - 10) * 30 / 100 is -1.5, cut to -1, and 10 - 1 = 9. Rounding
  // down would give 8.
  EXPECT_EQ(user().userMonsterInfo.getMonsterInfo("b")->defence, 9) << "the rest is cut off toward zero";
  EXPECT_EQ(user().userMonsterInfo.getMonsterInfo("b")->m_state, MONSTER_STATE::DEAD);

  const auto& teams = user().userDeckInfo;
  ASSERT_EQ(teams.deckCount, 2);
  EXPECT_EQ(teams.deckList[0]->memberCount(), 2);
  // Members keep their places, so "a" stays in the fifth one although the three before it are
  // empty.
  EXPECT_EQ(teams.deckList[0]->member[4].m_attack, 550);
  // The number of the selected team counts from 0, so 1 is the second team.
  EXPECT_EQ(teams.getSelectNestDeck()->deckname, "二");
  EXPECT_EQ(UserData::getUserDecks(user()).at(0).members, (std::vector<std::string>{"b", "", "", "", "a"}));

  const auto& items = user().userItemInfo.itemList;
  ASSERT_EQ(items.size(), 2u);
  EXPECT_EQ(items[0]->itemInfo.get(), game().master.getItemInfo("7"));
  // Id 101 is found in the monster table and becomes a monster, although the reply files it under
  // category 17. Ids 0 and 55 are in neither table and are left out.
  EXPECT_EQ(items[1]->itemInfo->itemCategory, ITEMTYPE::MONSTER);
  EXPECT_EQ(items[1]->itemInfo->itemName(), "ひのこ");
}

TEST_F(PlayerData, IsPatchedByReplies) {
  load();
  const auto apply = [](const char* delta) {
    engine::fromJson<PlayerDataUpdatedInfo>(engine::Json::parse(delta)).apply();
  };
  apply(R"({"updated_currency":{"total":2}})");
  EXPECT_EQ(user().userInfo.gamePurchase, 2);
  EXPECT_EQ(user().money, 50) << "what the reply lacks stays";

  // The parts of a reply depend on each other. The team names "d", which arrives in this same
  // reply, and "b", which it deletes, so the monsters have to be brought up to date before the
  // teams. Deleting the unknown "x" does no harm.
  apply(
      R"({"deleted_monsters":[{"monster_type":"101","monster_uuid":"b"},{"monster_type":"101","monster_uuid":"x"}],
            "updated_monsters":[{"monster_type":"101","monster_uuid":"a","level":3},
                                {"monster_type":"101","monster_uuid":"d","level":1}],
            "updated_decks":[{"deck_name":"新","members":["d",null,null,null,"b"]}],
            "updated_items":[{"item_category":17,"item_id":"7","value":1}],
            "updated_userdata":{"level":4,"money":70,"user_steps":{"Tutorial":0}}})");
  // Two monsters, less "b", plus "d".
  EXPECT_EQ(user().userMonsterInfo.count(), 2);
  // Level 3 again, at 30 percent: 100 + 1000 * 30 / 100 = 400.
  EXPECT_EQ(user().userMonsterInfo.getMonsterInfo("a")->attack, 400);
  // The list of teams is replaced as a whole, not merged: one team is left of two.
  ASSERT_EQ(user().userDeckInfo.deckCount, 1);
  EXPECT_EQ(user().userDeckInfo.deckList[0]->memberCount(), 1);
  EXPECT_EQ(user().userDeckInfo.selected_deck.monsters_nest, 1);
  // The value in the reply is the new stock and not a difference, so 3 becomes 1.
  EXPECT_EQ(user().userItemInfo.find("7")->value, 1);
  EXPECT_EQ(user().money, 70);
  // A step of 0 in the reply does not set the tutorial back.
  EXPECT_EQ(user().getTutorialStep(), 3);
}

TEST_F(PlayerData, RewardsTakeTheirNamesFromTheTables) {
  OrvApiBase::BaseResponse reply;
  reply.ApiResponse = engine::Json::parse(R"({"odd":5,"rewards":[null,
    {"reward":{"itemInfo":{"itemCategory":100,"itemID":"101"}},"reward_count":1},
    {"reward":{"itemInfo":{"itemCategory":17,"itemID":"7"},"value":2},"reward_count":2}]})");
  // A key that is missing or holds no list gives an empty list instead of an error.
  EXPECT_TRUE(RewardData::getRewardItemList(reply, "absent").empty());
  EXPECT_TRUE(RewardData::getRewardItemList(reply, "odd").empty());
  const auto items = RewardData::getRewardItemList(reply, "rewards");
  // The null entry stays in the list as a reward without an item, so the others keep their
  // positions.
  ASSERT_EQ(items.size(), 3u);
  EXPECT_FALSE(items[0].reward.itemInfo);
  EXPECT_EQ(items[1].reward.itemInfo->itemName(), "ひのこ");
  EXPECT_EQ(items[2].reward.itemInfo.get(), game().master.getItemInfo("7"));
}

// The count of failed presents is required and the count of expired ones is not: the first reply
// lacks the latter and succeeds, the second lacks the former and fails although its errorcode is
// 0.
TEST_F(PlayerData, PresentsMayComeWithoutTheNumberOfThoseThatRanOut) {
  for (const auto& [counts, success] : {std::pair(R"("received_counts":1,"failed_counts":2)", true),
                                        {R"("received_counts":1,"expired_counts":2)", false}}) {
    const auto call = send<ReceivePresent>(nullptr);
    answer(R"({"Status":0,"ApiResponse":{"errorcode":0,)" + std::string(counts) + "}}");
    EXPECT_EQ(call->GetResponse().success, success) << counts;
  }
}

}  // namespace
