/*
 * Registers UIRankingNum as a component; it adds no behaviour here.
 */
#include "game/ui/UIRankingNum.h"

COMPONENT(UIRankingNum)
