#pragma once
#include "game/monster/MonsterPages.h"
#include "game/strengthen/Feeding.h"
#include "game/ui/icons/ItemIcon.h"
#include "game/ui/widgets/Tabs.h"

// The lower half of the strengthening screen while the player chooses items: the player's items, with a tab
// for each kind, and a row with the chosen items.
class StrengthenItemPanel : public Component {
 public:
  enum SelectMode { MItem, SItem };
  static constexpr int _OnePageItem = 10;

  Ref<TabSwitch> tabs;
  Ref<MonsterPages> pages;
  Ref<Button> _ItemSortButton;
  Ref<Text> _MTotalExpText, _STotalExpText;
  std::vector<Ref<ItemIcon>> _SelectedIconsList;
  Ref<Object> _SelectItemCaution;  // shown while nothing is chosen
  FIELDS(tabs, pages, _ItemSortButton, _MTotalExpText, _STotalExpText, _SelectedIconsList, _SelectItemCaution)

  std::function<void(ItemIcon::Stack)> onItem;  // runs when an item is tapped, in the list or in the row

  void ItemListCreate();  // shows the player's items in their present order
  void ModeChange(int mode);
  void showTotals(const Feeding& feeding);
  void showChosen(const Feeding& feeding);
  void operations(Operations& list) override { OPERATION(ModeChange) }

 private:
  void showTab();
  void listen(ItemIcon& icon);

  SelectMode nowMode_ = MItem;
  std::vector<Ref<Object>> icons_[2];  // the icons of each tab
};
