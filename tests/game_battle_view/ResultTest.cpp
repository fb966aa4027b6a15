/*
 * Walks through the pages that follow a battle and checks their texts, their dialogs and the way
 * out. Some tests win a fight and so reach the pages as a player does; others pass a made-up
 * ViewState to open(), which allows results that one fight would hardly give. next() leads from
 * page to page, and the callback given to the view counts in `completed` how often it has ended.
 * The curve of the level badge is tested by itself, without a game.
 */
#include "engine/draw/DrawOrder.h"
#include "engine/ui/Slider.h"
#include "game/battle_view/result/BattleResultMonsterLevelUp.h"
#include "game/battle_view/result/NewBattleResultView.h"
#include "game/battle_view/result/PlayerResultView.h"
#include "tests/BattleTest.h"
#include "tests/PreparedWorld.h"

using namespace Orvane;

class ResultTest : public BattleTest {
 protected:
  using ViewState = NewBattleResultView::ViewState;

  // Copies the items out of the master tables. Each id must exist there, because what is found is
  // dereferenced at once.
  static ViewState::Rewards rewards(std::initializer_list<const char*> ids) {
    ViewState::Rewards made;
    for (const char* id : ids)
      made.emplace_back().reward = {std::make_shared<ItemInfo>(*game().master.getItemInfo(id)), "", 3};
    return made;
  }
  // Three levels at once, and more rewards than boxes to show them.
  static ViewState greatVictory(BATTLEMODE mode) {
    ViewState state;
    state.mode = mode;
    state.newRecord = true;
    // 1234 coins, then experience that ends at 60, then a rank that rises by 3 from 1 to 4. The
    // nest page is checked against these numbers.
    state.playerParam = {1234, {.get = 300, .before = 20, .after = 60}, {.get = 3, .before = 1, .after = 4}};
    state.rewardParam.rewardDrop =
        rewards({"301", "302", "401", "411", "421", "431", "441", "499", "501", "502", "311", "312"});
    return state;
  }
  void open(const ViewState& state) {
    NewBattleResultView::create(state, [this] { ++completed; });
    appears("NewBattleResultLayer(Clone)");
  }
  // The waits on both sides give the page time to settle before the tap and the tap time to work
  // before the next lookup.
  void next() {
    appears("Foot/Next");
    player.wait(8);
    player.tapPath("Foot/Next");
    player.wait(8);
  }

  // Everything that is drawn on the page, with its position.
  static std::vector<std::string> picture(const std::string& page) {
    std::vector<std::string> drawn;
    for (const Drawable* part :
         ScriptedPlayer::find("NewBattleResultLayer(Clone)/" + page).allInChildren<Drawable>()) {
      const Rect at = part->object().worldBounds();
      const auto* words = dynamic_cast<const Text*>(part);
      // The alpha belongs to the picture, so a fade that was cut off halfway is noticed even if
      // all parts stand in the right place. Parts that are no Text leave the last field empty.
      drawn.push_back(fmt::format("{} {} {} {} {} {} {}", part->object().path(), at.x, at.y, at.w, at.h,
                                  part->color.a, words ? words->text : ""));
    }
    return drawn;
  }

  // Goes on counting over several calls of open(), so a test that repeats the show sets it back
  // itself.
  int completed = 0;
};

TEST_F(ResultTest, AVictoryIsToldPageByPageAndLeadsBack) {
  // With 45 experience the player is so close to rank 2 that this one victory opens the rank
  // dialog.
  PreparedWorld(server).monsters(3).fullTeam().set("exp", 45);
  goHome();
  meet();
  win();
  appears("Foot/Next");
  player.wait(12);
  shot("result/team");
  EXPECT_EQ(textAt("Team/Window/Gain"), std::to_string(game().master.getEnemyLevelInfo(1)->monsterExp));
  EXPECT_TRUE(world().find("Team/Window/4/Off"));
  const MonsterInfo& first =
      *game().user->userMonsterInfo.getMonsterInfo(session().team()->member[0].m_monsterKey);
  const int need = game().master.getMonsterLevelup(first.growType, first.rare, first.level)->exp - first.exp;
  // The number stands between tags in the text. Searching with both brackets keeps a need of 12
  // from being found in 112.
  EXPECT_NE(textAt("Team/Window/0/On/Need").find(">" + std::to_string(need) + "<"), std::string::npos);
  next();

  appears("PlayerRankUpDialog(Clone)");
  player.wait(30);
  shot("result/rank-up");
  EXPECT_EQ(textAt("Window/Badge/After"), "2");
  EXPECT_FALSE(world().find("Map/Rewards")) << "not before the dialog is closed";
  player.pressBack();
  appears("Foot/Next");
  player.wait(8);
  shot("result/player");
  EXPECT_EQ(textAt("Map/Rank/Badge/Rank"), "2");
  leaveResult();
  expectSamePlayer();
}

