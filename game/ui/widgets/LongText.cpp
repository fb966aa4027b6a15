/*
 * Registers LongText, which only holds references and has no behaviour here.
 */
#include "game/ui/widgets/LongText.h"

COMPONENT(LongText)
