#pragma once
#include "engine/ui/Slider.h"
#include "game/strengthen/StrengthenItemData.h"
#include "game/ui/dialogs/KeptDialog.h"
#include "game/ui/icons/ItemIcon.h"

class UIStrengthening;

// The dialog in which the player chooses how many of one item to use. The preview on the screen behind
// follows every change. Cancelling restores the earlier number.
class ReinItemSelectDialog : public KeptDialog {
 public:
  Ref<ItemIcon> _Icon;  // with the number that the player has
  Ref<Text> _NameText, _Description, _SliderItemCount, _ExpCount;
  Ref<Slider> _Slider;
  Ref<Object> _AssertText1, _AssertText2;  // "more will have an effect", "last level reached"
  FIELDS(_Icon, _NameText, _Description, _SliderItemCount, _ExpCount, _Slider, _AssertText1, _AssertText2)

  void SetInit(UIStrengthening& parent, ItemIcon::Stack info);  // call it before open()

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

  Ref<UIStrengthening> parent_;
  ItemIcon::Stack itemInfo_;
  std::vector<StrengthenItemData> tempUseItemList_;  // the choice when the dialog opened
};
