/*
 * Plays the sale of monsters through the real screens, against a test server that keeps the
 * player's data. A test prepares that data, opens the screen, picks monsters by hand or by the
 * rarity filter, answers the question and compares the coins shown with the price. What is changed
 * on the server once the screen is open is not known to the game, and that is how refusals and
 * lost replies are staged. Many tests end by loading the player anew, to show that the game has
 * booked the sale just as the server did.
 */
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/net/api/MonsterSell.h"
#include "game/strengthen/sale/UISellDialog.h"
#include "game/ui/dialogs/NaviWindow.h"
#include "game/ui/widgets/UINumber.h"
#include "tests/BadLine.h"
#include "tests/game_strengthen/BoxTest.h"

using namespace Orvane;

namespace {

// These are ids of monster types, which cells carry in _MyIntId. The single monster behind a cell
// has its own id in _MyId.
constexpr const char *starter = "101000010", *common = "102000030", *uncommon = "101000020",
                     *rare = "103000050";

class Sale : public BoxTest {
 protected:
  void openSale() {
    // With this step the guide stays away; a player gets the same value by hearing it to the end.
    // It must be set before the screen opens, or the guide would hold back the taps.
    game().user->setTutorialStep(3);
    screen = open<UIMonsterSell>(3);
  }
  // Collects the cells anew from the screen's present content. The pointers don't own anything, so
  // ask again after a sort, a filter or a sale instead of keeping them.
  std::vector<CharacterBoxScript*> cellsOf(const std::string& kind) const {
    std::vector<CharacterBoxScript*> cells = screen->object().allInChildren<CharacterBoxScript>();
    std::erase_if(cells, [&](const CharacterBoxScript* cell) { return cell->_MyIntId != kind; });
    return cells;
  }
  // Leaves the sale question open with the filter's picks, so that yes() can follow directly.
  void gatherCommonOnes() {
    tap("Footer/Extra1");
    tap("UISellFilterDialog(Clone)/Rare1");
    tap("UISellFilterDialog(Clone)/OK");
  }
  static UISellDialog& question() { return world().find("UISellDialog(Clone)")->get<UISellDialog>(); }
  // The wait covers the request and the dialog that follows, so the caller can read gained() or
  // close an error at once.
  void yes() {
    player.tapPath("UISellDialog(Clone)/Yes");
    player.wait(20);
  }
  void closeError() {
    tap("FadePoint/UIPopupDialog_Small(Clone)/window/UIButtonOK");
    player.wait(12);
  }
  // The guide can't be tapped on before it offers its button, so this is tried again until no
  // guide is found. Without a guide it ends at once.
  void hearTheGuide() {
    player.waitFor(
        "the guide's end",
        [] {
          NaviWindow* guide = world().findType<NaviWindow>();
          if (guide && guide->buttonEvent()) guide->nextButton->press();
          return !guide;
        },
        900);
  }
  static std::string gained() {
    return ScriptedPlayer::find("UISellResultDialog(Clone)/Coins/Text").get<Text>().text;
  }
  // Works for the common type alone. The digits are grouped as on the screen, because the tests
  // compare texts, not numbers.
  static std::string priceOf(int count) {
    return UINumber::grouped(count * getCoinAndMedal(*game().master.getMonsterInfo(common)).coins);
  }
  static int owned() { return game().user->userMonsterInfo.count(); }

