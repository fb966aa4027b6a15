/*
 * Registers ButtonLabel, whose code is all in the header.
 */
#include "game/ui/widgets/ButtonLabel.h"

COMPONENT(ButtonLabel)
