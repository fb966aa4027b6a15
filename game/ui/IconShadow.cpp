/*
 * Gives an icon a shadow: a child image with the same sprite and size, placed 10 units to the
 * right and deaf to touches.
 */
#include "game/ui/IconShadow.h"

COMPONENT(IconShadow)

void IconShadow::started() {
  Object& made = object().addChild("Shadow");
  made.tag = "Shadow";
  made.setAnchoredPosition({10, 0});
  shadow_ = made.add<Image>();
  shadow_->raycastTarget = false;
  shadow_->color = shadowColor;
  shadow_->setSorting(sortingLayerName, sortingOrder);
  UpdateShadow();
}

// Copies sprite and size once, so it has to be called again when the icon changes, and not before
// started().
void IconShadow::UpdateShadow() {
  shadow_->sprite = object().get<Image>().sprite;
  shadow_->object().setSize(object().size());
}