  // The reference turns empty when the screen is destroyed. Tests that want the guide set it
  // themselves instead of calling openSale().
  Ref<UIMonsterSell> screen;
};

TEST_F(Sale, OneRareMonsterAndThenFortyByTheFilter) {
  // 1 + 1 + 3 + 40 + 1 = 46 monsters, and with the one that the player owns from the start 47.
  prepared.monster(rare, 9)
      .monster(common, 5)
      .monster(uncommon, 1, 3)
      .monster(common, 1, 40)
      .monster(starter);
  openSale();
  tapCell(*cellsOf(rare).at(0));
  player.wait(20);
  shot("sale/picked");
  // Copied before the sale, because the label follows the selection and the sale empties that.
  const std::string promised = screen->addCoin->text;
  tap("Footer/Extra2");
  shot("sale/rare");
  EXPECT_NE(question().messageText->text.find("★4以上"), std::string::npos);
  yes();
  shot("sale/result");
  EXPECT_EQ(gained(), promised);
  back();
  // 47 less the rare one.
  EXPECT_EQ(screen->monsterCount->text, "46/50");
  EXPECT_FALSE(screen->resetSellButton->interactable);

  tap("Footer/Extra1");
  // No rarity is chosen yet, so OK can't be tapped.
  EXPECT_THROW(player.tapPath("UISellFilterDialog(Clone)/OK"), ScriptFailure);
  tap("UISellFilterDialog(Clone)/Rare3");
  tap("UISellFilterDialog(Clone)/OK");
  EXPECT_NO_THROW(ScriptedPlayer::findText("引取れるモンスターがいません"));
  // Closes the message; the filter dialog is still open behind it.
  back();
  tap("UISellFilterDialog(Clone)/Rare1");
  shot("sale/filter");
  tap("UISellFilterDialog(Clone)/OK");
  shot("sale/forty");
  // There are 41 common monsters, but the one at level 5 is left out by the filter.
  EXPECT_EQ(question().sellCountText->text, "40");
  yes();
  EXPECT_EQ(gained(), priceOf(40));
  tap("UISellResultDialog(Clone)/Close");
  shot("sale/after");
  // What remains is the common one at level 5, three uncommon ones and two starters.
  EXPECT_EQ(screen->object().allInChildren<CharacterBoxScript>().size(), 6u);
  back();
  EXPECT_EQ(footer().selected(), MENUTYPE::MONSTERMENU);
  EXPECT_EQ(App::locks(), "");
  expectPlayerAsLoaded();
}

TEST_F(Sale, PicksAreNumberedWithoutGapsAndKeepTheirNumbersWhenSorted) {
  prepared.monster(common, 1, 3).monster(starter, 2).monster(rare).monster(uncommon).teams(2);
  // The player's id is bound to ?1, the argument to ?2. The favourite is stored as a type, not as
  // a single monster.
  prepared.sql("UPDATE players SET favourite = ?2 WHERE id = ?1", rare);
  // The uncommon monster was prepared last and so has the highest id. It becomes the member of
  // team 1, while a starter stays in the other team.
  prepared.sql(
      "UPDATE members SET monster = (SELECT max(id) FROM monsters WHERE player = ?1)"
      " WHERE player = ?1 AND team = 1");
  openSale();
  // A member of each team, another monster of the same type, and the favourite.
  for (const char* kept : {starter, uncommon, rare})
    for (const CharacterBoxScript* cell : cellsOf(kept)) {
      EXPECT_TRUE(cell->isDarkened());
      tapCell(*cell);
    }
  const auto cells = cellsOf(common);
  // The picks get the numbers 1, 2 and 3. The second tap on cell 1 takes it back, and cell 2 moves
  // up from 3 to 2.
  for (const int i : {0, 1, 2, 1}) tapCell(*cells.at(static_cast<std::size_t>(i)));
  // Sorting may replace or move the cells, so the monster is found again by its own id.
  const std::string last = cells[2]->_MyId;
  EXPECT_EQ(std::tuple(cells[0]->sellCount, cells[1]->sellCount, cells[2]->sellCount), std::tuple(1, 0, 2));

  tap("UIMonsterSell(Clone)/Sort");
  tap("UICharSort(Clone)/Asc");
  back();
  EXPECT_EQ(screen->_DicCharcterBox.at(last)->sellCount, 2);
  // The first back closes the sale question, the second wants to leave the screen. Cancelling
  // keeps both picks.
  tap("Footer/Extra2");
  back();
  back();  // asks before the selection is dropped
  tap("UIButtonCancel");
  EXPECT_EQ(screen->addCoin->text, priceOf(2));

  tap("UIMonsterSell(Clone)/Sort");
  tap("UICharSort(Clone)/Filters/Rare5");
  back();
  // The filter change has emptied the selection, so the next pick after switching it back costs as
  // much as one monster.
  EXPECT_EQ(screen->addCoin->text, "0");
  tap("UIMonsterSell(Clone)/Sort");
  tap("UICharSort(Clone)/Filters/Rare5");
  back();
  tapCell(*cellsOf(common).at(0));
  EXPECT_EQ(screen->addCoin->text, priceOf(1));
  // Read from the master data, so that the tap below hits the very filter that hides the common
  // monsters.
  const int element = static_cast<int>(game().master.getMonsterInfo(common)->attribute);
  tap("UIMonsterSell(Clone)/Sort");
  tap("UICharSort(Clone)/Filters/Element" + std::to_string(element));
  back();
  EXPECT_TRUE(cellsOf(common).empty());
  EXPECT_EQ(screen->addCoin->text, "0") << "what the player can't see is not sold";
  tap("UIMonsterSell(Clone)/Sort");
  tap("UICharSort(Clone)/Filters/Element" + std::to_string(element));
  back();
  tapCell(*cellsOf(common).at(0));
  back();
  tap("UIButtonOK");
  player.wait(10);
  EXPECT_EQ(footer().selected(), MENUTYPE::MONSTERMENU);
  EXPECT_EQ(App::locks(), "");
}

TEST_F(Sale, NinetyNineByHandAndAnyNumberByTheFilter) {
  prepared.monster(common, 1, 230);
  openSale();
  // Calls the cells' handler directly, because 231 cells would need scrolling. Picking by hand
  // stops at 99, and the player's first monster adds nothing to the price.
  for (const auto& [key, cell] : screen->_DicCharcterBox) screen->CreateMonsterInfo(*cell);
  EXPECT_EQ(screen->addCoin->text, priceOf(99));
  tapCell(*cellsOf(common).at(0));
  EXPECT_EQ(screen->addCoin->text, priceOf(98));
  // The filter has no such limit. The 98 picks made by hand are among the 230 and must not be paid
  // twice.
  gatherCommonOnes();
  yes();
  EXPECT_EQ(gained(), priceOf(230));
  expectPlayerAsLoaded();
  EXPECT_EQ(owned(), 1);
}

TEST_F(Sale, ARefusalLeavesTheQuestionOpen) {
  prepared.monster(common, 1, 2);
  openSale();
  gatherCommonOnes();
  // The game still believes that the common monsters may be sold, so the refusal comes from the
  // server.
  prepared.sql("UPDATE players SET favourite = ?2 WHERE id = ?1", common);
  yes();
  closeError();
  EXPECT_EQ(owned(), 3);
  // Lifts the reason for the refusal. The same question is answered again, without a new
  // selection.
  prepared.sql("UPDATE players SET favourite = ?2 WHERE id = ?1", starter);
  yes();
  EXPECT_EQ(gained(), priceOf(2));
}

// The server fails before it sells anything.
TEST_F(Sale, AfterAFaultThatSoldNothingTheQuestionStandsAgainWithAllPicks) {
  prepared.monster(common, 1, 3);
  openSale();
  for (const CharacterBoxScript* cell : cellsOf(common)) tapCell(*cell);
  tap("Footer/Extra2");
  // Keeps the failed reply from counting as fatal, so that it ends in a dialog which the test can
  // close.
  Net::Api::OrvApiHost::checkFatalError = [](auto, bool) { return false; };
  SQLite::Database store(server.folder / "state", SQLite::OPEN_READWRITE, 5000);
  // SQLite accepts the trigger, but looks up the function only when a monster is deleted. The sale
  // then fails before a row is gone.
  store.exec("CREATE TRIGGER fault BEFORE DELETE ON monsters BEGIN SELECT no_such_function(); END");
  // Not yes(), because its wait would let the reply arrive before the second failure.
  player.tapPath("UISellDialog(Clone)/Yes");
  AppManager::getInstance().createErrorDialog({});  // another call fails at the same time
  player.wait(20);
  store.exec("DROP TRIGGER fault");
  // Both failures share one dialog, so one tap closes it for both.
  closeError();
  EXPECT_EQ(screen->addCoin->text, priceOf(3));
  yes();
  EXPECT_EQ(gained(), priceOf(3));
  expectPlayerAsLoaded();
}

// The state after a sale whose reply never arrived.
TEST_F(Sale, WhatTheServerHasSoldAlreadyIsBookedAndNotOfferedAgain) {
  prepared.monster(common, 1, 2);
  openSale();
  gatherCommonOnes();
  // Sells the monsters behind the screen's back: the server has booked them, while the question
  // still offers them.
  ask<Net::Api::MonsterSell>(std::vector{cellsOf(common).at(0)->_MyId, cellsOf(common).at(1)->_MyId});
  yes();
  closeError();
  EXPECT_EQ(gained(), priceOf(2));
  back();
  EXPECT_TRUE(cellsOf(common).empty());
  expectPlayerAsLoaded();
}

TEST_F(Sale, ASaleThatOnlyAnErrorAnsweredTellsWhatItBroughtAllTheSame) {
  prepared.monster(common, 1, 2);
  openSale();
  gatherCommonOnes();
  // The game knows 3 monsters. After the sale the server has 1 + 3 = 4, so the count alone would
  // not reveal that two were sold.
  prepared.monster(starter, 1, 3);  // so that the box is no emptier afterwards
  BadLine network;
  // The server carries out the sale, but the game gets an error 502 in place of the reply.
  network.loseNext(502);
  yes();
  closeError();
  EXPECT_EQ(gained(), priceOf(2));
  back();
  EXPECT_TRUE(cellsOf(common).empty());
  expectPlayerAsLoaded();
}

TEST_F(Sale, WhenTheBoxCannotBeLoadedAfterwardsOnlyThatIsTriedAgain) {
  prepared.monster(common, 1, 2);
  openSale();
  gatherCommonOnes();
  Net::Api::OrvApiHost::checkFatalError = [](auto, bool) { return false; };
  SQLite::Database store(server.folder / "state", SQLite::OPEN_READWRITE, 5000);
  // The sale itself doesn't need this column, but loading the player's data afterwards does.
  store.exec("ALTER TABLE teams RENAME autoheal TO spoiled");
  yes();
  // Tries the loading again while the column is still missing, which brings up the error a second
  // time. The next OK finds it restored.
  closeError();
  store.exec("ALTER TABLE teams RENAME spoiled TO autoheal");
  closeError();
  EXPECT_EQ(gained(), priceOf(2));
  expectPlayerAsLoaded();
}

TEST_F(Sale, ALongPressShowsTheMonsterAndPicksNothing) {
  prepared.monster(common, 5);
  openSale();
  // Held long enough to open the details. Lifting the finger must not count as a tap as well.
  player.holdPath("MonsterList0/Content/CharacterBox(Clone)", 1.2f);
  player.wait(30);
  ASSERT_TRUE(world().findType<UIMonsterDetail>());
  back();
  player.wait(15);
  EXPECT_EQ(screen->addCoin->text, "0");
  tapCell(*cellsOf(common).at(0));
  EXPECT_EQ(cellsOf(common).at(0)->sellCount, 1);
}

TEST_F(Sale, SurvivesAHastyFinger) {
  prepared.monsters(120);
  openSale();
  fumble(MENUTYPE::MONSTERSELL, 2000);
  // 120 prepared monsters and the first one make 121. Fewer are left only if the random taps
  // completed a sale; otherwise the test would have shown little.
  EXPECT_LT(owned(), 121);
  expectPlayerAsLoaded();
}

TEST_F(Sale, TheGuideExplainsItOnce) {
  // Not openSale(), which would mark the guide as heard.
  screen = open<UIMonsterSell>(3);
  // While the guide speaks, the way back is closed.
  EXPECT_FALSE(screen->m_UIPageFooter->InvokeBackButton());
  player.wait(20);
  shot("sale/guide");
  hearTheGuide();
  player.wait(2);  // otherwise the question could overtake the save
  EXPECT_EQ(stepOnServer("Tutorial"), 3);
  EXPECT_FALSE(game().state.isForceEvent());
  back();
  EXPECT_EQ(footer().selected(), MENUTYPE::MONSTERMENU);
}

TEST_F(Sale, TheWayOutOpensAlsoWhenTheGuidesStepCannotBeSaved) {
  screen = open<UIMonsterSell>(3);
  Net::Api::OrvApiHost::checkFatalError = [](auto, bool) { return false; };
  // The connection is a temporary and closes after this statement, but the table stays renamed, so
  // the guide's step can't be stored.
  SQLite::Database(server.folder / "state", SQLite::OPEN_READWRITE, 5000)
      .exec("ALTER TABLE steps RENAME TO spoiled");
  hearTheGuide();
  player.wait(20);
  closeError();
  back();
  EXPECT_EQ(footer().selected(), MENUTYPE::MONSTERMENU);
}

}  // namespace
