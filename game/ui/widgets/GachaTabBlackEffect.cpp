/*
 * Refreshes the black image of a tab after four kinds of pointer event. The base class handles
 * each event first, because SetBlackEffect() decides from pressed and inRect at that moment.
 */
#include "game/ui/widgets/GachaTabBlackEffect.h"

COMPONENT(GachaTabBlackEffect)

bool GachaTabBlackEffect::pointerDown(const PointerEvent& event) {
  PointerHandlerBase::pointerDown(event);
  SetBlackEffect();
  return false;  // the button itself takes the press
}
void GachaTabBlackEffect::pointerUp(const PointerEvent& event) {
  PointerHandlerBase::pointerUp(event);
  SetBlackEffect();
}
void GachaTabBlackEffect::pointerEntered(const PointerEvent& event) {
  PointerHandlerBase::pointerEntered(event);
  SetBlackEffect();
}
void GachaTabBlackEffect::pointerExited(const PointerEvent& event) {
  PointerHandlerBase::pointerExited(event);
  SetBlackEffect();
}
