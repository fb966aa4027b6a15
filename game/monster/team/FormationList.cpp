// The part of the formation screen that lists the player's box. Each page begins with a cell that removes a
// member from the team.
#include "game/core/GameManager.h"
#include "game/data/SortObject.h"
#include "game/monster/UICharSort.h"
#include "game/monster/team/MonsterDeckFormation.h"
#include "game/ui/icons/UITexutreSet.h"
#include "game/ui/navigation/MenuBadgeInfo.h"

using namespace Orvane;

namespace {

// The removing cell comes on top of these, so a full page has 20 cells. With 40 monsters shown,
// three pages are needed: 19, 19 and 2.
constexpr int monstersAPage = 19;

SortObject& sorting() { return *game().GetSortObject(); }

}  // namespace

void MonsterDeckFormation::CreateMyMonsterList() {
  // The sort object must be set up first, because the next line and dealMonsters use it through
  // sorting().
  game().initSortObject();
  sorting().NowModeSet(NowMode::DeckFormation);
  sortDialog_ = UICharSort::Create(object());
  sortDialog_->SetInit(game().userOptionInfo.NomalSortSet());

  // Both handlers are set before the cells are dealt at the end, so that pages made by then also
  // get their removing cell.
  pages->onNewPage = [this](Object& content) { _RemoveMonsterIcon.instantiate(&content); };
  pages->onTurn = [this] {
    SelectInit();
    ArrowCheck();
  };
  _LeftScrollButton->onClick.add([this] { pages->MonsterScrollForc(0); });
  // Pages count from 0, so the last one is the length minus 1.
  _RigihtScrollButton->onClick.add([this] { pages->MonsterScrollForc(pages->_MonsterListLength - 1); });

  monsters_ = game().user->userMonsterInfo.monsterDic;
  // There must be at least one cell for each monster, since dealMonsters takes them by position
  // with at(). The cells wait under _TempPoint until they are dealt to a page.
  while (characterBoxList_.size() < monsters_.size())
    characterBoxList_.push_back(DeckChangeCharBox::Create(
        pages->_TempPoint.get(), [this](DeckChangeCharBox& cell) { SelectMyMonster(cell); },
        [this](DeckChangeCharBox& cell) { TransitionMonsterDetail(cell); }));
  dealMonsters();
}

// Sorts the monsters and gives each of them a cell.
void MonsterDeckFormation::dealMonsters() {
  monsters_ = sorting().SortStart(monsters_);
  std::vector<Ref<Object>> shown;
  for (std::size_t place = 0; const auto& [key, monster] : monsters_) {
    // A cell belongs to a place in the sorted order and not to a monster, so after another sort it
    // may show a different one with a different key.
    DeckChangeCharBox& box = *characterBoxList_.at(place++);
    box.SetInit(monster);
    box.cell().NewBadgeSet(MenuBadgeInfo::isNewMosnterID(monster->id));
    // A monster that the filter hides still gets its cell and key, but the cell is not dealt to a
    // page. The count below includes only the monsters shown.
    if (sorting().shows(*monster)) shown.push_back(box.object());
  }
  pages->deal(shown, monstersAPage);
  ArrowCheck();
  _MyMonsterCountText->text =
      std::to_string(shown.size()) + "/" + std::to_string(game().user->userMonsterMax);
  _SortTextImage->sprite = game().GetTextureSet().GetSortText(sorting().GetSortMode());
  // A sort mode without a picture hides the image instead of leaving a blank one.
  _SortTextImage->setEnabled(static_cast<bool>(_SortTextImage->sprite));
  _SortTextImage->setNativeSize();
}

// Goes through every cell, including those that the filter hides, and compares its key with the
// team. A cell without a slot loses its number, so old marks do not remain.
void MonsterDeckFormation::markMembers() {
  for (const Ref<DeckChangeCharBox>& box : characterBoxList_) {
    const auto slot = slotOf(box->key());
    slot ? box->DeckInFlag(*slot) : box->DeckOutFlag();
  }
}

void MonsterDeckFormation::ArrowCheck() {
  // With three pages, page 0 allows only the right arrow and page 2 only the left one. With one
  // page or none, both are off.
  _LeftScrollButton->interactable = pages->_NowMonsterPage > 0;
  _RigihtScrollButton->interactable = pages->_NowMonsterPage + 1 < pages->_MonsterListLength;
}

void MonsterDeckFormation::openSortDialog() {
  if (!isBusy()) nowDialogMode_ = sortDialog_->open(false);
}

void MonsterDeckFormation::SortStart(int sortid) {
  SelectInit();
  nowDialogMode_ = false;
  sorting().SetSortMode(static_cast<SortState>(sortid));
  // The page is set to 0 before dealing because dealMonsters updates the arrows from it. The old
  // page is kept for turnFrom, which needs to know where the turn begins.
  const int before = std::exchange(pages->_NowMonsterPage, 0);
  dealMonsters();
  pages->turnFrom(before);
  // Dealing has cleared the slot numbers on all cells it filled, so the team is shown after it.
  showTeam();
}
