/*
 * Takes the player from a monster to the items for it, previews the result and sends the request.
 * The present choice lives in feeding_: picking a monster creates it, the number dialog edits its
 * item list, and the plate, totals and chosen row are drawn from it. Whoever changes the list must
 * therefore call SetItemExpText() or ItemSIconUpdate() afterwards. When the requests succeed, the
 * player's data are replaced before the production screen opens.
 */
#include "game/strengthen/UIStrengthening.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/net/api/LoadBook.h"
#include "game/net/api/MonsterCompose.h"
#include "game/strengthen/UIStrengthening_Production.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/UIDialog.h"

using namespace Orvane;
namespace Api = Net::Api;

namespace {

// The content of the confirmation: the chosen items and their numbers.
class ComposeList : public Component {
 public:
  Ref<Text> names, counts;
  FIELDS(names, counts)

  void add(const StrengthenItemData& chosen) {
    // Empty for the first item, so neither column begins with a blank line. Both texts get the
    // same breaks, which keeps each number beside its name.
    const char* between = names->text.empty() ? "" : "\n";
    names->text += between + chosen.info.itemName();
    counts->text += between + ("×" + std::to_string(chosen.value));
    // The text gets smaller with each line, so that all fit.
    names->size = counts->size = std::min(32.f, 110.f / static_cast<float>(++lines_));
  }

 private:
  // Up to three lines keep the size 32, since 110 / 3 is about 36.7; a fourth brings it down to
  // 27.5.
  int lines_ = 0;
};

}  // namespace

COMPONENT(UIStrengthening)
COMPONENT(ComposeList)

void UIStrengthening::started() {
  Init(MonsterBoxManager::None);
  SortModeSet(NowMode::Reinforce);
  CreateMonsterList(MonsterBoxManager::ReinMonster);
  onCellTap = [this](CharacterBoxScript& cell) {
    playSE(tapSound);
    MonsterSelect(cell);
  };
  onLongClick = [this](const MonsterInfo& monster) { TransitionMonsterDetail(monster); };
  completeAction = [this] { frameChosen(); };
  setUpFooter();

  items->onItem = [this](ItemIcon::Stack stack) { ItemSelectDialogCreate(std::move(stack)); };
  items->ItemListCreate();
  items->_ItemSortButton->onClick.add(*this, [this] {
    if (isBusy() || !itemSortDialog->open()) return;
    playSE(tapSound);
    _NowDialogMode = true;
  });
  itemSortDialog->onClosed = [this] { ItemSortStart(); };

  // Null when the list has no cell for preselected_; the screen then begins with the monster
  // panel. The lookup needs the cells that CreateMonsterList() made.
  const Ref<CharacterBoxScript>* forced = _DicCharcterBox.get(preselected_);
  if (forced) {
    pages->showPageOf((*forced)->object());
    MonsterSelect(**forced);
  }
  // The first panel is set directly, without the blend of SelectChange().
  showPanel(forced);
  _MonsterSelectObject->object().setActive(!forced);
  _ItemSelectObject->object().setActive(forced);
}

void UIStrengthening::setUpFooter() {
  footer->SetReturnEvent([this] { back(); });
  footer->SetExtraEvent1([this] { TransitionMonsterDetail(feeding().before()); });
  footer->SetExtraEvent2([this] {
    if (!isBusy()) runLasting(SelectChange(true));
  });
  footer->SetExtraLabel1(UIPageFooter::DETAIL);
  footer->SetExtraLabel2(UIPageFooter::ENTER);
  // Both buttons lead to code that calls feeding(), which throws while feeding_ is empty. They
  // stay off until MonsterSelect() has filled it.
  footer->SetEnableExtraButton1(false);
  footer->SetEnableExtraButton2(false);
  _ComposeButton->onClick.add(*this, [this] { ComposeStart(); });
}

// --- the monster

void UIStrengthening::MonsterSelect(CharacterBoxScript& cell) {
  SelectFrameMove(cell._ObjectPoint.get(), true);
  // Replaces the earlier Feeding together with its item list. It has to come before
  // ItemSIconUpdate(), which reads it.
  feeding_.emplace(*cell._Info);
  _CautionObject->setActive(false);
  plate->object().setActive(true);
  footer->SetEnableExtraButton1(true);
  footer->SetEnableExtraButton2(true);
  ItemSIconUpdate();
}

// Finds the cell by the monster's actorGuid, as no reference to the tapped cell is kept. Does
// nothing until a monster is chosen.
void UIStrengthening::frameChosen() {
  if (feeding_) SelectFrameMove(_DicCharcterBox.at(feeding_->before().actorGuid)->_ObjectPoint.get(), false);
}

// --- the two panels

void UIStrengthening::showPanel(bool viewItem) {
  footer->m_extraButton1->object().setActive(!viewItem);
  footer->m_extraButton2->object().setActive(!viewItem);
  _ComposeButton->object().setActive(viewItem);
}

