#pragma once
#include <optional>

#include "game/monster/MonsterMenuBase.h"
#include "game/strengthen/GrowthPlate.h"
#include "game/strengthen/ItemSortDialog.h"
#include "game/strengthen/ReinItemSelectDialog.h"
#include "game/strengthen/StrengthenItemPanel.h"
#include "game/ui/navigation/UIPageFooter.h"

// The strengthening screen. The player chooses a monster, then items for it, and sees the
// result before using them.
class UIStrengthening : public MonsterMenuBase {
 public:
  Ref<CanvasGroup> _MonsterSelectObject, _ItemSelectObject;  // the two panels; only one is visible
  Ref<StrengthenItemPanel> items;
  Ref<GrowthPlate> plate;
  Ref<Object> _CautionObject;  // shown instead of `plate` until a monster is chosen
  Ref<UIPageFooter> footer;
  Ref<Button> _ComposeButton;
  Ref<ReinItemSelectDialog> countDialog;
  Ref<ItemSortDialog> itemSortDialog;
  Template _ComposeDialog;
  FIELDS_OF(MonsterMenuBase, _MonsterSelectObject, _ItemSelectObject, items, plate, _CautionObject, footer,
            _ComposeButton, countDialog, itemSortDialog, _ComposeDialog)

  // Opens the screen with this monster already chosen. Call it before the screen's first frame.
  void MonsterSet(const Orvane::MonsterInfo& info) { preselected_ = info.actorGuid; }

  // These functions are for ReinItemSelectDialog.
  Feeding& feeding() { return feeding_.value(); }
  void SetItemExpText();   // call it when the chosen items have changed
  void ItemSIconUpdate();  // call it when the dialog has closed

 protected:
  void started() override;

 private:
  void setUpFooter();
  void MonsterSelect(CharacterBoxScript& cell);
  void frameChosen();
  void showPanel(bool viewItem);
  Step<> SelectChange(bool viewItem);
  void back();
  void ItemSelectDialogCreate(ItemIcon::Stack stack);
  void ItemSortStart();
  void ComposeStart();
  Step<> MonsterCompose();
  void ResponsePerth(std::shared_ptr<Orvane::MonsterInfo> grown, ItemSortDialog::Stacks itemsLeft);

  std::string preselected_;
  std::optional<Feeding> feeding_;  // empty until a monster is chosen
};
