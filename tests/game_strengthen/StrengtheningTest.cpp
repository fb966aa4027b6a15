/*
 * Plays the feeding of a monster, from choosing items to the animation and the result. The chosen
 * items live in the screen's Feeding, which also computes the preview; the server's answer must
 * agree with it, and that is the thread through these tests. The usual order is openOnItems(),
 * choose(), OK in the count dialog and then feed(). Some tests stage a refusal, a server that is
 * away or a missing resource, and a few examine the gauge, the level gain and the preview without
 * the whole screen.
 */
#include <random>

#include "game/monster/detail/UIMonsterDetail.h"
#include "game/net/api/MonsterCompose.h"
#include "game/strengthen/UIStrengthening.h"
#include "game/strengthen/UIStrengthening_Production.h"
#include "game/strengthen/UIStrengthening_result.h"
#include "tests/game_strengthen/BoxTest.h"

using namespace Orvane;

namespace {

class Strengthening : public BoxTest {
 protected:
  // Opens the screen with the game's first monster, at level 1, and its item panel.
  void openOnItems() {
    screen = open<UIStrengthening>(2);
    for (const auto& [key, cell] : screen->_DicCharcterBox)
      if (cell->_MyIntId == "101000010") tapCell(*cell);
    shotIf("chosen");
    // Changes from the list of monsters to the items. One press of the back key leads back to the
    // list.
    tap("Footer/Extra2");
  }
  // The count starts at 0, so choose("301", 2) asks for two. The dialog stays open, and the caller
  // confirms with Count/OK or goes back.
  void choose(const std::string& item, int more) {
    tap("Content/Item" + item);
    for (int i = 0; i < more; ++i) player.tapPath("Count/Plus");
  }
  // Ends without a wait, so that the caller can follow the animation from its beginning or catch
  // an error.
  void feed() {
    tap("UIStrengthening(Clone)/Compose");
    shotIf("question");
    player.tapPath("UIButtonOK");
  }
  // Lists the items in the order in which they were chosen, with a space after each, as in "302×1
  // 301×2 ". Nothing chosen gives an empty text.
  std::string chosen() const {
    std::string list;
    for (const StrengthenItemData& item : screen->feeding()._UseItemList)
      list += item.info.itemID + "×" + std::to_string(item.value) + " ";
    return list;
  }
  void shotIf(const std::string& name) {
    if (pictures) shot("strengthening/" + name);
  }

