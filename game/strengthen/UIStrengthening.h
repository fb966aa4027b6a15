#pragma once
#include <optional>

#include "game/monster/MonsterMenuBase.h"
#include "game/strengthen/GrowthPlate.h"
#include "game/strengthen/ItemSortDialog.h"
#include "game/strengthen/ReinItemSelectDialog.h"
#include "game/strengthen/StrengthenItemPanel.h"
#include "game/ui/navigation/UIPageFooter.h"

// The player chooses a monster, then items for it, and sees what it will become before he feeds them.
class UIStrengthening : public MonsterMenuBase {
 public:
  Ref<CanvasGroup> _MonsterSelectObject, _ItemSelectObject;  // the two panels, of which one shows
  Ref<StrengthenItemPanel> items;
  Ref<GrowthPlate> plate;
  Ref<Object> _CautionObject;  // in its place until a monster is chosen
  Ref<UIPageFooter> footer;
  Ref<Button> _ComposeButton;
  Ref<ReinItemSelectDialog> countDialog;
  Ref<ItemSortDialog> itemSortDialog;
  Template _ComposeDialog;
  FIELDS_OF(MonsterMenuBase, _MonsterSelectObject, _ItemSelectObject, items, plate, _CautionObject, footer,
            _ComposeButton, countDialog, itemSortDialog, _ComposeDialog)

  // Before it starts: it opens on the items, for that monster.
  void MonsterSet(const Orvane::MonsterInfo& info) { _FoceInfo = info.actorGuid; }

  // For the count dialog.
  Feeding& feeding() { return feeding_.value(); }
  void SetItemExpText();   // the choice has changed
  void ItemSIconUpdate();  // the dialog has closed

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

  std::string _FoceInfo;
  std::optional<Feeding> feeding_;  // once a monster is chosen
};
