#pragma once
#include "engine/ui/Slider.h"
#include "game/strengthen/StrengthenItemData.h"
#include "game/ui/dialogs/KeptDialog.h"
#include "game/ui/icons/ItemIcon.h"

class UIStrengthening;

// How many of one item to feed. Every change goes to the screen at once, whose preview stays in sight;
// cancelling puts the count of before back.
class ReinItemSelectDialog : public KeptDialog {
 public:
  Ref<ItemIcon> _Icon;  // with the count that the player has
  Ref<Text> _NameText, _Description, _SliderItemCount, _ExpCount;
  Ref<Slider> _Slider;
  Ref<Object> _AssertText1, _AssertText2;  // more will take effect; the last level is reached
  FIELDS(_Icon, _NameText, _Description, _SliderItemCount, _ExpCount, _Slider, _AssertText1, _AssertText2)

  void SetInit(UIStrengthening& parent, ItemIcon::Stack info);  // while it is closed; then open()

  void valueChange(int by);
  void DoingObjectPress();
  void CancelObjectPress();
  void operations(Operations& list) override {
    OPERATION(valueChange)
    OPERATION(DoingObjectPress)
    OPERATION(CancelObjectPress)
  }

 protected:
  void created() override;
  void back() override { CancelObjectPress(); }

 private:
  void choose(int count);

  Ref<UIStrengthening> parentObject;
  ItemIcon::Stack _ItemInfo;
  std::vector<StrengthenItemData> _TempUseItemList;  // as it was when the dialog opened
};
