/*
 * Checks what belongs to a player: items, monster book, box, teams, passive skills, options, the
 * monsters on the map and the sorted lists. The fixture makes a new game with two master monsters,
 * and the tests change the parts of its user and read them back. Some parts depend on others:
 * teams copy values from the box, passive skills are summed from the book and the trophies, and
 * options and spawn list pass through the preferences. Such a test has to fill the source before
 * it refreshes what depends on it.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/platform/Base64.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Preferences.h"
#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/data/CloneHelper.h"
#include "game/data/SortObject.h"
#include "game/data/player/UserGameInfoSerialize.h"

namespace {
using namespace Orvane;

// A new player in a game with a few master records.
struct Player : testing::Test {
  // The preferences are replaced first, so that no save of an earlier test is found. The monsters
  // come last because renew replaces the registry that holds them.
  Player() {
    engine::Preferences::use(nullptr);
    GameManager::renew();
    game().initGame();
    MonsterInfo flame, frost;
    flame.id = "101", flame.attack = 100, flame.attribute = ACTOR_ATTRIBUTE::FIRE, flame.passiveSkillID = 5;
    frost.id = "102", frost.race = 12, frost.attribute = ACTOR_ATTRIBUTE::COLD, frost.passiveSkillID = 6;
    game().master.dicMonster.publish({{"101", flame}, {"102", frost}});
  }
  ~Player() override { GameManager::renew(); }

  static UserGameInfo& user() { return *game().user; }
  static std::shared_ptr<const ItemInfo> item(const std::string& id, ITEMTYPE category = ITEMTYPE::HEAL) {
    ItemInfo record;
    record.itemID = id;
    record.itemCategory = category;
    return std::make_shared<const ItemInfo>(record);
  }
};

TEST_F(Player, ANewOneHasTheFirstValues) {
  EXPECT_EQ(user().level, 1);
  EXPECT_EQ(user().nextexp, 50);
  EXPECT_EQ(user().userMonsterMax, 50);
  EXPECT_EQ(user().getTutorialStep(), 0);
  EXPECT_EQ(user().getUserStep("FstMap"), 0);
  EXPECT_EQ(user().userInfo.faviorMonster, "101000010");
  EXPECT_EQ(user().userMonsterInfo.getMaxLevelFromAllMonster(), 1);
  EXPECT_EQ(user().userDeckInfo.getSelectDeck(), nullptr);
}

TEST_F(Player, SingleItemsNeverTouchTheStack) {
  UserItemInfo items;
  // Items with an empty third key share one stack, and addValue sums them: 4 and 6 make 10. An
  // item with its own key gets its own entry, and find passes over it. The calls of update below
  // set a value instead of adding to it, and add an entry when the key is new.
  items.addValue({item("9"), "", 4});
  items.addValue({item("9"), "", 6});
  items.addValue({item("9"), "uuid", 1});
  ASSERT_EQ(items.itemList.size(), 2u);
  EXPECT_EQ(items.find(ITEMTYPE::HEAL, "9")->value, 10);
  items.update({item("9"), "uuid", 5});
  EXPECT_EQ(items.find("9")->value, 10) << "the server spoke of the single one";
  EXPECT_EQ(items.itemList[1]->value, 5);
  items.update({item("9"), "", 3});
  EXPECT_EQ(items.find("9")->value, 3) << "the server's count replaces ours";
  items.update({item("9"), "other", 1});
  EXPECT_EQ(items.itemList.size(), 3u);
  EXPECT_EQ(items.addValue(ITEMTYPE::HEAL, "unknown", 1), nullptr);
  items.find("9")->value = 0;
  items.itemList.resize(1);
  EXPECT_FALSE(items.checkHaveItemType(static_cast<int>(ITEMTYPE::HEAL))) << "an empty stack is none";
}

TEST_F(Player, TheBookHasOneEntryAKind) {
  // The clock counts milliseconds and the book keeps seconds, hence 5000 below. The second addBook
  // runs with the clock released, so a rewritten entry would show another time.
  engine::Clock::use([] { return std::int64_t(5000000); });
  UserMonsterBookInfo book;
  EXPECT_TRUE(book.addBook("101"));
  engine::Clock::use({});
  EXPECT_FALSE(book.addBook("101"));
  EXPECT_EQ(book.getMonsterBook("101")->getTime, 5000);
  book.updateBook({.monsterID = "102", .highestLevel = 7});
  EXPECT_FALSE(book.possessionCheckisMonster("102"));
  book.updateBook({.monsterID = "102", .getMonster = true});
  EXPECT_TRUE(book.possessionCheckisMonster("102"));
  EXPECT_EQ(book.monsterBookList.size(), 2u);
}

TEST_F(Player, CopiesShareNothing) {
  UserMonsterInfo& box = user().userMonsterInfo;
  const std::string key = box.addNewMonster("101");
  ASSERT_EQ(key.size(), 32u);
  EXPECT_NE(key, game().master.getMonsterInfo("101")->actorGuid);
  const MonsterDic copy = CloneHelper::Clone(box.monsterDic);
  EXPECT_EQ(copy.at(key)->actorGuid, key) << "a plain copy keeps its key";
  copy.at(key)->level = 30;
  EXPECT_EQ(box.getMonsterInfo(key)->level, 1);
  EXPECT_EQ(box.addNewMonster("999"), "");
  // This shared copy keeps the record alive after the box has let go of it, which the last line
  // relies on.
  const auto held = box.getMonsterInfo(key);
  EXPECT_EQ(box.removeMonster(*held), key);
  EXPECT_EQ(box.removeMonster(*held), "");
  EXPECT_EQ(held->id, "101");
}

TEST_F(Player, TeamsFollowTheBox) {
  UserDeckInfo& decks = user().userDeckInfo;
  EXPECT_FALSE(decks.addDeck()) << "the box is empty";
  user().userMonsterInfo.addNewMonster("101");
  const std::string favourite = user().userMonsterInfo.addNewMonster("102");
  ASSERT_TRUE(decks.addDeck());
  // The favourite of a new player is 101000010, which is not in this box, so the monster added
  // first leads the team. Later teams start with 102 once it is the favourite.
  EXPECT_EQ(decks.getDeckInfo(0)->member[0].m_monsterID, "101");
  user().userInfo.faviorMonster = "102";
  ASSERT_TRUE(decks.addDeck() && decks.addDeck());
  EXPECT_FALSE(decks.addDeck()) << "three are the most";
  DeckInfo& deck = *decks.getDeckInfo(1);
  EXPECT_EQ(deck.member[0].m_monsterKey, favourite);
  user().userMonsterInfo.getMonsterInfo(favourite)->level = 8;
  decks.refresh();
  EXPECT_EQ(deck.member[0].m_level, 8);
  user().userMonsterInfo.monsterDic.clear();
  decks.refresh();
  EXPECT_EQ(deck.member[0].m_level, 8) << "a sold monster leaves its last values";
  // Deleting a member leaves its key in place, so a key alone does not tell that the slot is in
  // use. Count the members instead.
  deck.getMember(0)->deleteMember();
  EXPECT_EQ(deck.memberCount(), 0);
  EXPECT_EQ(deck.member[0].m_monsterKey, favourite);
  EXPECT_EQ(deck.getMember(5), nullptr);
  deck.heal_item_id = "9";
  EXPECT_EQ(deck.heal_item_count(), 0);
  user().userItemInfo.addValue({item("9"), "", 7});
  EXPECT_EQ(deck.heal_item_count(), 7);
}

// Passive skill 5 has two stages that strengthen fire monsters and the monster itself. Skill 6 affects all
// dragons.
struct PassiveSkills : Player {
  // A stage lists the skill, its number, the level it needs and its effect. Skill 5 thus gives
  // effect 1 from level 10 and effect 2 from level 20. Skill 7 has the tap effect and belongs to
  // no monster; the trophies use it.
  PassiveSkills() {
    const auto effect = [](int id, PASSIVESKILL_TYPE type, int sType, float value, int attribute, int race) {
      return std::pair<const int, MasterPassiveSkillStateInfo>(
          id, {id, "", "", 0, value, static_cast<int>(type), attribute, race, sType});
    };
    using T = PASSIVESKILL_TYPE;
    game().master.dicPassiveSkillStateInfo.publish(
        {effect(1, T::ATTRIBUTE, 0, 20.9f, 1, 0), effect(2, T::MYSELF, 1, 10, 0, 0),
         effect(3, T::RACE, 6, 0.5f, 0, 12), effect(4, T::TAP, 8, 3, 0, 0)});
    game().master.dicPassiveSkillInfo.publish(
        {{5, {{5, 1, 10, 1}, {5, 2, 20, 2}}}, {6, {{6, 1, 1, 3}}}, {7, {{7, 1, 1, 4}}}});
  }
  UserPassiveSkillInfo& totals = user().userPassiveSkillInfo;
};

TEST_F(PassiveSkills, EveryStageCountsOnce) {
  // At level 9 no stage is reached. At 25 both are, and further calls must not add them again. The
  // book entry 404 has no master record and must do no harm.
  user().userMonsterBookInfo.monsterBookList = {{.monsterID = "101", .highestLevel = 9},
                                                {.monsterID = "404"}};
  totals.addPassiveSkillFromDic();
  EXPECT_EQ(totals.getStateAttr(1)->attackValue, 0);
  user().userMonsterBookInfo.monsterBookList[0].highestLevel = 25;
  totals.addPassiveSkillFromDic();
  totals.addPassiveSkillFromDic();
  MonsterInfo monster = *game().master.getMonsterInfo("101");
  EXPECT_FALSE(totals.addPassiveSkill(monster, true));
  EXPECT_EQ(totals.getStateAttr(1)->attackValue, 20);
  EXPECT_EQ(totals.getStateMyself("101")->attackRate, 10);

  // The rate comes before the fixed value: 550 and a tenth make 605, and 20 more make 625. The
  // other way round it would be 627. The 20 was 20.9 in the table and lost its fraction.
  monster.attack = 550;
  totals.calcPassiveSkill(monster);
  EXPECT_EQ(monster.attack, 625);
  EXPECT_EQ(monster.maxAttack, 625);
  monster.attack = 9;
  monster.passiveSkillID = 99;
  EXPECT_EQ(totals.calcPassiveSkill(monster).attack, 29)
      << "its own bonus is for the monster with that skill";
  // calcPassiveSkill writes into the monster it gets, so this call starts from 29. As the monster
  // is no longer of fire, nothing is added; a fire monster would reach 49.
  monster.attribute = ACTOR_ATTRIBUTE::WIND;
  EXPECT_EQ(totals.calcPassiveSkill(monster).attack, 29);
}

TEST_F(PassiveSkills, SpeedIsASpanThatShrinks) {
  totals.allState.speedRate = 10;
  totals.allState.speedValue = 0.2f;
  MonsterInfo monster;
  monster.speed = 1.5f;
  // Here too the rate goes first: 1.5 less a tenth is 1.35, less 0.2 is 1.15. With 0.2 at the
  // start the result would fall below zero, so it stops at 0.1.
  EXPECT_FLOAT_EQ(totals.calcPassiveSkill(monster).speed, 1.15f);
  monster.speed = 0.2f;
  EXPECT_FLOAT_EQ(totals.calcPassiveSkill(monster).maxSpeed, 0.1f);
}

TEST_F(PassiveSkills, TrophiesWaitForTheirRecords) {
  // Trophy 31 has a skill and later a record, 32 has a record but no skill, and 33 never gets a
  // record. Only 31 may count, and only once however often the update runs.
  user().userTrophyInfo.userTrophyList = {{31, 7}, {32, 0}, {33, 7}};
  totals.updateTrophyPassiveSkill();
  EXPECT_EQ(totals.tapState.tapValue, 0);
  MasterTrophyInfo trophy;
  trophy.GroupID = 4;
  game().master.dicTrophyIDInfo.publish({{31, trophy}, {32, {}}});
  totals.updateTrophyPassiveSkill();
  totals.updateTrophyPassiveSkill();
  EXPECT_EQ(totals.tapState.tapValue, 3);
  EXPECT_EQ(totals.getTorophyPassiveSkill(31)->groupID, 4);
  EXPECT_EQ(totals.getTorophyPassiveSkill(32), nullptr);
  EXPECT_EQ(user().userTrophyInfo.count(true), 2);
  totals.StateIDSet();
  EXPECT_EQ(totals.tapState.tapValueID, 4);
  EXPECT_EQ(totals.getState().size(), 21u);
}

TEST_F(Player, OptionsComeBackOrStartAnew) {
  UserOptionInfo& options = game().userOptionInfo;
  options.SEvolume(1.7f);
  options.BGMvolume(0.35f);
  options.mute = true;
  options.shareAuto = false;
  options.SortData[NowMode::Sell] = SortState::Atack;
  options.SortType[NowMode::Sell] = AscDesc::Asc;
  UserGameInfoSerialize::saveOptionInfo();
  options.SetInit(false);
  // This happens after the save, so a load that also restored filters would undo it.
  options.rareFilter[NowMode::Sell][5] = false;
  ASSERT_TRUE(UserGameInfoSerialize::loadOptionInfo());
  EXPECT_EQ(options.SEvolume(), 1);
  EXPECT_EQ(options.BGMvolume(), 0.35f);
  EXPECT_TRUE(options.mute);
  EXPECT_FALSE(options.shareAuto);
  EXPECT_EQ(options.SortData[NowMode::Sell], SortState::Atack);
  EXPECT_EQ(options.SortType[NowMode::Sell], AscDesc::Asc);
  EXPECT_EQ(options.SortData[NowMode::Book], SortState::Rarity);
  EXPECT_FALSE(options.rareFilter[NowMode::Sell][5]) << "filters are not stored and stay";

  // However a save is damaged, it must either be read completely or not at all.
  const std::string saved = engine::Preferences::current().text("OPTIONINFO");
  const std::string bytes = *engine::fromBase64(saved);
  std::string flipped = bytes, newer = bytes;
  flipped[bytes.size() / 2] ^= 1;
  newer[7] = '9';
  // The cases are no save, text that is none, a save cut to about half, one flipped bit, and
  // another character at index 7. The cut is a multiple of four characters, so it is still valid
  // Base64 and has to be caught by its content. The flipped bit leaves the length as it was.
  for (const std::string& damaged :
       {std::string(), std::string("no save"), saved.substr(0, saved.size() / 8 * 4),
        engine::toBase64(flipped), engine::toBase64(newer)}) {
    engine::Preferences::current().set("OPTIONINFO", damaged);
    EXPECT_FALSE(UserGameInfoSerialize::loadOptionInfo());
    EXPECT_EQ(options.SEvolume(), 0.5f);
    // Without another value here, the next round could not tell a reset from options left
    // untouched.
    options.SEvolume(0.9f);
  }
}

TEST_F(Player, TheMapsMonstersComeBack) {
  EXPECT_FALSE(UserGameInfoSerialize::loadMapSpawnList());
  MapSpawnList& list = user().mapSpawnList;
  list.isStartSpawn = true;
  list.lastSpawnTime = Util::UTtoDT(1700000000);
  // The latitude has 17 digits and is compared exactly, so a save that went through a float or
  // rounded its text would fail.
  list.mapSpawns.push_back({.m_actorGuid = "key", .m_lat = 35.681236123456789, .m_enemyID = "11"});
  UserGameInfoSerialize::saveMapSpawnList();
  list = {};
  ASSERT_TRUE(UserGameInfoSerialize::loadMapSpawnList());
  EXPECT_EQ(list.lastSpawnTime, Util::UTtoDT(1700000000));
  EXPECT_EQ(list.mapSpawns.at(0).m_lat, 35.681236123456789);
}

using Spawn = MapSpawnList::MapSpawnInfo;

TEST_F(Player, TheMapStartsWithWhatTheServerRemembers) {
  user().lastRareAttacked = 1700000000;
  user().lastNestAttacked = 1700005000;
  game().restoreMapSpawnList();
  const MapSpawnList& list = user().mapSpawnList;
  EXPECT_TRUE(list.isStartSpawn);
  EXPECT_EQ(list.rareLastTime, Util::inJapan(1700000000));
  EXPECT_EQ(list.rareSpawnCoolTime, 1440);
  EXPECT_EQ(list.nestLastTime, Util::inJapan(1700005000));
  EXPECT_EQ(list.lastSpawnTime, minimumDate) << "the first monsters come at once";
  user().mapSpawnList = {};
  EXPECT_TRUE(UserGameInfoSerialize::loadMapSpawnList()) << "a new list is stored";
}

TEST_F(Player, OneNestAndOneRareMonsterComeBack) {
  const Spawn nest{.m_popType = 2, .m_appearTime = 1}, wild{.m_actorGuid = "w", .m_popType = 1};
  const Spawn rare{.m_actorGuid = "r", .m_popType = 5, .m_bRare = true};
  struct Case {
    int level;
    std::vector<Spawn> spawns;
    bool nestIsOut;
    std::string left;
    bool nestIsOutAfter, isStored;
  };
  // Case one drops the second nest and the second rare monster and keeps the order of the rest. In
  // case two, level 2 is too low for a nest, so both go and the flag is cleared. In case three the
  // flag claims a nest that the list lacks, and from level 3 on that is put right. In case four
  // the level is 2 and the flag stays. Only the cases that clear the flag store the list.
  for (const Case& c : {Case{5, {nest, wild, rare, nest, rare, wild}, true, "nwrw", true, false},
                        Case{2, {nest, rare, nest}, true, "r", false, true},
                        Case{3, {wild}, true, "w", false, true}, Case{2, {wild}, true, "w", true, false}}) {
    engine::Preferences::current().erase("MAPSPAWNLIST");
    user().level = c.level;
    MapSpawnList& list = user().mapSpawnList;
    list.isStartSpawn = true;
    list.isNestSpawn = c.nestIsOut;
    list.mapSpawns = c.spawns;
    game().restoreMapSpawnList();
    std::string left;
    for (const Spawn& spawn : list.mapSpawns) left += spawn.isNest() ? "n" : spawn.m_actorGuid;
    EXPECT_EQ(left, c.left);
    EXPECT_EQ(list.isNestSpawn, c.nestIsOutAfter) << c.left;
    EXPECT_EQ(engine::Preferences::current().has("MAPSPAWNLIST"), c.isStored) << c.left;
  }
}

// The options are saved together with the spawn list, even when the map was not opened in this run.
TEST_F(Player, AListNeverStartedReplacesNone) {
  user().mapSpawnList.isStartSpawn = true;
  user().mapSpawnList.mapSpawns.push_back({.m_actorGuid = "w", .m_popType = 1});
  UserGameInfoSerialize::saveMapSpawnList();
  user().mapSpawnList = {};
  // The list is empty and not started, so this save must leave the stored one with w alone.
  UserGameInfoSerialize::saveMapSpawnList();
  game().restoreMapSpawnList();
  ASSERT_TRUE(user().mapSpawnList.getMapSpawnInfo("w"));
  UserGameInfoSerialize::saveMapSpawnList(MapSpawnList());
  user().mapSpawnList = {};
  game().restoreMapSpawnList();
  EXPECT_TRUE(user().mapSpawnList.isStartSpawn) << "or nothing would ever come up on the map again";
}

TEST_F(Player, ListsStandInTheirOrder) {
  const auto monster = [](const std::string& id, int objid, int level, float speed) {
    auto made = std::make_shared<MonsterInfo>();
    made->id = id, made->objid = objid, made->level = level, made->speed = speed;
    return made;
  };
  const MonsterDic box = {{"a", monster("9", 1, 3, 1.5f)},
                          {"b", monster("10", 2, 3, 0.5f)},
                          {"c", monster("9", 5, 3, 2)},
                          {"d", monster("9", 1, 7, 1.5f)},
                          {"e", monster("9", 1, 3, 3)}};
  game().initSortObject();
  SortObject& sort = *game().GetSortObject();
  sort.NowModeSet(NowMode::Sell);
  const auto order = [&](SortState by, AscDesc direction) {
    sort.SetSortMode(by);
    sort.SetSortType(direction);
    std::string keys;
    for (const auto& [key, one] : sort.SortStart(box)) keys += key;
    return keys;
  };
  // Equal levels are ordered by id and then by objid, both in the chosen direction. As text, 9 is
  // above 10, so b comes last, and c leads the others with its objid 5. a and e are alike in all
  // three and keep their order. Ascending must not simply turn the result round, or e would come
  // before a.
  EXPECT_EQ(order(SortState::Level, AscDesc::Desc), "dcaeb")
      << "ids are texts; those alike stay as they stood";
  EXPECT_EQ(order(SortState::Level, AscDesc::Asc), "baecd");
  EXPECT_EQ(order(SortState::Spd, AscDesc::Asc), "badce");
  EXPECT_EQ(order(SortState::ID, AscDesc::Asc), "badec");
  EXPECT_EQ(game().userOptionInfo.SortData.at(NowMode::Book), SortState::Rarity) << "each screen has its own";
  // The call switches the value and returns the new one, so the same call twice ends where it
  // began.
  EXPECT_FALSE(sort.setRareFilterValue(5));
  EXPECT_TRUE(sort.isRareFilterOn());
  EXPECT_TRUE(sort.setRareFilterValue(5));
  EXPECT_FALSE(sort.isRareFilterOn());
  EXPECT_EQ(SortObject::GetStringSortMode(3), "エラー");
}

}  // namespace

TEST(SpawnList, TheFirstNestMayStayFromLevelThree) {
  for (const int level : {2, 3}) {
    Orvane::MapSpawnList list;
    list.mapSpawns.push_back({.m_popType = static_cast<int>(Orvane::POPTYPE::NEST)});
    ASSERT_TRUE(list.mapSpawns[0].isNest());
    list.repair(level);
    EXPECT_EQ(list.mapSpawns.size(), level == 3 ? 1u : 0u);
  }
}

TEST(CloneHelper, CopiesTheTeamsToo) {
  Orvane::UserDeckInfo teams;
  teams.deckList = {std::make_shared<Orvane::DeckInfo>()};
  // The list holds shared pointers, so a plain copy of it would point to the same team, and the
  // new name would appear in the original too.
  Orvane::CloneHelper::Clone(teams).deckList[0]->deckname = "copy";
  EXPECT_EQ(teams.deckList[0]->deckname, std::nullopt);
}
