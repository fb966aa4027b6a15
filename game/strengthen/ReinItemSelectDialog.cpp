#include "game/strengthen/ReinItemSelectDialog.h"

#include "game/audio_fx/SoundManager.h"
#include "game/strengthen/UIStrengthening.h"

using namespace Orvane;

COMPONENT(ReinItemSelectDialog)

void ReinItemSelectDialog::created() {
  _Slider->onChanged.add(*this, [this](float count) {
    if (isOpen()) choose(static_cast<int>(count));
  });
}

void ReinItemSelectDialog::SetInit(UIStrengthening& parent, ItemIcon::Stack info) {
  parentObject = parent;
  _ItemInfo = std::move(info);
  const ItemInfo& item = *_ItemInfo->itemInfo;
  const Feeding& feeding = parent.feeding();
  _TempUseItemList = feeding._UseItemList;

  _Icon->SetInit(_ItemInfo);
  _NameText->text = item.itemName();
  _Description->text = item.itemDescription;
  _Slider->maxValue = static_cast<float>(feeding.mostOf(item, _ItemInfo->value));
  _Slider->setSilently(static_cast<float>(feeding.countOf(item)));
  choose(feeding.countOf(item));
}

void ReinItemSelectDialog::choose(int count) {
  const ItemInfo& item = *_ItemInfo->itemInfo;
  Feeding& feeding = parentObject->feeding();
  // Starts from the earlier choice, so that an item set to 0 and back keeps its place.
  feeding._UseItemList = _TempUseItemList;
  feeding.Add_ItemInUseList(item, count);
  parentObject->SetItemExpText();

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
  parentObject->ItemSIconUpdate();
}

void ReinItemSelectDialog::CancelObjectPress() {
  if (!close()) return;
  playSE("SE-5FIELD_TAP");
  parentObject->feeding()._UseItemList = _TempUseItemList;
  parentObject->ItemSIconUpdate();
}