  Ref<UIStrengthening> screen;
  // Many tests pass through the helpers above, but only one of them should take their pictures, as
  // the names would be the same.
  bool pictures = false;
};

TEST_F(Strengthening, FromLevelOneToALearnedSkillAndOnceMore) {
  pictures = true;
  prepared.monsters(12).item("301", 30).item("302", 4).item("303", 9).item("311", 5).item("312", 2);
  openOnItems();
  // Takes the whole stock of four.
  choose("302", 4);
  shotIf("count");
  tap("Count/OK");
  tap("Tabs/Skill");
  choose("312", 1);
  tap("Count/OK");
  shotIf("items");
  // A copy, because feeding replaces this screen by the animation and the result.
  const MonsterInfo promised = screen->feeding().after();
  EXPECT_GT(promised.level, 10);
  EXPECT_EQ(screen->plate->level->after->text, std::to_string(promised.level));
  feed();

  appears("StrengtheningAnim(Clone)");
  // The waits here and below pick the moments worth a picture; they are no condition for what
  // follows.
  player.wait(28);
  shotIf("show");
  player.wait(33);
  shotIf("shine");
  player.waitFor("the gauges", [] { return world().findType<UIStrengthening_result>(); });
  player.wait(50);
  shotIf("gauges");
  player.waitFor("the values", [] { return world().findType<UIStrengthening_resultDetails>(); });
  player.wait(15);
  shotIf("values");
  // Copied as well, because the second feeding changes the player's monster.
  const MonsterInfo grown = *game().user->userMonsterInfo.getMonsterInfo(promised.actorGuid);
  EXPECT_EQ(std::tuple(grown.level, grown.exp, grown.activeSkillLevel),
            std::tuple(promised.level, promised.exp, 3));
  EXPECT_GT(game().user->userPassiveSkillInfo.getPassiveSkill(grown.id, grown.passiveSkillID)->countID, 0);

  // "Next" continues with the same monster, up to its last level, and with no more items than that needs.
  tap("Details/Next");
  // This is a new screen. The reference from before the feeding doesn't lead to it.
  screen = world().findType<UIStrengthening>();
  EXPECT_EQ(screen->feeding().before().level, grown.level);
  // Plus is pressed nine times and nine are in stock, but fewer are enough for the last level. The
  // dialog says so, and the surplus is not taken.
  choose("303", 9);
  EXPECT_TRUE(screen->countDialog->_AssertText2->active());
  tap("Count/OK");
  EXPECT_LT(screen->feeding().countOf(*game().master.getItemInfo("303")), 9);
  feed();
  player.waitFor("the gauges", [] { return world().findType<UIStrengthening_result>(); });
  player.wait(5);
  // Skips the rest of the gauges, so the values must appear almost at once.
  player.tapPath("Result/Skip");
  player.wait(2);
  EXPECT_EQ(world().findType<UIStrengthening_resultDetails>()->plate->level->after->text, "30");
  player.wait(15);
  shotIf("last-level");
  back();
  EXPECT_TRUE(world().findType<UIStrengthening>()->_CautionObject->active());
  back();
  EXPECT_EQ(footer().selected(), MENUTYPE::MONSTERMENU);
  expectPlayerAsLoaded();
}

TEST_F(Strengthening, EachPressOfTheBackKeyUndoesOneStep) {
  prepared.item("301", 5).item("302", 2).item("303", 7);
  openOnItems();
  choose("302", 1);
  tap("Count/OK");
  choose("301", 2);
  tap("Count/OK");
  // Slot 1 holds item 302, once. Minus brings it to 0 and it disappears from the list immediately,
  // before any OK; the back key then restores the count with which the dialog was opened.
  tap("Chosen/Slot1");
  player.tapPath("Count/Minus");
  EXPECT_EQ(chosen(), "301×2 ");
  back();
  EXPECT_EQ(chosen(), "302×1 301×2 ");

  tap("Items/Sort");
  tap("ItemSort/Value");
  tap("ItemSort/Desc");
  shot("strengthening/sort");
  back();
  std::string order;
  for (const ItemIcon* icon : screen->items->pages->object().allInChildren<ItemIcon>())
    order += icon->_Value->text;
  // The counts of the icons in a row: 7 of 303, 5 of 301 and 2 of 302. Stocks below 10 keep this
  // readable, and what is already chosen is not subtracted.
  EXPECT_EQ(order, "752");

  tap("UIStrengthening(Clone)/Compose");
  // The question lists the counts in the order of choice, 302 before 301.
  EXPECT_NO_THROW(ScriptedPlayer::findText("×1\n×2"));
  back();
  EXPECT_EQ(chosen(), "302×1 301×2 ");
  // One press drops the whole selection and shows the monsters again; the next one leaves the
  // screen.
  back();
  EXPECT_EQ(chosen(), "");
  EXPECT_TRUE(screen->pages->active());
  back();
  EXPECT_EQ(footer().selected(), MENUTYPE::MONSTERMENU);
  EXPECT_EQ(App::locks(), "");
  EXPECT_TRUE(GameController::getInstance()->GetUIBG()) << "the scene's dim has gone with the screen";
}

// One finger holds a monster while another one opens the item panel.
TEST_F(Strengthening, AHeldMonsterDoesNotOpenWhileThePanelsChange) {
  prepared.monsters(3).item("301", 5);
  openOnItems();
  back();
  const Vec2 cell = ScriptedPlayer::reach(screen->_DicCharcterBox.begin()->second->object());
  // Posts events for a second finger directly, while the player's own taps go on independently.
  const auto finger = [&](InputEvent::Kind kind) {
    input().post({.kind = kind, .finger = 1, .position = input().toScreen(cell)});
  };
  finger(InputEvent::Kind::press);
  // The press must still be undecided when the panel changes. The wait after the change gives it
  // the time to become a long press.
  player.wait(25);
  player.tapPath("Footer/Extra2");
  player.wait(20);
  finger(InputEvent::Kind::lift);
  player.wait(30);
  EXPECT_FALSE(world().findType<UIMonsterDetail>());
  back();
  EXPECT_TRUE(screen->pages->active());
  // The panel must not keep a scale from its interrupted change.
  EXPECT_EQ(screen->_MonsterSelectObject->object().scale(), (Vec2{1, 1}));
}

TEST_F(Strengthening, ARefusalLeadsToTheMenuAndChangesNothing) {
  prepared.item("302", 2);
  openOnItems();
  choose("302", 2);
  tap("Count/OK");
  // Sets the stock on the server to 1, while the game still counts 2 and sends both.
  prepared.item("302", 1);
  feed();
  player.wait(20);
  tap("FadePoint/UIPopupDialog_Small(Clone)/window/UIButtonOK");
  player.wait(10);
  EXPECT_EQ(footer().selected(), MENUTYPE::MONSTERMENU);
  EXPECT_EQ(game().user->userMonsterInfo.getMaxLevelFromAllMonster(), 1);
  EXPECT_EQ(App::locks(), "");
}

TEST_F(Strengthening, IsDoneOnceThoughTheServerIsAwayAndTheFingerHasty) {
  prepared.item("301", 9).item("302", 9).item("303", 9).item("311", 9).item("312", 9);
  openOnItems();
  for (const std::string item : {"301", "302", "303", "311", "312"}) {
    // The last two items are on the other tab, which stays open, so one change is enough.
    if (item == "311") tap("Tabs/Skill");
    choose(item, 1);
    tap("Count/OK");
  }
  shot("strengthening/many");
  tap("UIStrengthening(Clone)/Compose");
  shot("strengthening/many-question");
  // Taken while the button can still be reached. The taps below go to this place whatever is there
  // by then.
  const Vec2 ok = ScriptedPlayer::reach(ScriptedPlayer::find("UIButtonOK"));
  server.kill();
  // Neither the repeated OK nor the back key may start a second request or give up the first while
  // the server is away.
  for (int i = 0; i < 20; ++i) {
    player.tapAt(ok);
    player.pressKey(key::back);
    player.wait(8);
  }
  shot("strengthening/cut-off");
  server.start();
  appears("StrengtheningAnim(Clone)");
  player.wait(28);
  shot("strengthening/many-show");
  player.pressKey(key::back);  // this animation can't be skipped
  player.waitFor(
      "the values", [] { return world().findType<UIStrengthening_resultDetails>(); }, 600);
  // One of nine was used. A request carried out twice would leave 7.
  EXPECT_EQ(game().user->userItemInfo.find("301")->value, 8);
  expectPlayerAsLoaded();
}

TEST_F(Strengthening, ItemsBeyondTheTenthAreOnTheNextPage) {
  prepared.item("301", 5);
  openOnItems();
  // Only the game's own list is extended, which is quicker than preparing many kinds of items. The
  // 22 new entries all lead to the same stack.
  auto& stacks = game().user->userItemInfo.itemList;
  const auto food = game().user->userItemInfo.find("301");
  stacks.insert(stacks.end(), 22, food);
  // The panel doesn't notice a change of the list, so it is built again by hand. 23 entries fill
  // pages of 10, 10 and 3.
  screen->items->ItemListCreate();
  player.wait(2);
  tap("Items/Pages/Bar/Right");
  tap("Items/Pages/Bar/Right");
  EXPECT_EQ(screen->items->pages->_MPossesitonText->text, "3/3");
  choose("301", 1);
  EXPECT_EQ(chosen(), "301×1 ");
}

TEST_F(Strengthening, WithoutTheBookAfterwardsTheWayLeadsToTheTitle) {
  prepared.item("301", 1);
  openOnItems();
  choose("301", 1);
  tap("Count/OK");
  Net::Api::OrvApiHost::checkFatalError = [](auto, bool) { return false; };
  // Feeding works without this column, but the monster book can't be loaded afterwards. The game
  // then can't go on with what it has and returns to the title.
  SQLite::Database(server.folder / "state", SQLite::OPEN_READWRITE, 5000)
      .exec("ALTER TABLE book RENAME viewed TO spoiled");
  feed();
  player.wait(20);
  EXPECT_NO_THROW(ScriptedPlayer::findText("タイトルに戻ります"));
  tap("FadePoint/UIPopupDialog_Small(Clone)/window/UIButtonOK");
  arriveAt("Title");
}

TEST_F(Strengthening, WithoutItsShowTheResultComesAtOnce) {
  goHome();
  // Takes the animation away from the loaded resources. The message about it is expected and must
  // not fail the test.
  resources().forget("bundle:ui/strengthening/StrengtheningAnim", ".xml");
  expectedErrors = {"StrengtheningAnim"};
  const MonsterInfo monster = *game().user->userMonsterInfo.monsterDic.begin()->second;
  // The callback fills the new screen before it runs. The monster is the same before and after,
  // because only the way to the result matters here.
  footer().setTransition(MENUTYPE::MONSTERRAIN_P, [&](Object& made) {
    made.get<UIStrengthening_Production>().SetInit(monster, {{*game().master.getItemInfo("301"), 1}},
                                                   monster);
  });
  player.waitFor(
      "the values", [] { return world().findType<UIStrengthening_resultDetails>(); }, 30);
}

TEST_F(GameTest, TheGaugeShowsASignForEachLevelButTheLastOfAll) {
  // On the way to the last level one sign fewer is shown than levels are gained, but at least one:
  // 3 levels give 2 signs, 2 give 1, and a single one still gives 1.
  constexpr struct {
    int gained;
    bool isMax;
    int signs;
  } rows[] = {{0, false, 0}, {1, false, 1}, {3, false, 3}, {1, true, 1}, {2, true, 1}, {3, true, 2}};
  for (const auto& [gained, isMax, signs] : rows) {
    auto& gauge = Template("Prefabs/Monster/Strengthening/ExpReplay").instantiate<ExpReplay>(nullptr);
    // The fields are level, experience and what the level needs; a need of 0 marks the last level.
    // The gauge therefore ends at 5 / 10 = 0.5, or full at the last level.
    gauge.start({{1, 3, 10}, {1 + gained, 5, isMax ? 0 : 10}});
    int seen = 0;
    // A sign appears at once and then fades, so a rise in its opacity since the previous frame
    // means a new one.
    for (float light = 0; !gauge.ended(); light = gauge.levelUp->color.a) {
      player.wait(1);
      if (gauge.levelUp->color.a > light) ++seen;
    }
    EXPECT_EQ(seen, signs) << gained << (isMax ? " to the last level" : "");
    EXPECT_EQ(gauge.level->text, std::to_string(1 + gained));
    EXPECT_EQ(gauge.gauge->value(), isMax ? 1 : 0.5f);
    gauge.object().destroy();
  }
}

TEST(Gain, CanBeSetWithAndWithoutTheMarkOfTheLastLevel) {
  // Starts with the mark set, so the first round has to remove it and the second to set it again.
  LevelGain gain{{1, 3, 10}, {5, 0, 0}};
  for (const bool isMax : {false, true}) {
    gain.set(3, 5, isMax);
    EXPECT_EQ(gain.after.isMax(), isMax);
  }
}

TEST_F(Strengthening, SurvivesAHastyFinger) {
  prepared.monsters(45);
  for (const auto& [id, food] : *game().master.dicItemComposeInfo) prepared.item(id, 50);
  open<UIStrengthening>(2);
  fumble(MENUTYPE::MONSTERRAIN, 4000);
  // A stack below the prepared 50 proves that at least one feeding went through.
  EXPECT_TRUE(std::ranges::any_of(game().user->userItemInfo.itemList, [](const auto& stack) {
    return Feeding::expOf(*stack->itemInfo) > 0 && stack->value < 50;
  })) << "the finger never got as far as feeding";
  expectPlayerAsLoaded();
}

TEST_F(Strengthening, ThePreviewIsWhatTheServerMakesOfIt) {
  prepared.monsters(40);
  // Enough for the whole test: 41 monsters, 3 rounds and at most 5 of a kind make 615.
  for (const auto& [id, food] : *game().master.dicItemComposeInfo) prepared.item(id, 9999);
  // No screen is opened here, so the prepared data has to be loaded explicitly.
  game().ResponseParse(ask<Net::Api::LoadUser>());
  // A fixed seed makes a failure repeatable.
  std::mt19937 random(7);
  // The pair is a copy. Assigning the server's answer to monster leaves the player's own map alone
  // and lets the next round start from the grown monster.
  for (auto [key, monster] : game().user->userMonsterInfo.monsterDic)
    for (int round = 0; round < 3; ++round) {
      Feeding feeding(*monster);
      // Item 301 is put in first, so that no round feeds nothing. The loop may still raise its
      // count.
      OrderedMap<std::string, int> counts{{"301", 1}};
      for (const auto& [id, food] : *game().master.dicItemComposeInfo)
        if (random() % 2) counts[id] = 1 + static_cast<int>(random() % 5);
      for (const auto& [id, count] : counts) feeding.Add_ItemInUseList(*game().master.getItemInfo(id), count);
      const MonsterInfo promised = feeding.after();
      monster = ask<Net::Api::MonsterCompose>(key, counts).monster;
      // Stops before the comparisons, which read through the pointer.
      ASSERT_TRUE(monster);
      EXPECT_EQ(std::tuple(promised.level, promised.exp, promised.activeSkillLevel, promised.activeSkillExp),
                std::tuple(monster->level, monster->exp, monster->activeSkillLevel, monster->activeSkillExp));
      // Level and experience must match exactly, while these values may differ by a rounding.
      EXPECT_NEAR(promised.hp, monster->hp, 1);
      EXPECT_NEAR(promised.attack, monster->attack, 1);
      EXPECT_NEAR(promised.defence, monster->defence, 1);
      EXPECT_NEAR(promised.speed, monster->speed, 0.001);
    }
}

}  // namespace
