/*
 * Keeps the player's choice in chosen_ and draws the screen from it: taps and resets change the
 * map, then showPicks() works out numbers, prices and usable buttons from scratch. The sale itself
 * runs in UISellDialog, reached either with chosen_ or with the set that UISellFilterDialog
 * gathers. That dialog reports back in a fixed order: applyCointMedal() for money received, then
 * reloadMonsterDeck() once the player's new box is in place. Handlers for taps and footer buttons
 * first ask isBusy() and do nothing when it says yes.
 */
#include "game/strengthen/sale/UIMonsterSell.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/SaveSteps.h"
#include "game/strengthen/sale/UISellDialog.h"
#include "game/strengthen/sale/UISellFilterDialog.h"
#include "game/ui/dialogs/NaviWindow.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/widgets/UINumber.h"

using namespace Orvane;

namespace {

constexpr int saleExplained = 3;  // step of the tutorial
constexpr const char* explanation = "tutsale";

}  // namespace

COMPONENT(UIMonsterSell)

void UIMonsterSell::started() {
  Init(MonsterBoxManager::None);
  SortModeSet(NowMode::Sell);
  CreateMonsterList(MonsterBoxManager::SellMonster);
  // Has to be filled before showPicks() below, which darkens cells by it. The same set makes
  // CreateMonsterInfo() ignore taps on those kinds.
  ignoredIds_ = kindsNotForSale();
  onCellTap = [this](CharacterBoxScript& cell) { CreateMonsterInfo(cell); };
  onLongClick = [this](const MonsterInfo& monster) { TransitionMonsterDetail(monster); };
  _SortObject->checkFilter = whileAlive([this] { checkFilterOn(); });
  completeAction = [this] { showPicks(); };
  setPageFooter();
  resetSellButton->onClick.add(*this, [this] {
    if (isBusy()) return;
    playSE(cancelSound);
    clearSellMonsterDatas();
  });
  showPicks();
  checkSellTutorial();
}

void UIMonsterSell::destroyed() {
  // The guide is a window of its own, so it is taken down together with the screen. guide_ is
  // empty when no tutorial was shown.
  if (guide_) guide_->destroy();
}

void UIMonsterSell::setPageFooter() {
  m_UIPageFooter->SetReturnEvent([this] { BackButton(); });
  m_UIPageFooter->SetExtraEvent1([this] {
    if (isBusy()) return;
    Template("Prefabs/Monster/Sell/UISellFilterDialog")
        .instantiate<UISellFilterDialog>(object().parent())
        .Initialize(*this);
  });
  m_UIPageFooter->SetExtraEvent2([this] {
    if (!isBusy()) showSellMonsterDialog(chosen_);
  });
  m_UIPageFooter->SetExtraLabel1(UIPageFooter::SALE);
  m_UIPageFooter->SetExtraLabel2(UIPageFooter::ENTER);
}

// --- choosing

void UIMonsterSell::CreateMonsterInfo(CharacterBoxScript& charaBox) {
  if (isBusy() || ignoredIds_.contains(charaBox._MyIntId)) return;
  // erase() returns 0 for a monster that was not chosen, so a second tap takes it back. It comes
  // before the limit, which lets the player still take monsters back when 99 are chosen; a tap on
  // a hundredth is dropped without a sound.
  if (!chosen_.erase(charaBox._MyId)) {
    if (chosen_.size() >= maxSelectCount) return;
    chosen_[charaBox._MyId] = charaBox._Info;
    flash(charaBox);
  }
  playSE(tapSound);
  // exchange() gives back the old value, false only the first time, so the hint fades out once and
  // stays away even after a reset.
  if (!std::exchange(isFirstTouch_, true))
    tween(description->object(), 1, 0, 0.5f, [this](float alpha) { description->alpha = alpha; });
  showPicks();
}

// The cells share one select frame: it is moved to the tapped cell and fades from full to clear in
// half a second. Only choosing flashes, not taking back.
void UIMonsterSell::flash(CharacterBoxScript& cell) {
  SelectFrameMove(cell._ObjectPoint.get(), true);
  Image& frame = pages->_SelectFrame->get<Image>();
  tween(frame.object(), 1, 0, 0.5f, [&frame](float alpha) { frame.color.a = alpha; }).ease(Ease::inOutCubic);
}

void UIMonsterSell::clearSellMonsterDatas() {
  chosen_.clear();
  showPicks();
}

