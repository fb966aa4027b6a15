#pragma once
#include "game/monster/MonsterPages.h"
#include "game/strengthen/Feeding.h"
#include "game/ui/icons/ItemIcon.h"
#include "game/ui/widgets/Tabs.h"

// The lower half of the strengthening screen while items are chosen: those that the player has, on a tab for
// each kind, and a row of those that he has chosen.
class StrengthenItemPanel : public Component {
 public:
  enum SelectMode { MItem, SItem };
  static constexpr int _OnePageItem = 10;

  Ref<TabSwitch> tabs;
  Ref<MonsterPages> pages;
  Ref<Button> _ItemSortButton;
  Ref<Text> _MTotalExpText, _STotalExpText;
  std::vector<Ref<ItemIcon>> _SelectedIconsList;
  Ref<Object> _SelectItemCaution;  // in place of an empty row
  FIELDS(tabs, pages, _ItemSortButton, _MTotalExpText, _STotalExpText, _SelectedIconsList, _SelectItemCaution)

  std::function<void(ItemIcon::Stack)> onItem;  // one was tapped, in the list or in the row

  void ItemListCreate();  // from the player's items, in their order
  void ModeChange(int mode);
  void showTotals(const Feeding& feeding);
  void showChosen(const Feeding& feeding);
  void operations(Operations& list) override { OPERATION(ModeChange) }

 private:
  void showTab();
  void listen(ItemIcon& icon);

  SelectMode _NowMode = MItem;
  std::vector<Ref<Object>> icons_[2];  // of each tab
};
