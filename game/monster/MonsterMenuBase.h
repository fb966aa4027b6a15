#pragma once
#include "game/data/SortObject.h"
#include "game/monster/MonsterPages.h"
#include "game/ui/icons/CharacterBoxScript.h"

class UICharSort;

// The base class of screens that list monsters. Each monster has one cell; the cells stand in pages and can
// be sorted and filtered. The screen decides what a tap on a cell does. It begins with these calls:
//
//   Init(state);  SortModeSet(mode);  CreateMonsterList(state);
class MonsterMenuBase : public Component {
 public:
  using State = MonsterBoxManager::_NowMonsterState;
  using SortComplete = std::function<void()>;
  using OnLongClickEvent = std::function<void(const Orvane::MonsterInfo& monsterInfo)>;

  Ref<MonsterPages> pages;
  Ref<Button> _SortIcon;      // Prefabs/Monster/SortButton, on screens that sort
  Ref<Image> _SortTextImage;  // its label
  int _RowsInPage = 4;
  FIELDS(pages, _SortIcon, _SortTextImage, _RowsInPage)

  Orvane::MonsterDic _DicMonster;  // copies of the listed monsters in their order, also those filtered out
  OrderedMap<std::string, Ref<CharacterBoxScript>> _DicCharcterBox;  // the cell of each monster
  int _MonsterCount = 0;                                             // how many monsters pass the filters
  bool _NowDialogMode = false;                                       // a dialog is open over the list
  bool _SceneChangeFlag = false;                                     // the screen is being left

  CharacterBoxScript::TouchCallBack onCellTap;
  OnLongClickEvent onLongClick;
  SortComplete completeAction;  // runs after each sorting

  // Lists the monsters of the player's box, or for the book every monster that belongs in it.
  void Init(State state);
  void SortModeSet(Orvane::NowMode mode);  // without this call the list is neither sorted nor filtered
  void CreateMonsterList(State state);
  void setListContentSpacing(Vec2 spacing);  // between the cells, on all pages of the list
  // Sorts the list again and goes to the first page. The caller may have removed monsters from _DicMonster.
  void SortStart(int sortid);
  void SelectFrameMove(Object* obj, bool animFrag) { pages->SelectFrameMove(obj, animFrag); }
  void TempBackButton();  // goes back to the monster menu; later calls do nothing
  void TransitionMonsterDetail(const Orvane::MonsterInfo& monster);  // opens the monster's page instead
  bool isBusy() const { return _NowDialogMode || _SceneChangeFlag; }

  void operations(Operations& list) override { OPERATION(SortStart) }

 protected:
  virtual void SelectInit() {}  // called when the page or the order changes, to drop a selection

  Orvane::SortObject* _SortObject = nullptr;

 private:
  CharacterBoxScript& addCell();
  void bindCells();
  void openSortDialog();
  void SortTextImageSet();

  State state_ = MonsterBoxManager::None;
  std::vector<Ref<CharacterBoxScript>> characterBoxList_;
  Ref<UICharSort> sortDialog_;
};