// Drops the choice when a filter is on, so that no hidden monster is sold.
void UIMonsterSell::checkFilterOn() {
  // Empties the map without redrawing; numbers and prices follow at the next showPicks(), which is
  // also the list's completeAction.
  if (_SortObject->isRareFilterOn() || _SortObject->isElementFilterOn()) chosen_.clear();
}

// Updates everything that depends on the chosen monsters, the box and the player's coins.
void UIMonsterSell::showPicks() {
  for (const auto& [key, cell] : _DicCharcterBox) {
    cell->SetBlackEffect(ignoredIds_.contains(cell->_MyIntId));
    if (!chosen_.contains(key)) cell->setSellCount(0);
  }
  int number = 0;
  // Numbers are given out afresh each time, so they have no gaps: with three chosen, taking back
  // number 1 leaves 1 and 2. at() needs a cell for each chosen monster, so whatever removes cells
  // must drop the choice too.
  for (const auto& [key, monster] : chosen_) _DicCharcterBox.at(key)->setSellCount(++number);

  const UserGameInfo& user = *game().user;
  const SalePrice price = getCoinAndMedal(chosen_);
  currentCoin->text = UINumber::grouped(user.money);
  currentMedal->text = UINumber::grouped(user.medal);
  addCoin->text = UINumber::grouped(price.coins);
  addMedal->text = UINumber::grouped(price.medals);
  monsterCount->text = std::to_string(_MonsterCount) + "/" + std::to_string(user.userMonsterMax);
  resetSellButton->interactable = number > 0;
  m_UIPageFooter->SetEnableExtraButton2(number > 0);
}

// --- selling

void UIMonsterSell::showSellMonsterDialog(const MonsterDic& monsters) {
  if (!monsters.empty()) UISellDialog::Create(*this).setSellDataList(monsters);
}

// Takes differences, not new totals. UISellDialog calls it after each successful part of a sale,
// and again with the gap between the server's balance and the local one when a reply was in doubt.
void UIMonsterSell::applyCointMedal(int coinPoint, int medalPoint) {
  game().user->money += coinPoint;
  game().user->medal += medalPoint;
  game().updateUIHeader();
  showPicks();
}

void UIMonsterSell::reloadMonsterDeck() {
  const MonsterDic& box = game().user->userMonsterInfo.monsterDic;
  // Expects the newly loaded box in the user data. erase() returns the following entry, so the
  // loop steps forward by hand only when it keeps one.
  for (auto listed = _DicMonster.begin(); listed != _DicMonster.end();)
    listed = box.contains(listed->first) ? std::next(listed) : _DicMonster.erase(listed);
  // Emptied before the list is sorted again, since sold monsters may no longer have a cell for
  // showPicks() to find.
  chosen_.clear();
  ignoredIds_ = kindsNotForSale();
  SortStart(static_cast<int>(_SortObject->GetSortMode()));
}

// --- leaving

void UIMonsterSell::BackButton() {
  if (isBusy()) return;
  if (chosen_.empty()) return TempBackButton();
  _NowDialogMode = true;
  // Serves both no() and gone(); it only clears a flag, so running twice does no harm.
  const auto stay = whileAlive([this] { _NowDialogMode = false; });
  Dialog()
      .head("警告")
      .text("引取りされませんがよろしいですか？")
      .yes(whileAlive([this] { TempBackButton(); }))
      .no(stay)
      .gone(stay)
      .open();
}

// --- the first visit

void UIMonsterSell::checkSellTutorial() {
  // A player at step 2 sees the guide, one at step 3 does not. Without the text there is no guide,
  // and the step stays as it is.
  if (game().user->getTutorialStep() >= saleExplained || !game().master.isTextAsset(explanation)) return;
  guide_ = NaviWindow::Create();
  if (!guide_) return;
  // Locked only once the guide exists, because finishSellTutorial() is what unlocks it.
  m_UIPageFooter->SetEnableReturnButton(false);
  guide_->setTextAsset(explanation);
  guide_->setAfterCompleteDestory();
  guide_->setComplete(whileAlive([this] { runLasting(finishSellTutorial()); }));
}

Step<> UIMonsterSell::finishSellTutorial() {
  // Set before the call, which is built from the user data. If saving fails the error is shown,
  // but the step stays set locally and the return button comes back all the same.
  game().user->setTutorialStep(saleExplained);
  const auto save = Net::Api::send<Net::Api::SaveSteps>(nullptr, *game().user);
  co_await *save;
  if (!save->GetResponse().success) AppManager::getInstance().checkError({}, "", &save->GetResponse());
  m_UIPageFooter->SetEnableReturnButton(true);
}
