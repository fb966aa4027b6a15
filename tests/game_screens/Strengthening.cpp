// Strengthening and sale.
#include "game/core/GameManager.h"
#include "game/strengthen/UIStrengthening.h"
#include "game/strengthen/UIStrengthening_Production.h"
#include "game/strengthen/sale/UISellFilterDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"
#include "tests/GamePage.h"
#include "tests/game_screens/Screens.h"

using namespace Orvane;

namespace {

// Makes a rich player with one monster of each type, and returns the monster with the largest numbers.
const MonsterInfo& preparePlayer() {
  // The tutorial step, the money and the monster limit are set on the same user object that the
  // screens read through `game()`, so a caller has to run this before it opens a screen.
  UserGameInfo& user = *game().user;
  user.money = user.medal = 99999999;
  user.userMonsterMax = 500;
  user.setTutorialStep(3);
  for (const auto& [id, item] : *game().master.dicItemComposeInfo)
    user.userItemInfo.addValue(*game().master.getItemInfo(id), 9999);
  const MonsterInfo* strongest = nullptr;
  for (const auto& [id, kind] : *game().master.dicMonster) {
    MonsterInfo& monster = *user.userMonsterInfo.getMonsterInfo(user.userMonsterInfo.addNewMonster(id));
    monster.activeSkillLevel = 1;
    // Only maxHP decides. The comparison is strict, so of two monsters with equal maxHP the
    // earlier one in dicMonster stays.
    if (!strongest || monster.maxHP > strongest->maxHP) strongest = &monster;
  }
  // Needs at least one entry in dicMonster, because the pointer is still null after an empty loop.
  // The reference leads to the player's monster and not to a copy made here.
  return *strongest;
}

// Creates the prefab below UIPoint and starts its fade at once. The caller gets the screen before
// it has started, so work that needs a started screen goes through `then`.
template <class Screen>
Screen& open(const std::string& path) {
  auto& screen =
      Template("Prefabs/Monster/" + path).instantiate<Screen>(LayerSet::getParentCanvasPoint("UIPoint"));
  // The type of `screen` depends on Screen, so without the word `template` the `<` after `get`
  // would be read as a comparison.
  screen.object().template get<UIController>().startFadeIn();
  return screen;
}

// Calls `act` when the screen has started.
template <class Screen>
void then(Screen& screen, std::function<void(Screen&)> act) {
  // `act` is copied into the callback because this function returns long before the delay of 0.3
  // is over. The screen is held by reference and must still exist then.
  after(screen.object(), 0.3f, [&screen, act] { act(screen); });
}

// Sets the monster directly after opening, without a delay, so the screen already has it when
// `then` runs its action.
UIStrengthening& openOnItems() {
  const MonsterInfo& monster = preparePlayer();
  auto& screen = open<UIStrengthening>("Strengthening/UIStrengthening");
  screen.MonsterSet(monster);
  return screen;
}

void chooseEverything(UIStrengthening& screen) {
  for (const auto& stack : game().user->userItemInfo.itemList)
    screen.feeding().Add_ItemInUseList(*stack->itemInfo, 99);
  // One update after the loop is enough, since the loop changes only the list of items in use.
  screen.ItemSIconUpdate();
}

UIMonsterSell& saleScreen() {
  preparePlayer();
  return open<UIMonsterSell>("Sell/UIMonsterSell");
}

// Builds the feeding by itself, without a strengthening screen. The items must be added before
// SetInit, because `after()` is meant to include them.
UIStrengthening_Production& openProduction() {
  Feeding feeding(preparePlayer());
  for (const auto& stack : game().user->userItemInfo.itemList) feeding.Add_ItemInUseList(*stack->itemInfo, 9);
  auto& screen = open<UIStrengthening_Production>("Strengthening/UIStrengthening_Production");
  screen.SetInit(feeding.before(), feeding._UseItemList, feeding.after());
  return screen;
}

}  // namespace

// MonsterSet is not called here, so the screen opens with no monster chosen for it.
SCREEN(StrengtheningMonsters, MONSTERRAIN) {
  preparePlayer();
  open<UIStrengthening>("Strengthening/UIStrengthening");
}
// The template argument has to be written out, as it can't be deduced through std::function from a
// plain function or a lambda.
SCREEN(StrengtheningItems) { then<UIStrengthening>(openOnItems(), chooseEverything); }
SCREEN(ItemCount) {
  then<UIStrengthening>(openOnItems(), [](UIStrengthening& screen) {
    // The item is chosen before its count dialog is used. Item 303 has to be among those that
    // preparePlayer gives, and 9999 asks for as many as it gives of each.
    screen.items->onItem(game().user->userItemInfo.find("303"));
    screen.countDialog->valueChange(9999);
    for (const char* covered : {"Items", "Footer", "Compose"})
      screen.object().child(covered).setActive(false);
  });
}
SCREEN(ItemSort) {
  // The dialog hangs on a test page of its own, so neither a player nor the strengthening screen
  // is prepared.
  Template("Prefabs/Monster/Strengthening/UI_ItemSort").instantiate<ItemSortDialog>(&addPage("")).open();
}
SCREEN(StrengtheningShow, MONSTERRAIN_P) { openProduction(); }
SCREEN(StrengtheningGauges) { openProduction().ResultCreate(); }
SCREEN(StrengtheningDetails) { openProduction().ResultDetailCreate(); }

SCREEN(Sale, MONSTERSELL) {
  then<UIMonsterSell>(saleScreen(), [](UIMonsterSell& screen) {
    // Rarity 4 and above passes. Each match calls CreateMonsterInfo again for its own cell.
    for (const auto& [key, cell] : screen._DicCharcterBox)
      if (cell->_Info->rare > 3) screen.CreateMonsterInfo(*cell);
  });
}
SCREEN(SaleQuestion) {
  then<UIMonsterSell>(saleScreen(), [](UIMonsterSell& screen) {
    // Alpha 0 hides the sale screen while its object stays active, so its methods still work for
    // the dialog.
    screen.object().get<CanvasGroup>().alpha = 0;
    screen.showSellMonsterDialog(screen._DicMonster);
  });
}
SCREEN(SaleFilter) {
  then<UIMonsterSell>(saleScreen(), [](UIMonsterSell& screen) {
    screen.object().get<CanvasGroup>().alpha = 0;
    screen.m_UIPageFooter->m_extraButton1->press();
    // The dialog must exist as soon as the button is pressed, because the result of findType is
    // used without a check.
    world().findType<UISellFilterDialog>()->toggleRarity(2);
  });
}
SCREEN(SaleResult) { open<UIController>("Sell/UISellResultDialog"); }