// The battle aids come only with certain levels, so a level that is skipped must still give its aid.
TEST_F(ResultTest, TheBattleAidsComeWithTheRanks) {
  // So much experience lifts the player past level 20 with a single victory, over all the levels
  // that give an aid.
  PreparedWorld(server).set("exp", 1000000);
  goHome();
  meet();
  win();
  leaveResult();
  ASSERT_GT(game().user->level, 20);
  SQLite::Database kept(server.folder / "state", SQLite::OPEN_READONLY, 5000);
  // The underscore stands for exactly one character, so this finds the three-character ids that
  // begin with 60. An aid given twice would appear twice in the list.
  EXPECT_EQ(kept.execAndGet("SELECT group_concat(item) FROM presents WHERE item LIKE '60_'").getString(),
            "602,603,604");
}

TEST_F(ResultTest, ASkipEndsWhereTheWholeShowEnds) {
  goHome();
  // The title of the nest page is made from the session, not from the ViewState: level 13 and time
  // 5 give the words checked below.
  session().nestChallengeLevel = 13;
  session().nestChallengeTime = 5;
  session().progress.deletedEnemy = 27;
  std::vector<std::string> whole;
  // The round with 0 must come first. It lets the show run to its end and stores the picture that
  // the rounds skipped after 4, 24 and 42 frames are compared with.
  for (const int skipAfter : {0, 4, 24, 42}) {
    open(greatVictory(BATTLEMODE::WAVEBATTLE));
    next();
    appears("NewBattleResultLayer(Clone)/Nest");
    if (skipAfter) {
      player.wait(skipAfter);
      player.tapAt({0, 0});
      player.wait(2);
      EXPECT_TRUE(world().find("Foot/Next")) << skipAfter;
    }
    press("PlayerRankUpDialog(Clone)/Window/Close");
    disappears("PlayerRankUpDialog(Clone)");
    appears("Foot/Next");
    player.wait(30);
    EXPECT_FALSE(world().find("PlayerRankUpDialog(Clone)")) << "it opens once";
    if (!skipAfter) {
      whole = picture("Nest");
      shot("result/nest");
      EXPECT_EQ(textAt("NestTitle/Level"), "(むずかしい:5分)");
      EXPECT_EQ(textAt("Nest/Rewards/Coins/Count"), "+1234");
      EXPECT_TRUE(world().find("Nest/Kills/NewRecord"));
      // The rank ends at 4 and the experience at 60, so what is missing is the amount needed at
      // rank 4 less 60.
      EXPECT_EQ(textAt("Nest/Rank/Need"), std::to_string(game().master.getUserLevelTable(4)->needExp - 60));
    }
    EXPECT_EQ(picture("Nest"), whole) << skipAfter;

    completed = 0;
    player.tapPath("Foot/Next");
    // A second tap while the page is already closing. The view must still report its end once.
    player.tapAt({0, -412});
    disappears("NewBattleResultLayer(Clone)");
    disappears("UIFade(Clone)");
    EXPECT_EQ(completed, 1);
  }
}

