#pragma once
#include <optional>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/player/UserDeckInfo.h"
#include "game/data/player/UserMonsterInfo.h"
#include "game/monster/MonsterPages.h"
#include "game/monster/team/FormationCells.h"

class UICharSort;
class UIPageFooter;

// The screen that fills the five slots of one team from the box. The player taps a slot and a monster, in
// either order. The screen works on copies of the teams; only saving changes the real ones.
class MonsterDeckFormation : public Component {
 public:
  // Call these before the screen's first frame.
  void SetEditDeckIndex(int index);
  void SetEditMemberIndex(int memberIndex);
  void SetList(std::vector<Orvane::DeckInfo> list, int page);  // unsaved teams, back from a monster's page

  std::vector<Ref<DeckMonsterPlate>> _MonsterPlate;
  Ref<MonsterPages> pages;
  Template _RemoveMonsterIcon, _Dialog_PassiveList;
  Ref<Object> _SelectFrame, _ButtonChoose;  // mark the selected slot: with a member, and empty
  Ref<Text> _HPText, _TapText, _MyMonsterCountText;
  Ref<Button> _LeftScrollButton, _RigihtScrollButton;
  Ref<Image> _SortTextImage;
  FIELDS(_MonsterPlate, pages, _RemoveMonsterIcon, _Dialog_PassiveList, _SelectFrame, _ButtonChoose, _HPText,
         _TapText, _MyMonsterCountText, _LeftScrollButton, _RigihtScrollButton, _SortTextImage)
  void operations(Operations& list) override;

 protected:
  void started() override;

 private:
  // The team (MonsterDeckFormation.cpp).
  Orvane::DeckInfo& team() { return changeDeckList_.at(deckIndex_); }
  std::optional<int> slotOf(const std::string& key);
  void setUpPlates();
  void CreatePgFooter();
  void showTeam();
  void ChangeMonsterNumberSet(int slot);
  void SelectMyMonster(DeckChangeCharBox& cell);
  void MonsterAddProcess(std::string key, int slot);
  void SingleRemove();
  void ClearObjectPress();
  void teamChanged();
  void SelectInit();
  void remember(DeckChangeCharBox* cell);

  // The ways out.
  bool isBusy() const;
  void DoingObjectPress();
  Step<> DeckSave();
  void BackButton();
  void leave();
  void TransitionMonsterDetail(DeckChangeCharBox& cell);
  void PassiveCreate();

  // The list (FormationList.cpp).
  void CreateMyMonsterList();
  void dealMonsters();
  void markMembers();
  void ArrowCheck();
  void openSortDialog();
  void SortStart(int sortid);

  std::vector<Orvane::DeckInfo> changeDeckList_;
  int deckIndex_ = 0;
  std::optional<int> askedSlot_;

  // What is selected: a slot, or a monster of the list.
  std::optional<int> selectedSlot_;
  Ref<DeckChangeCharBox> selectedMonster_;
  Ref<DeckChangeCharBox> remembered_;  // the monster that the detail button opens

  Orvane::MonsterDic monsters_;  // the box in the list's order
  std::vector<Ref<DeckChangeCharBox>> characterBoxList_;
  Ref<UICharSort> sortDialog_;
  Ref<UIPageFooter> footer_;
  bool nowDialogMode_ = false;  // the sort dialog is open
  CanvasGroup::Lock leaving_;
};
