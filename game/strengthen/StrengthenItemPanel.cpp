/*
 * Builds an icon for each experience item that the player owns, files it under one of two tabs and
 * deals the current tab onto pages. Taps in the list and in the row of chosen items end in the
 * same onItem callback, with the stack that the icon shows. The choice itself is not stored here:
 * totals and row are drawn from the Feeding passed in, so the owner must call again after a
 * change.
 */
#include "game/strengthen/StrengthenItemPanel.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"

using namespace Orvane;

COMPONENT(StrengthenItemPanel)

void StrengthenItemPanel::ItemListCreate() {
  // std::exchange empties the tab before its icons are destroyed, so the new icons go into an
  // empty list.
  for (auto& tab : icons_)
    for (const Ref<Object>& old : std::exchange(tab, {})) old->destroy();
  for (const UserItemInfo::Stack& stack : game().user->userItemInfo.itemList) {
    const ITEMTYPE kind = stack->itemInfo->itemCategory;
    if (kind != ITEMTYPE::MONSTEREXP && kind != ITEMTYPE::SKILLEXP) continue;
    ItemIcon& icon = ItemIcon::Create(pages->_TempPoint.get());
    icon.object().name = "Item" + stack->itemInfo->itemID;
    icon.SetInit(stack);
    listen(icon);
    icons_[kind == ITEMTYPE::SKILLEXP ? SItem : MItem].push_back(icon.object());
  }
  _ItemSortButton->interactable = !icons_[MItem].empty() || !icons_[SItem].empty();
  showTab();
}

void StrengthenItemPanel::listen(ItemIcon& icon) {
  icon.SetCallBack([this](ItemIcon& tapped) { onItem(tapped._Info); });
}

void StrengthenItemPanel::ModeChange(int mode) {
  playSE(tapSound);
  // Any value other than SItem becomes MItem, which keeps the index into icons_ within its two
  // entries.
  nowMode_ = mode == SItem ? SItem : MItem;
  showTab();
}

void StrengthenItemPanel::showTab() {
  tabs->SetTabActive(nowMode_);
  // A page number left over from a longer tab could lie past the end of this one.
  pages->_NowMonsterPage = 0;
  pages->deal(icons_[nowMode_], _OnePageItem);
}

void StrengthenItemPanel::showTotals(const Feeding& feeding) {
  _MTotalExpText->text = std::to_string(feeding.GetItemExpSumPoint(true));
  _STotalExpText->text = std::to_string(feeding.GetItemExpSumPoint(false));
}

// Shows the chosen items. When there are more than the row has places for, the others are
// hidden but still used.
void StrengthenItemPanel::showChosen(const Feeding& feeding) {
  const std::vector<StrengthenItemData>& chosen = feeding._UseItemList;
  _SelectItemCaution->setActive(chosen.empty());
  for (std::size_t i = 0; i < _SelectedIconsList.size(); ++i) {
    ItemIcon& slot = *_SelectedIconsList[i];
    // With 3 items chosen and 5 places, places 0 to 2 are filled and places 3 and 4 are hidden.
    slot.object().setActive(i < chosen.size());
    if (i >= chosen.size()) continue;
    slot.SetInit(game().user->userItemInfo.find(chosen[i].info.itemID));
    // This comes after SetInit, which shows the number that the player has, not the number chosen.
    slot.SetCountText(chosen[i].value);
    slot.ColorChange(!Feeding::isMonsterItem(chosen[i].info));
    listen(slot);
  }
}
