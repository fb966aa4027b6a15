#pragma once
#include "game/data/SortObject.h"
#include "game/monster/MonsterPages.h"
#include "game/ui/icons/CharacterBoxScript.h"

class UICharSort;

// The base of the screens that list monsters: one cell a monster, made once, in pages, sorted and filtered.
// What a tap on a cell means is the screen's business. It opens with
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
  OrderedMap<std::string, Ref<CharacterBoxScript>> _DicCharcterBox;  // the cell of each
  int _MonsterCount = 0;                                             // how many pass the filters
  bool _NowDialogMode = false;                                       // a dialog lies over the list
  bool _SceneChangeFlag = false;                                     // the screen has asked to leave

  CharacterBoxScript::TouchCallBack onCellTap;
  OnLongClickEvent onLongClick;
  SortComplete completeAction;  // after every new sorting

  // Lists the box, or for the book every monster that belongs in it.
  void Init(State state);
  void SortModeSet(Orvane::NowMode mode);  // without it nothing is sorted or filtered
  void CreateMonsterList(State state);
  // Sorts anew and goes to the first page. Monsters may have been taken out of _DicMonster before.
  void SortStart(int sortid);
  void SelectFrameMove(Object* obj, bool animFrag) { pages->SelectFrameMove(obj, animFrag); }
  void TempBackButton();                                             // to the monster menu, once
  void TransitionMonsterDetail(const Orvane::MonsterInfo& monster);  // its page, in place of the screen
  bool isBusy() const { return _NowDialogMode || _SceneChangeFlag; }

  void operations(Operations& list) override { OPERATION(SortStart) }

 protected:
  virtual void SelectInit() {}  // another page or order shows: a selection may be dropped

  Orvane::SortObject* _SortObject = nullptr;

 private:
  CharacterBoxScript& addCell();
  void bindCells();
  void openSortDialog();
  void SortTextImageSet();

  State state_ = MonsterBoxManager::None;
  std::vector<Ref<CharacterBoxScript>> _CharacterBoxList;
  Ref<UICharSort> _SortDialog;
};
