/*
 * Drives the paged monster list and its cells with scripted taps, swipes, long presses and the
 * back key. The fixture puts one gallery box on its own page, and its helpers wait after a touch
 * so that a page change can end before the test looks. The checks read the page counter, the cells
 * under the box and the dialog flag in the game state.
 */
#include "game/core/GameManager.h"
#include "game/monster/MonsterMenuBase.h"
#include "game/monster/UICharSort.h"
#include "tests/GamePage.h"
#include "tests/GameTest.h"

using namespace Orvane;

namespace {

// The monster box of the gallery, on its own page.
class MonsterList : public GameTest {
 protected:
  MonsterList() {
    loadContent();
    box = Template("Prefabs/Parts/GalleryBox").instantiate<MonsterMenuBase>(&addPage("Box"));
    player.wait(10);
  }

  std::string counter() const { return box->pages->_MPossesitonText->text; }
  std::vector<CharacterBoxScript*> inSight() const {
    return box->object().allInChildren<CharacterBoxScript>();
  }
  void tap(const std::string& path) {
    player.tapPath("GalleryBox(Clone)/" + path);
    player.wait(8);
  }
  // The finger starts at height y and moves sideways; a negative distance leads to the next page.
  void swipe(float y, float by) {
    player.drag({0, y}, {by, y});
    player.wait(8);
  }

  Ref<MonsterMenuBase> box;
};

TEST_F(MonsterList, PagesTurnByArrowsAndSwipesOneAtATime) {
  EXPECT_EQ(counter(), "1/25");
  EXPECT_FALSE(box->pages->_LeftArrow->active());
  player.tapPath("Pages/Bar/Right");
  player.tapPath("Pages/Bar/Right");  // while the first page change runs
  player.wait(8);
  EXPECT_EQ(counter(), "2/25");
  EXPECT_EQ(inSight().size(), 20u);

  // A way of 24 units is too short to turn a page, while the 27 below are enough.
  swipe(0, -24);
  swipe(300, -100);  // above the cells
  EXPECT_EQ(counter(), "2/25");
  swipe(0, -27);
  EXPECT_EQ(counter(), "3/25");
  // Two of these swipes lead from page 3 to page 1; the third finds no earlier page and must
  // change nothing.
  for (int i = 0; i < 3; ++i) swipe(0, 100);
  EXPECT_EQ(counter(), "1/25");
  EXPECT_FALSE(box->pages->_SelectFrame->active()) << "a swipe is no tap";
}

TEST_F(MonsterList, TheDialogSortsAndFiltersAndTheBackKeyClosesIt) {
  // Leaves the first page, so that page index 0 further down proves that sorting starts the list
  // over.
  tap("Pages/Bar/Right");
  tap("Sort");
  for (const char* button : {"Keys/Key4", "Asc", "Filters/Rare1", "Filters/Element2"})
    tap(std::string("UICharSort(Clone)/") + button);
  player.pressBack();
  player.wait(2);
  EXPECT_GT(ScriptedPlayer::find("MonsterList0").localPosition().x, 0) << "comes in from the right";
  player.wait(8);
  EXPECT_FALSE(game().state.isDialog);
  EXPECT_EQ(box->pages->_NowMonsterPage, 0);

  // Tapping a filter button takes its monsters out, so rarity 1 and COLD must be missing.
  const auto passes = [](const auto& entry) {
    return entry.second->rare != 1 && entry.second->attribute != ACTOR_ATTRIBUTE::COLD;
  };
  EXPECT_EQ(box->_MonsterCount, std::ranges::count_if(box->_DicMonster, passes));
  ASSERT_EQ(inSight().size(), 20u);
  int hp = 0;
  for (const CharacterBoxScript* cell : inSight()) {
    EXPECT_TRUE(passes(std::pair(0, cell->_Info)));
    // The exchange hands back the previous cell's hp and stores this one's, so equal neighbours
    // pass and a falling value fails.
    EXPECT_LE(std::exchange(hp, cell->_Info->hp), cell->_Info->hp);
  }

  tap("Sort");  // the hidden dialog lets touches through, so it can be opened again
  // Rarity 1 is still switched off from the first visit. With 2 to 5 off as well, no monster is
  // left and the counter reads 1/1.
  for (const char* rarity : {"2", "3", "4", "5"}) tap(std::string("UICharSort(Clone)/Filters/Rare") + rarity);
  tap("UICharSort(Clone)/Close");
  EXPECT_EQ(counter(), "1/1");
  EXPECT_TRUE(inSight().empty());
}

TEST_F(MonsterList, ADialogThatLeavesTheGameAtRestDoesNotSpeakForOthers) {
  game().state.isDialog = true;  // somebody else's
  KeptDialog& dialog = *box->object().findInChildren<UICharSort>(true);
  ASSERT_TRUE(dialog.open(false));
  player.wait(8);
  player.pressBack();
  player.wait(8);
  EXPECT_FALSE(dialog.isOpen());
  EXPECT_TRUE(game().state.isDialog);
}

TEST_F(MonsterList, SortingDuringATurnLeavesOnePageThatAnswers) {
  box->pages->MonsterScrollStart(true);
  // Too short for the turn to end, so the sort comes in the middle of it. The 21 monsters left
  // make a page of 20 and a page of 1.
  player.wait(2);
  while (box->_DicMonster.size() > 21) box->_DicMonster.erase(box->_DicMonster.begin());
  box->SortStart(static_cast<int>(SortState::Rarity));
  player.wait(8);
  EXPECT_EQ(counter(), "1/2");
  ASSERT_EQ(inSight().size(), 20u);
  EXPECT_NO_THROW(ScriptedPlayer::reach(inSight().front()->object()));
  EXPECT_EQ(inSight().front()->text1->text, std::to_string(inSight().front()->_Info->rare));
  tap("Pages/Bar/Right");
  EXPECT_EQ(inSight().size(), 1u);
}

TEST_F(MonsterList, ALongPressIsToldAndLeavesTheCellUsable) {
  std::string held;
  box->onLongClick = [&](const MonsterInfo& monster) { held = monster.name; };
  player.holdPath("MonsterList0/Content/CharacterBox(Clone)", 1.2f);
  EXPECT_EQ(held, inSight().front()->_Info->name);
  EXPECT_TRUE(inSight().front()->button->usable());
}

TEST_F(MonsterList, ALatePictureNeverLandsInACellThatShowsAnotherMonster) {
  const MonsterInfo &first = *game().master.getMonsterInfo("101000010"),
                    &second = *game().master.getMonsterInfo("101000020");
  CharacterBoxScript& cell = CharacterBoxScript::CreateIcon(&box->object(), first);
  // The cell changes its monster before any wait, so the first picture may still be on its way;
  // just the second one may end up in the cell, darkened as asked.
  cell.SetUpDate("", second, false);
  cell.SetBlackEffect(true, CharacterBoxScript::BOOK);
  CharacterBoxScript::CreateIcon(nullptr, first).object().destroy();
  player.wait(3);
  ASSERT_EQ(cell._CharImageBox->children().size(), 1u);
  EXPECT_EQ(cell.picture()->name, "shimobils(Clone)");
  EXPECT_EQ(cell.picture()->get<Image>().color.r, 0.25f);
}

}  // namespace
