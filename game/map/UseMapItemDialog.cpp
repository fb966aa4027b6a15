/*
 * Fills the dialog with one row for each rare radar stack that isn't used up, provided the user
 * step allows it. Each row is handed this component, so that it can lock and unlock the dialog
 * through buttonEventStatus().
 */
#include "game/map/UseMapItemDialog.h"

#include "game/base/OrvaneCommon.h"
#include "game/core/GameManager.h"
#include "game/shop/ContentUseMapItem.h"
#include "game/ui/dialogs/UIDialog.h"

namespace Orvane {

COMPONENT(UseMapItemDialog)

void UseMapItemDialog::started() {
  const Template row("Prefabs/UI/MapSideMenu/ContentUseMapItem");
  // Radars are of no use before the guide has told of rare monsters.
  if (game().user->getUserStep(OrvaneCommon::USERSTEP_FirstRare) >= 2)
    for (const UserItemInfo::Stack& stack : game().user->userItemInfo.itemList)
      if (stack->value > 0 && stack->itemInfo && stack->itemInfo->itemCategory == ITEMTYPE::RARERADAR)
        row.instantiate<ContentUseMapItem>(m_content.get()).setItemInfo(*this, stack);
  // Looks at the rows, not at the item list, so the text also appears while the user step is below
  // 2.
  m_nonText->setActive(m_content->children().empty());
}

void UseMapItemDialog::buttonEventStatus(bool status) {
  UIDialog& dialog = *object().findInParents<UIDialog>();
  dialog.object().get<CanvasGroup>().interactable = status;
  dialog.EventPermission = status;
}

}  // namespace Orvane