TEST_F(ResultTest, TheLastRankAndOneThatIsUnknownHaveNoGauge) {
  goHome();
  for (const int rank : {100, 4711}) {
    ViewState state;
    // The rank does not change, so no dialog comes between the pages. Neither rank has a next one
    // to count towards: 100 is the last, and 4711 is not in the tables.
    state.playerParam.rank = {.get = 0, .before = rank, .after = rank};
    open(state);
    next();
    appears("Map/Rewards");
    EXPECT_EQ(textAt("Map/Rank/Text"), "レベルが最大です");
    EXPECT_EQ(ScriptedPlayer::find("Map/Rank/Gauge").get<Slider>().value(), 0);
    next();
    disappears("UIFade(Clone)");
  }
}

// The badge grows beyond its size and returns, while it fades evenly.
TEST(LevelUpBadge, LeapsFromKeyToKey) {
  using Leap = BattleResultMonsterLevelUp::AnimeLeap;
  for (const Leap& leap : {Leap{1, 1, 3}, Leap{1, 5, 0}}) {
    // At 0 and 1 a leap must give its two keys exactly, whatever its shape, or the badge would
    // jump where one leap follows another.
    EXPECT_FLOAT_EQ(leap.Calc(0, 2, 4), 2);
    EXPECT_FLOAT_EQ(leap.Calc(1, 2, 4), 4);
  }
  // Halfway the two shapes differ: the first has gone beyond 1, the second has not quite reached
  // it.
  EXPECT_NEAR(Leap(1, 1, 3).Tick(0.5f), 1.156f, 0.001f);
  EXPECT_NEAR(Leap(1, 5, 0).Tick(0.5f), 0.979f, 0.001f);
}

TEST_F(ResultTest, AfterABossItsHelpersCanBeAskedForFriendship) {
  // The prepared player becomes the stranger. CreateUser then makes another account for the game,
  // so the server knows both and can take the request for friendship.
  const std::int64_t stranger = PreparedWorld(server).player;
  ask<Net::Api::CreateUser>("");
  goHome();
  ViewState state;
  state.mode = BATTLEMODE::PORTALBATTLE;
  state.findMyself = true;
  state.bossType = 1;
  state.accessParam = {{.get = 40, .before = 0, .after = 3}, {.get = 1, .before = 1, .after = 2}};
  // One, two and two rewards make the five boxes counted on the portal page.
  state.rewardParam = {rewards({"499"}), rewards({"5", "302"}), rewards({"6", "301"})};
  // The player is put last, as the third helper, to show that the page moves him to the top. Only
  // 7 is a friend already, which leaves the stranger as the one who can be asked.
  for (const std::int64_t id : {stranger, std::int64_t{7}, game().user->userInfo.userID}) {
    auto& helper = state.helpers.emplace_back();
    helper.user_id = id;
    helper.name = "たびびと" + std::to_string(state.helpers.size());
    helper.level = 12;
    helper.profilImage = "monster:101000020";
    helper.friend_flag = id == 7;
  }
  open(state);
  player.wait(30);
  shot("result/guardian");
  appears("AccessLelelUp(Clone)");
  player.wait(90);
  shot("result/access-level");
  player.pressBack();
  appears("Foot/Next");
  player.wait(8);
  shot("result/portal");
  EXPECT_EQ(ScriptedPlayer::find("Portal/Rewards/Boxes").allInChildren<RewardBox>().size(), 5u);
  next();

  appears("Helpers/Window");
  player.wait(20);
  EXPECT_EQ(textAt("HelperElement(Clone)/Name"), "たびびと3") << "the player comes first";
  shot("result/helpers");
  player.tapText("ともだち申請");
  press("UIButtonOK");
  disappears("UIButtonOK");
  // findText() throws when the words are not there, so this checks that the button now says the
  // request is pending.
  EXPECT_NO_THROW(ScriptedPlayer::findText("申請中"));
  next();
  disappears("UIFade(Clone)");
  EXPECT_EQ(completed, 1);
}

TEST_F(ResultTest, WithoutItsLayerThePlayerIsBackAtOnce) {
  goHome();
  // The layer is taken away before the battle, so the victory finds no pages to show. That one
  // error is expected, and the player must still get out of the battle.
  expectedErrors = {"NewBattleResultLayer"};
  resources().forget("bundle:ui/battle/NewBattleResultLayer", ".xml");
  meet();
  win();
  leaveResult();
}
