/*
 * While the dialog is open, a new number comes in through the slider, whose callback rewrites the
 * parent's list of chosen items and makes the parent redraw its preview from it. SetInit copies
 * that list first; the copy is the base for each new number and also what a cancel puts back.
 * Confirming therefore stores nothing: it closes and lets the parent refresh.
 */
#include "game/strengthen/ReinItemSelectDialog.h"

#include "game/audio_fx/SoundManager.h"
#include "game/strengthen/UIStrengthening.h"

using namespace Orvane;

COMPONENT(ReinItemSelectDialog)

void ReinItemSelectDialog::created() {
  _Slider->onChanged.add(*this, [this](float count) {
    // choose() needs the item and the parent from SetInit, so slider changes in a closed dialog
    // are ignored.
    if (isOpen()) choose(static_cast<int>(count));
  });
}

void ReinItemSelectDialog::SetInit(UIStrengthening& parent, ItemIcon::Stack info) {
  parent_ = parent;
  itemInfo_ = std::move(info);
  const ItemInfo& item = *itemInfo_->itemInfo;
  const Feeding& feeding = parent.feeding();
  tempUseItemList_ = feeding._UseItemList;

  _Icon->SetInit(itemInfo_);
  _NameText->text = item.itemName();
  _Description->text = item.itemDescription;
  _Slider->maxValue = static_cast<float>(feeding.mostOf(item, itemInfo_->value));
  _Slider->setSilently(static_cast<float>(feeding.countOf(item)));
  // The dialog is not open yet and the slider was set silently, so the texts are filled by a
  // direct call.
  choose(feeding.countOf(item));
}

void ReinItemSelectDialog::choose(int count) {
  const ItemInfo& item = *itemInfo_->itemInfo;
  Feeding& feeding = parent_->feeding();
  // Starts from the earlier choice, so that an item set to 0 and back keeps its place.
  feeding._UseItemList = tempUseItemList_;
  feeding.Add_ItemInUseList(item, count);
  parent_->SetItemExpText();

  _SliderItemCount->text = std::to_string(count);
  _ExpCount->text = std::to_string(Feeding::expOf(item) * count);
  const bool full = LevelProgress::of(feeding.after(), Feeding::isMonsterItem(item)).isMax();
  _AssertText1->setActive(!full);
  _AssertText2->setActive(full);
}

void ReinItemSelectDialog::valueChange(int by) {
  playSE(by > 0 ? tapSound : "SE-5FIELD_TAP");
  _Slider->set(_Slider->value() + static_cast<float>(by));
}

void ReinItemSelectDialog::DoingObjectPress() {
  if (!close()) return;
  playSE(tapSound);
  parent_->ItemSIconUpdate();
}

void ReinItemSelectDialog::CancelObjectPress() {
  if (!close()) return;
  playSE("SE-5FIELD_TAP");
  // The list must be back before the refresh, which draws the chosen row from it.
  parent_->feeding()._UseItemList = tempUseItemList_;
  parent_->ItemSIconUpdate();
}
