/*
 * Keeps a list of monsters and binds it to reusable cells, which MonsterPages spreads over pages.
 * Init() fills _DicMonster, sorting replaces it with a reordered one, and bindCells() then assigns
 * cells in that order and deals out those that pass the filters. The sort dialog reports back
 * through SortStart(), which repeats the last two steps. Two flags, joined in isBusy(), block long
 * presses, the sort dialog and the detail page while something else is open.
 */
#include "game/monster/MonsterMenuBase.h"

#include "engine/ui/Layout.h"
#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/data/CloneHelper.h"
#include "game/monster/UICharSort.h"
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/widgets/Buttons.h"

using namespace Orvane;

void MonsterMenuBase::Init(State state) {
  _DicMonster.clear();
  if (state == MonsterBoxManager::MonsterBook) {
    for (const auto& [id, monster] : *game().master.dicMonster)
      if (monster.bookFlag) _DicMonster[id] = std::make_shared<MonsterInfo>(monster);
  } else {
    // The list holds clones because screens may remove entries from it, which must not touch the
    // player's own box.
    _DicMonster = CloneHelper::Clone(game().user->userMonsterInfo.monsterDic);
  }
}

void MonsterMenuBase::CreateMonsterList(State state) {
  state_ = state;
  pages->onTurn = [this] { SelectInit(); };
  bindCells();
}

CharacterBoxScript& MonsterMenuBase::addCell() {
  CharacterBoxScript& cell = CharacterBoxScript::Create(pages->_TempPoint.get());
  // The handlers look up the callback and the cell's monster only when they fire: the screen may
  // set callbacks later, and bindCells() gives the same cell to other monsters.
  cell.SetTouchCallBack([this](CharacterBoxScript& tapped) {
    if (onCellTap) onCellTap(tapped);
  });
  cell.object().add<UIButtonLongPress>().setLongPressEvent([this, &cell] {
    cell.button->setEnabled(true);
    if (onLongClick && !isBusy()) onLongClick(*cell._Info);
  });
  characterBoxList_.push_back(cell);
  return cell;
}

// The n-th cell shows the n-th monster.
void MonsterMenuBase::bindCells() {
  const bool inBook = state_ == MonsterBoxManager::MonsterBook;
  std::vector<Ref<Object>> shown;
  _DicCharcterBox.clear();
  for (const auto& [key, monster] : _DicMonster) {
    // Read before this monster's entry is added below, so the first one gets place 0.
    const std::size_t place = _DicCharcterBox.size();
    // With 12 cells and 15 monsters, places 0 to 11 reuse cells and 12 to 14 make new ones. After
    // the list shrinks, the surplus cells keep their old content but are not dealt out, so they
    // stay hidden.
    CharacterBoxScript& cell = place < characterBoxList_.size() ? *characterBoxList_[place] : addCell();
    const MonsterBook* record = inBook ? game().user->userMonsterBookInfo.getMonsterBook(key) : nullptr;
    cell.SetInit(key, monster, !inBook || record, state_, false);
    if (inBook) cell.SetBlackEffect(!record, CharacterBoxScript::BOOK);
    if (record) cell.NewBadgeSet(!record->viewMonster);
    _DicCharcterBox[key] = cell;
    // A monster that is filtered out still has its cell in _DicCharcterBox; only the pages leave
    // it out.
    if (!_SortObject || _SortObject->shows(*monster)) shown.push_back(cell.object());
  }
  _MonsterCount = static_cast<int>(shown.size());
  pages->deal(shown, _RowsInPage * MonsterPages::columns);
}

void MonsterMenuBase::setListContentSpacing(Vec2 spacing) {
  for (GridLayout* page : pages->object().allInChildren<GridLayout>(true)) page->spacing = spacing;
}

// --- sorting

void MonsterMenuBase::SortModeSet(NowMode mode) {
  // Has to run after Init(), whose list it sorts, and before CreateMonsterList(), because
  // bindCells() filters only once _SortObject is set.
  game().initSortObject();
  _SortObject = game().GetSortObject();
  _SortObject->NowModeSet(mode);
  _DicMonster = _SortObject->SortStart(_DicMonster);

  const UserOptionInfo& options = game().userOptionInfo;
  sortDialog_ = UICharSort::Create(object());
  sortDialog_->SetInit(mode == NowMode::Book ? options.BookSortSet() : options.NomalSortSet());
  if (_SortIcon) _SortIcon->onClick.add(*this, [this] { openSortDialog(); });
  SortTextImageSet();
}

void MonsterMenuBase::openSortDialog() {
  if (isBusy() || !sortDialog_->open()) return;
  playSE(tapSound);
  _NowDialogMode = true;
}

void MonsterMenuBase::SortTextImageSet() {
  if (!_SortTextImage) return;
  _SortTextImage->sprite = game().GetTextureSet().GetSortText(_SortObject->GetSortMode());
  _SortTextImage->setEnabled(static_cast<bool>(_SortTextImage->sprite));
  _SortTextImage->setNativeSize();
}

void MonsterMenuBase::SortStart(int sortid) {
  // Drops the selection while the cells still show their old monsters; after bindCells() the same
  // cell may stand for another one.
  SelectInit();
  _NowDialogMode = false;
  _SortObject->SetSortMode(static_cast<SortState>(sortid));
  _DicMonster = _SortObject->SortStart(_DicMonster);
  SortTextImageSet();
  // The page is reset before the cells are dealt, so deal() comes to rest on the first page. The
  // turn from the old page follows; it works even if the list now needs fewer pages, since page
  // objects are kept, and does nothing if the first page was already showing.
  const int before = std::exchange(pages->_NowMonsterPage, 0);
  bindCells();
  pages->turnFrom(before);
  if (completeAction) completeAction();
}

void MonsterMenuBase::TempBackButton() {
  if (!std::exchange(_SceneChangeFlag, true)) game().setUITransition(MENUTYPE::MONSTERMENU);
}

void MonsterMenuBase::TransitionMonsterDetail(const MonsterInfo& monster) {
  UIMonsterDetail* page = isBusy() ? nullptr : UIMonsterDetail::Create(object().parent(), 2);
  if (!page) return;
  // Stays set while the detail page covers the list; the callback below clears it and shows the
  // list again.
  _SceneChangeFlag = true;
  object().setActive(false);
  page->LoadMonster(monster, state_);
  page->SetCallType(UIMonsterDetail::NORMAL, false, {}, whileAlive([this] {
                      object().setActive(true);
                      _SceneChangeFlag = false;
                    }));
}
