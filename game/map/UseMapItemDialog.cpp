#include "game/map/UseMapItemDialog.h"

#include "game/core/GameManager.h"
#include "game/ui/UIDialog.h"

namespace Orvane {

COMPONENT(UseMapItemDialog)

void UseMapItemDialog::started() { m_nonText->setActive(m_content->children().empty()); }

void UseMapItemDialog::buttonEventStatus(bool status) {
  UIDialog& dialog = *object().findInParents<UIDialog>();
  dialog.object().get<CanvasGroup>().interactable = status;
  dialog.EventPermission = status;
}

}  // namespace Orvane