Step<> UIStrengthening::SelectChange(bool viewItem) {
  // The lock lives in the coroutine's frame, so it is held until the old panel is inactive.
  const CanvasGroup::Lock lock = object().get<CanvasGroup>().lock("switching panels");
  const Ref<CanvasGroup> going = viewItem ? _MonsterSelectObject : _ItemSelectObject;
  const Ref<CanvasGroup> coming = viewItem ? _ItemSelectObject : _MonsterSelectObject;
  showPanel(viewItem);
  coming->object().setActive(true);
  coming->alpha = 0;
  const TweenStep blend = [going, coming](float done) {
    going->object().setScale({1, 1 - done});
    going->alpha = 1 - done;
    coming->alpha = done;
  };
  co_await tween(going->object(), 0, 1, 0.33f, blend);
  // The blend ends with the panel squeezed to height 0, so the scale is reset for its next
  // showing. Its alpha can stay 0, because the next switch fades it in from there.
  going->object().setScale(1);
  going->object().setActive(false);
}

// On the monster panel this leaves through TempBackButton(). On the item panel it drops the chosen
// items but keeps the monster, then switches back.
void UIStrengthening::back() {
  if (isBusy()) return;
  if (!_ItemSelectObject->object().activeSelf()) return TempBackButton();
  feeding()._UseItemList.clear();
  ItemSIconUpdate();
  runLasting(SelectChange(false));
}

// --- the items

void UIStrengthening::ItemSelectDialogCreate(ItemIcon::Stack stack) {
  // ItemSIconUpdate() clears _NowDialogMode as soon as the dialog's button is handled, so the
  // second check catches a dialog whose object is still active.
  if (isBusy() || countDialog->object().activeSelf()) return;
  playSE(tapSound);
  _NowDialogMode = true;
  countDialog->SetInit(*this, std::move(stack));
  countDialog->open();
}

// Runs at each step of the slider, so it leaves the row of chosen items alone. ItemSIconUpdate()
// redraws that too once the dialog is done.
void UIStrengthening::SetItemExpText() {
  plate->show(feeding().before(), feeding().after());
  items->showTotals(feeding());
  _ComposeButton->interactable = !feeding()._UseItemList.empty();
}

void UIStrengthening::ItemSIconUpdate() {
  SetItemExpText();
  items->showChosen(feeding());
  _NowDialogMode = false;
}

void UIStrengthening::ItemSortStart() {
  ItemSortDialog::Stacks& owned = game().user->userItemInfo.itemList;
  // The sorted stacks replace the player's own list, so the order also holds for later readers of
  // itemList.
  owned = itemSortDialog->ItemSort(owned);
  items->ItemListCreate();
  _NowDialogMode = false;
}

// --- feeding

void UIStrengthening::ComposeStart() {
  if (isBusy()) return;
  playSE(tapSound);
  _NowDialogMode = true;
  // Shared by cancelling and by the dialog going away otherwise. whileAlive keeps it from touching
  // this screen after its end.
  const auto closed = whileAlive([this] { _NowDialogMode = false; });
  Dialog question;
  question.head("強化合成確認")
      .body(_ComposeDialog, true)
      .ok(UIPageFooter::ENTER, whileAlive([this] {
            _NowDialogMode = false;
            run(MonsterCompose());
          }))
      .cancel(UIPageFooter::CANCEL, closed)
      .gone(closed);
  if (!question.open()) return;
  for (const StrengthenItemData& chosen : feeding()._UseItemList)
    question.openedBody()->get<ComposeList>().add(chosen);
}

Step<> UIStrengthening::MonsterCompose() {
  _SceneChangeFlag = true;
  OrderedMap<std::string, int> use_items;
  // Assigns instead of adding up, which relies on each item being in the list only once.
  for (const StrengthenItemData& chosen : feeding()._UseItemList)
    use_items[chosen.info.itemID] = chosen.value;
  const auto compose = Api::send<Api::MonsterCompose>(nullptr, feeding().before().actorGuid, use_items);
  std::shared_ptr<Api::LoadBook> book;  // the book's highest levels count for the passive skills
  {
    // Lives only in this block, so it is gone before an error message or the next screen appears.
    const Connecting busy;
    co_await *compose;
    if (compose->GetResponse().success) {
      book = Api::send<Api::LoadBook>(nullptr);
      co_await *book;
    }
  }

  AppManager& app = AppManager::getInstance();
  // The book is requested only after a successful compose, so a null pointer here means that the
  // compose request failed.
  if (!book) {
    app.checkError([] { game().setUITransition(MENUTYPE::MONSTERMENU); }, "", &compose->GetResponse());
  } else if (!book->GetResponse().success) {
    // The items are already used at this point, but the local data do not show it. The way on is
    // the title screen, not the monster menu.
    app.checkError([&app] { app.changeTitleScene(); }, "タイトルに戻ります", &book->GetResponse());
  } else {
    // Stored before ResponsePerth(), whose passive skill update counts the highest levels in the
    // book.
    game().user->userMonsterBookInfo = book->GetResponse().user_monster_book;
    ResponsePerth(compose->GetResponse().monster, compose->GetResponse().items);
  }
}

void UIStrengthening::ResponsePerth(std::shared_ptr<MonsterInfo> grown, ItemSortDialog::Stacks itemsLeft) {
  UserGameInfo& user = *game().user;
  user.userMonsterInfo.updateMonster(grown);
  user.userDeckInfo.refresh();
  user.userItemInfo.itemList = std::move(itemsLeft);
  user.userPassiveSkillInfo.addPassiveSkillFromDic();
  // Copies the choice and the grown monster, because the callback runs for the new screen and must
  // not depend on this one.
  game().setUITransition(MENUTYPE::MONSTERRAIN_P, [fed = feeding(), after = *grown](Object& screen) {
    screen.get<UIStrengthening_Production>().SetInit(fed.before(), fed._UseItemList, after);
  });
}
