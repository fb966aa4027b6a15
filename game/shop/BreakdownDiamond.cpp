/*
 * Writes the two diamond amounts into their text fields, both formatted by UINumber::grouped.
 */
#include "game/shop/BreakdownDiamond.h"
#include "game/ui/widgets/UINumber.h"

COMPONENT(BreakdownDiamond)

void BreakdownDiamond::SetPaidDiamond(int value) { m_paid_Diamond->text = UINumber::grouped(value); }
void BreakdownDiamond::SetFreeDiamond(int value) { m_free_Diamond->text = UINumber::grouped(value); }
