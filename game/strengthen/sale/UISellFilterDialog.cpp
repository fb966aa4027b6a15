/*
 * Lets the player pick rarities and a level range, and hands the matching monsters to the
 * confirmation. Each change goes into filter_ and then through showChoice(), which sets the
 * buttons from it. Nothing on the screen behind changes until setSellFilter() has found at least
 * one monster.
 */
#include "game/strengthen/sale/UISellFilterDialog.h"

#include <algorithm>

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/monster/UICharSort.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;

COMPONENT(UISellFilterDialog)

void UISellFilterDialog::Initialize(UIMonsterSell& monsterSell) {
  screen_ = monsterSell;
  monsterSell._NowDialogMode = true;
  showChoice();
}

void UISellFilterDialog::toggleRarity(int rarity) {
  playSE(tapSound);
  // Rarities count from 1 and the flags from 0, so rarity 3 is flag 2. The button must pass 1 or
  // more.
  bool& chosen = filter_.rarities.at(rarity - 1);
  chosen = !chosen;
  showChoice();
}

void UISellFilterDialog::chooseLevels(int button) {
  playSE(tapSound);
  filter_.isLevelOne = button == 0;
  showChoice();
}

void UISellFilterDialog::showChoice() {
  for (std::size_t i = 0; i < rareFilterButtons.size(); ++i) {
    UICharSort::setChosen(*rareFilterButtons[i], filter_.rarities.at(i));
    UICharSort::setFilterButtonOnOff(*rareFilterButtons[i], !filter_.rarities.at(i));
  }
  UICharSort::setChosen(*levelFilterButtons.at(0), filter_.isLevelOne);
  UICharSort::setChosen(*levelFilterButtons.at(1), !filter_.isLevelOne);
  // At least one rarity is needed; the level needs no check, as one of its two buttons is always
  // chosen.
  okButton->interactable = std::ranges::count(filter_.rarities, true) > 0;
}

bool UISellFilterDialog::waitsForAnswer() const {
  return object().get<UIController>().state() == UIController::WAIT && !game().state.isForceEvent();
}

void UISellFilterDialog::setSellFilter() {
  if (!waitsForAnswer()) return;
  playSE(tapSound);
  const MonsterDic gathered = filter_.gather();
  // The dialog stays open for another try, and the choice on the screen is kept.
  if (gathered.empty()) {
    Dialog().head("警告").text("引取れるモンスターがいません").close().open();
    return;
  }
  // The old choice goes, so the screen does not show other monsters as chosen than those being
  // confirmed.
  screen_->clearSellMonsterDatas();
  screen_->showSellMonsterDialog(gathered);
  // Unlike onBack(), leaves _NowDialogMode set: the confirmation has just opened and needs it.
  object().get<UIController>().startFadeOut();
}

void UISellFilterDialog::onBack() {
  if (!waitsForAnswer()) return;
  playSE(cancelSound);
  object().get<UIController>().startFadeOut();
  screen_->_NowDialogMode = false;
}
